#pragma once

// What can be asked about the player. Task pools know the first seven, packages all. Tables hold the numbers.
enum class UserConditionType {
    None,
    ChapterIndex = 301,
    CommonUnit,  // these six count unlocked units, in the order of the rarities
    RareUnit,
    EpicUnit,
    LegendaryUnit,
    EternalUnit,
    MythicUnit,
    TotalCostDia,
    TotalCostCoin,
    TotalGetDia,
    TotalGetCoin,
    CurrentDia,
    LoseNumber,
    HeroLevelUpID,
    LevelRestrictions = 317,
};
