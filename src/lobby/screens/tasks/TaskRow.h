#pragma once
#include "scene/SceneObject.h"

// What a task looks like in a list: its points, what it asks for, how far that is, and what it pays.
class TaskRow : public Component {
public:
    static void Describe(Description& row);

protected:
    void Show(const struct TaskPoolConfig& task, float progress, int points, bool isComplete, bool isClaimed);
    void Fly(const struct RewardDicts& granted);

private:
    void OnWake() override;
    virtual void OnClaim() = 0;

    Ref<class Label> expText, taskDescText, progressText;
    Ref<class Bar> progressBar;
    Ref<class RewardCard> _reward;
    Ref<class Button> claimBtn;
    Ref<SceneObject> gotoBtn, claimedIcon;  // shown while it is under way, and once it is done with
};
