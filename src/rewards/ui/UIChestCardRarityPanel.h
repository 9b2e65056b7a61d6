#pragma once
#include "config/RarityChanceData.h"
#include "toolkit/Singletons.h"

// One rarity, and how likely its cards are.
class UIChestCardRarityItem : public Component {
public:
    static void Describe(Description& row);
    void Setup(RarityType rarity, float chance);  // in percent

private:
    Ref<class Skin> _raritySkin;
    Ref<class Label> _rarityNameText, _rarityChanceText;
    Ref<SceneObject> _sObject;  // marks the mythic one
};

// Lists the chances of a chest's rarities.
class UIChestCardRarityPanel : public SingletonNonpersistent<UIChestCardRarityPanel> {
public:
    static void Describe(Description& panel);
    void Show(const RarityChanceData& data);
    void Hide();

private:
    Ref<class Popup> _popup;
    Ref<class Rows> _rarityItemList;
};
