#pragma once
#include "base/Date.h"
#include "base/Mention.h"
#include "scene/WiredEvent.h"
#include "toolkit/Wording.h"

// Writes into the label of its object how long it is until a date, by the trusted clock.
class Countdown : public Component {
public:
    static void Describe(Description& countdown);

    void RunUntil(Date end);
    void RunFor(double seconds);
    void Stop() { _end = {}; }  // the text stays
    long long SecondsLeft() const;

    // "patterns": [{"from": 86400, "text": "{0}d {1:D2}h"}, {"text": "{1:D2}h {2:D2}m"}]; the first that applies
    // counts.
    std::vector<TimePattern> patterns{{0, "{4:D2}:{2:D2}:{3:D2}"}};
    TextName sentenceKey;     // around it: "Ends in {0}"
    WiredEvent<> OnEndEvent;  // once, in the first frame at 0

private:
    void OnFrame() override;
    void Show();

    Date _end;
    long long _shown = -1;
};
