#pragma once
#include "config/RewardCells.h"
#include "lobby/TaskManager.h"
#include "toolkit/screen/Rows.h"

// A box on a bar of points. It shows what is in it until it is reached; then it glows and can be opened, once.
class ProgressBox : public Component {
public:
    static void Describe(Description& box);

protected:
    void Show(int points, const std::vector<RewardItemBase>& rewards, BoxStage stage);
    void ShowAsCard();  // its first unit instead of the chest, if it holds one

private:
    void OnWake() override;
    void OnOpenBox();
    virtual RewardDicts Claim() = 0;

    Ref<class Button> button;
    Ref<class Label> valueText;
    Ref<SceneObject> _chest, claim, claimed, lightObject;  // the chest is shut or open
    Ref<class RewardCard> _card;
    std::vector<RewardItemBase> _rewards;
    BoxStage _boxStage = BoxStage::Locked;
};

// A bar of points with each box at the place where it is reached.
class TaskRewardRoot : public Component {
public:
    static void Describe(Description& track);

    // The bar is full at the top.
    template <class Box, class Config> void Show(const std::vector<const Config*>& boxes, int points, int top) {
        rewardBoxes->Show<Box>(boxes, [top](Box& box, const Config* row) {
            box.SetInfo(*row);
            Place(box.Object(), row->ExpRequired, top);
        });
        Fill(points, top);
    }

private:
    static void Place(SceneObject& box, int points, int top);
    void Fill(int points, int top);

    Ref<Rows> rewardBoxes;
    Ref<class Bar> progressImage;
};
