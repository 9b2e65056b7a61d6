#pragma once
#include "config/RewardCells.h"
#include "scene/SceneObject.h"

class Image;
class Label;
class Sprite;

// Shows on the button of its object what something costs: widgets/PriceButton. A price that the player is short of
// turns red, and follows his balance. One in gems has a look of its own, so that nobody pays them for gold. It takes
// nothing itself, and stays pressable so that its owner can say why not.
class PriceButton : public Component {
public:
    static void Describe(Description& button);

    void ShowPrice(ResourceType currency, int amount);  // 0 is free
    void ShowAd(std::string text = {});                 // without a text: "Watch"
    void ShowFree();
    void Show(Sprite* icon, std::string text);  // anything else
    bool IsShort() const;
    ResourceType Currency() const { return _amount > 0 ? _currency : ResourceType::None; }
    int Amount() const { return _amount; }

private:
    void OnWake() override;
    void ShowCurrency();
    void ShowShortage();

    bool _isInFull = false;  // "1500", not "1.50K"
    Ref<Image> _icon;
    Ref<Label> _label;
    Ref<Sprite> _adIcon, _gemLook, _pressedGemLook;
    Ref<Sprite> _look, _pressedLook;  // of all others
    Colour _shortColour;
    ResourceType _currency = ResourceType::None;
    int _amount = 0;
};
