#include "toolkit/screen/Countdown.h"
#include "core/TimeFetcher.h"
#include "toolkit/Texts.h"
#include "toolkit/Wording.h"
#include "ui/Graphic.h"

void Countdown::Pattern::Describe(Description& pattern) { pattern.Fields<&Pattern::from, &Pattern::text>(); }

void Countdown::Describe(Description& countdown) {
    countdown.Fields<&Countdown::patterns, &Countdown::sentenceKey, &Countdown::OnEndEvent>();
}

std::string Countdown::Written(long long seconds, const std::vector<Pattern>& patterns) {
    seconds = std::max(seconds, 0LL);
    const long long hours = seconds / 3600;
    for (const Pattern& pattern : patterns)
        if (seconds >= pattern.from)
            return FormattedTime(pattern.text, {hours / 24, hours % 24, seconds / 60 % 60, seconds % 60, hours});
    return {};
}

void Countdown::RunUntil(Date end) {
    _end = end;
    Show();
}

void Countdown::RunFor(double seconds) { RunUntil(TimeFetcher::UtcNow().Plus(seconds)); }

long long Countdown::SecondsLeft() const {
    return std::llround(std::ceil(std::max(TimeFetcher::SecondsUntil(_end), 0.0)));
}

void Countdown::OnFrame() {
    if (!_end.IsSet()) return;
    if (SecondsLeft() != _shown) Show();
    if (_shown > 0) return;
    Stop();
    OnEndEvent.Raise();
}

void Countdown::Show() {
    _shown = SecondsLeft();
    const std::string time = Written(_shown, patterns);
    GetOrAdd<Label>().text = sentenceKey.empty() ? time : Translated(sentenceKey, {time});
}
