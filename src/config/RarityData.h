#pragma once
#include "config/RewardCells.h"
#include "render/Sprite.h"

// How one rarity looks.
struct RarityInfo {
    static void Describe(Description& info);
    std::string GetNameWithColor() const;  // "<color=#FF0000> Rare</color>"

    RarityType rarityType = RarityType::Common;
    std::string name;
    Colour color;
    Ref<Sprite> sprite, spriteNew;  // behind a card, in the older and the newer style
    Ref<Sprite> unitTitleSprite;    // behind a unit's name
    Ref<Sprite> unitIconBgSprite;   // behind its icon
};

// How rarities look everywhere. One that isn't listed has no name, no pictures, and is black.
class RarityData : public Asset {
public:
    static void Describe(Description& data);
    static const RarityInfo* GetRarityInfo(RarityType rarity);
    static std::string GetNameWithColor(RarityType rarity);
    static std::string GetName(RarityType rarity);
    static Colour GetColor(RarityType rarity);
    static Sprite* GetSprite(RarityType rarity, bool isNew);
    static Sprite* GetSpriteTitle(RarityType rarity);
    static Sprite* GetSpriteBg(RarityType rarity);

    std::vector<RarityInfo> rarityInfos;
};
