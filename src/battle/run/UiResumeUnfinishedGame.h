#pragma once
#include "base/Event.h"
#include "scene/SceneObject.h"

// Asks whether an unfinished run shall go on; the run begins with the answer. There is nothing to resume yet, so the
// answer is no.
class UiResumeUnfinishedGame : public Component {
public:
    static void Describe(Description& prompt) { prompt.startOrder = 100; }  // when all who listen have started
    static inline Event<bool> ResumeChoiceMade;

private:
    void OnStart() override { ResumeChoiceMade.Raise(false); }
};
