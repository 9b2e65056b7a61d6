#pragma once
#include "scene/SceneObject.h"

// Cards of one unit that a chest has given.
struct RewardEntry {
    int UnitId = 0;
    int Count = 0;
    bool IsNew = false;  // they unlocked it
};

// A chest that gives out its cards one at a time.
class ChestBox : public Component {
public:
    static void Describe(Description& chest);
    void Open(const RewardEntry& reward, bool isFirst);
    void FlyReward();  // the card that is out goes to the towers

    Event<> OnCardCompleteEvent;  // the card has landed

private:
    void OnWake() override;
    void MoveCard(const RewardEntry& reward);

    Ref<class ChestBoxStore> box;
    Ref<class BoxRewardItem> rewardCard;
    float startCardPosY = -80;  // where a card comes out
    int _look = 1;
};
