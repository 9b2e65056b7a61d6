#pragma once
#include "rewards/ChestPity.h"
#include "toolkit/Signal.h"

class Label;
class PriceButton;

// The shop's section for the chest with the guaranteed card. It takes no room until that is open to the player.
class ChestPityInShop : public Component {
public:
    static void Describe(Description& section);
    static bool IsOpen() { return ChestPity::IsOpen(); }
    void OnOpenButtonClick() { Buy(ChestPity::Purchase::One); }
    void OnOpenTenButtonClick() { Buy(ChestPity::Purchase::Ten); }
    void OnTipButtonClick();
    void UpdateInfo();

private:
    void OnWake() override;
    void OnEnable() override { UpdateInfo(); }
    void Buy(ChestPity::Purchase purchase);

    Ref<SceneObject> _root;
    Ref<Label> _pityInfoText, open1Text, open10Text;
    Ref<class Bar> _progress;
    Ref<class Countdown> _timeLeftText;
    Ref<PriceButton> _openBtn, _openTenBtn;
    Ref<Signal> _boughtSignal;
};
