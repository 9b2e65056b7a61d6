#pragma once
#include "save/documents/CloudBattlePassData.h"
#include "toolkit/Singletons.h"

class Button;
class Image;
class Label;
class Popup;

// Asks whether the next level is worth its gems.
class BattlePassBuyLevelBox : public SingletonNonpersistent<BattlePassBuyLevelBox> {
public:
    static void Describe(Description& box);
    void Show();
    void Hide();

private:
    void OnWake() override;
    void OnClickLevelUp();

    Ref<Popup> _popup;
    Ref<Label> _descText, _levelText;
    Ref<class PriceButton> _levelButton;
};

// Tells what a box of the pass holds, and leads to its track while that is locked.
class BattlePassRewardInfoBox : public SingletonNonpersistent<BattlePassRewardInfoBox> {
public:
    static void Describe(Description& box);
    void Show(PassTrack state, int boxId);

private:
    void ClickBuyBtn();

    Ref<Popup> _popup;
    Ref<class BoxRewardInfoShow> _contents;
    Ref<SceneObject> _buyRoot;
    PassTrack _state = PassTrack::Free;
};

// Presents a locked track with all that it holds over the season, and unlocks it.
class BattlePassBuyBox : public SingletonNonpersistent<BattlePassBuyBox> {
public:
    static void Describe(Description& box);
    void Show(PassTrack state);

private:
    void ClickBuyBtn();

    Ref<Popup> _popup;
    Ref<Label> _titleText, _productDescText;
    Ref<Image> _boxBg;
    std::vector<Ref<class Sprite>> _boxBgSprites;  // of the advance and the premium track
    Ref<class Rows> _rewardCards;
    Ref<class Signal> _unlockAudio;
    PassTrack _state = PassTrack::Advance;
};
