#pragma once
#include "../TestGame.h"
#include "config/ConfigManager.h"
#include "config/tables/ChestTables.h"
#include "rewards/ResourceManager.h"
#include "roster/UnitDataManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudPlayerLevelData.h"
#include "save/documents/CloudUnitData.h"
#include "ui/Touch.h"
#include "units/data/UnitData.h"

// Units by their configuration ids. The first five are everybody's deck.
constexpr int Plinker = 1, BigHello = 2, Comeback = 3, Triplet = 4, Scattergood = 5, NosyRocket = 6, LogJam = 7,
              Merchant = 9, HotSauce = 10, Crumbles = 15, ChangeOfHeart = 19, LostAndFound = 20, BottledThunder = 26;

// A player in the lobby. At level 8 his towers may rise to level 6.
inline Opening Player(int level = 8, int gold = 0, std::map<std::string, std::string> save = {}) {
    save.emplace("CloudPlayerLevelData", Text(R"({"pl_lv":)", level, "}"));
    save.emplace("CloudResourcesData", Text(R"({"rc_d": {"1":)", gold, "}}"));
    return {.chapter = 4, .save = std::move(save)};
}

template <class Document> Document& Saved() { return NakamaManager::GetData<Document>(); }
inline UnitDataManager& Roster() { return *UnitDataManager::Instance(); }
inline UnitData& Unit(int id) { return *Ref(Roster().GetUnitData(id)); }
inline int LevelOf(int id) { return Roster().GetUnitLevelNo(Unit(id)); }
inline int Gold() { return ResourceManager::GetRemainingAmount(ResourceType::Coin_Gold); }
inline void SwitchPlayerLevelsOff() { ConfigManager::GetConfig<ChapterBoxConst>()->ExpOrbOpen = false; }

inline void Unlock(std::initializer_list<int> ids) {
    for (const int id : ids) Saved<CloudUnitData>().UnlockUnit(id);
}

inline std::vector<int> Ids(const UnitDataManager::Units& units) {
    std::vector<int> ids;
    for (const Ref<UnitData>& unit : units) ids.push_back(unit->ConfigId);
    return ids;
}
