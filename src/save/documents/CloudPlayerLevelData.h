#pragma once
#include "base/Dictionary.h"
#include "save/backend/ServerBaseData.h"

// What completed player levels add to every run. The last three are percentages.
enum class PlayerLevelAttributeType { WallHp = 1, CritRate, CritDamage, DodgeRate };

// The player's own level, and the experience towards the next one. Experience piles up; only LevelUp spends it.
class CloudPlayerLevelData : public ServerBaseData {
public:
    static void Describe(Description& player);
    int GetPlayerLevel() const { return Level; }
    void AddExp(int exp);
    void GMAddExp(int exp) { AddExp(exp); }  // a developer's gift counts like any gain
    bool LevelUp();                          // one level, if the experience suffices
    void UpdateLevel();  // who upgraded units before they taught him anything catches up, which needs the roster

    Dictionary<PlayerLevelAttributeType, float> GetAttributeBonus() const;  // of all levels below his
    float GetAttributeBonus(PlayerLevelAttributeType attribute) const;

    int Level = 1;
    int Exp = 0;

private:
    void BringIntoRange() override;
};
