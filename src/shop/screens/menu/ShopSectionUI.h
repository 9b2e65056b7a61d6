#pragma once
#include "scene/SceneObject.h"

class ShopButton;

enum class ShopSectionType { None, Pack, Gems, Gold, ChestBox, NoAds, DailyOffer, CommanderCard, ChestPity };

// One part of the shop's list, with its heading and the buttons below it.
class ShopSectionUI : public Component {
public:
    static void Describe(Description& section);
    virtual void Setup(bool isActive) { Object().SetActive(isActive); }
    std::vector<Ref<ShopButton>> Buttons() const;
    bool HasAlert() const;  // one of its offers can be taken

    ShopSectionType type = ShopSectionType::None;
};
