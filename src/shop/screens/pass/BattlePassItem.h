#pragma once
#include "save/documents/CloudBattlePassData.h"
#include "scene/SceneObject.h"

class Button;
class Label;
struct BattlePassLevelConfig;

// One level of the pass with its three rewards. The one after the player's own can be bought.
class BattlePassItem : public Component {
public:
    static void Describe(Description& item);
    void SetInfo(const BattlePassLevelConfig& config);

private:
    struct Slot {
        static void Describe(Description& slot);
        Ref<class RewardCard> card;
        Ref<Button> button;
        Ref<SceneObject> alert;
    };

    void OnWake() override;
    void OnClickReward(PassTrack track);
    void OnClickNextLevel();

    Ref<class TrackStep> _step;
    std::vector<Slot> _slots;  // by track
    Ref<Button> _unlockBtn;
    Ref<SceneObject> _superRewardItem;
    int _level = 0;
};

// The row after the last level: the extra box, which spare experience opens.
class BattlePassLastRewardBox : public Component {
public:
    static void Describe(Description& row);
    void UpdateShow();

private:
    void OnWake() override;
    void OnClickRewardBox();

    Ref<Label> _descriptionText, _countText;
    Ref<Button> _rewardBoxBtn;
    Ref<class Image> _boxImage;
    Ref<class Animator> _boxAnimation;
};
