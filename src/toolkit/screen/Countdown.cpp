/*
 * Counts down to a date by rewriting the label whenever the whole seconds left change, until it
 * clears the date and raises the end event.
 */
#include "toolkit/screen/Countdown.h"
#include "core/TimeFetcher.h"
#include "toolkit/Texts.h"
#include "ui/Graphic.h"

void Countdown::Describe(Description& countdown) {
    countdown.Fields<&Countdown::patterns, &Countdown::sentenceKey, &Countdown::OnEndEvent>();
}

void Countdown::RunUntil(Date end) {
    _end = end;
    Show();
}

void Countdown::RunFor(double seconds) { RunUntil(TimeFetcher::UtcNow().Plus(seconds)); }

long long Countdown::SecondsLeft() const {
    // Rounded up, so 0.2 seconds left still read 1, and 0 means that the date is reached.
    return std::llround(std::ceil(std::max(TimeFetcher::SecondsUntil(_end), 0.0)));
}

void Countdown::OnFrame() {
    if (!_end.IsSet()) return;
    if (SecondsLeft() != _shown) Show();
    if (_shown > 0) return;
    // Cleared before the event, so that a listener can start the next countdown without losing its
    // date.
    Stop();
    OnEndEvent.Raise();
}

void Countdown::Show() {
    _shown = SecondsLeft();
    const std::string time = WrittenTime(static_cast<double>(_shown), patterns);
    GetOrAdd<Label>().text = sentenceKey.empty() ? time : Translated(sentenceKey, {time});
}
