/*
 * Answers how a rarity looks from one shared list that is loaded on first use. Each getter goes
 * through GetRarityInfo and puts a plain default in place of a missing entry, so callers need not
 * check whether a rarity is listed. Only GetRarityInfo itself hands the null on.
 */
#include "config/RarityData.h"
#include "config/SharedAsset.h"

void RarityInfo::Describe(Description& info) {
    info.Fields<&RarityInfo::rarityType, &RarityInfo::name, &RarityInfo::color, &RarityInfo::sprite,
                &RarityInfo::spriteNew, &RarityInfo::unitTitleSprite, &RarityInfo::unitIconBgSprite>();
}
void RarityData::Describe(Description& data) { data.Fields<&RarityData::rarityInfos>(); }

std::string RarityInfo::GetNameWithColor() const {
    return Text("<color=", color.WithAlpha(1).ToText(), "> ", name, "</color>");
}

// The first entry wins if a rarity is listed twice. The pointer leads into the shared list, so it
// holds only as long as that list isn't changed.
const RarityInfo* RarityData::GetRarityInfo(RarityType rarity) {
    const std::vector<RarityInfo>& infos = SharedAsset<RarityData>("config/RarityData").rarityInfos;
    const auto found = std::ranges::find(infos, rarity, &RarityInfo::rarityType);
    return found == infos.end() ? nullptr : &*found;
}

std::string RarityData::GetNameWithColor(RarityType rarity) {
    const RarityInfo* info = GetRarityInfo(rarity);
    return info ? info->GetNameWithColor() : "";
}
std::string RarityData::GetName(RarityType rarity) {
    const RarityInfo* info = GetRarityInfo(rarity);
    return info ? info->name : "";
}
Colour RarityData::GetColor(RarityType rarity) {
    const RarityInfo* info = GetRarityInfo(rarity);
    return info ? info->color : Colour{0, 0, 0, 1};
}

// The member pointer picks the picture, so all picture getters share one lookup and one check for
// null.
static Sprite* PictureOf(RarityType rarity, Ref<Sprite> RarityInfo::* picture) {
    const RarityInfo* info = RarityData::GetRarityInfo(rarity);
    return info ? (info->*picture).Get() : nullptr;
}
Sprite* RarityData::GetSprite(RarityType rarity, bool isNew) {
    return PictureOf(rarity, isNew ? &RarityInfo::spriteNew : &RarityInfo::sprite);
}
Sprite* RarityData::GetSpriteTitle(RarityType rarity) { return PictureOf(rarity, &RarityInfo::unitTitleSprite); }
Sprite* RarityData::GetSpriteBg(RarityType rarity) { return PictureOf(rarity, &RarityInfo::unitIconBgSprite); }
