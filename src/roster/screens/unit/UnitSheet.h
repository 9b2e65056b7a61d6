#pragma once
#include "config/RewardCells.h"
#include "roster/screens/unit/UiUnitStatInfo.h"

class Label;
class UnitData;

// The card of a kind of unit, as the lobby and the battle show it: its picture in the colour of its rarity, its values
// at the player's level of it, and its abilities.
class UnitSheet : public Component {
public:
    static void Describe(Description& sheet);
    void Show(const UnitData& unit);
    void ShowOther(const std::string& title);  // of a bouncer, with its own rows
    UiUnitStatInfo& Row(StatType type) const;
    void Celebrate();  // its level has risen

    Ref<class Image> icon;

private:
    void ShowFrame(RarityType rarity);
    void UnitStatInfoUpdate(const UnitData& unit, int level);
    void UnitSkillTreeUpdate(const UnitData& unit, int level);

    Ref<class Skin> _frame, _tag;
    Ref<Label> _rarityText, _name, _description, _levelText, _levelNumber;
    Ref<SceneObject> _unitParts, _mythicBadge, _unitStats, _bouncerStats;
    Ref<class Rows> _abilities;
    Ref<class Shine> _shine;
    Ref<class ParticleEffect> _sparks;
    Vector _pieceScale{1, 1, 1};  // of a picture from the board, which is not made to be shown so large
};
