#pragma once
#include "base/Dictionary.h"
#include "toolkit/Singletons.h"
#include "toolkit/UniqueKey.h"

class UnitData;

// What is stored names units by the ids of their keys, not by their configuration ids.

struct UnitUsageAndDamageInfo {
    static void Describe(Description& usage);
    int usageCount = 0;  // pieces bought and placed
    float damageCount = 0;
};

struct PlayerUnitUsageSavaData {
    static void Describe(Description& usage);
    Dictionary<int, UnitUsageAndDamageInfo> playerUnitUsageDatas;
};

struct ChapterUnitMatchUpInfo {
    static void Describe(Description& matchUp);
    int chapterNo = 0;
    std::vector<int> resistanceUnitInfos, weaknessUnitInfos;
};

// The units that enemies resist and those that they are weak against, by configuration id.
struct UnitMatchUp {
    std::vector<int> resisted, weaknesses;
};

// Remembers which units the player uses. When chapters repeat, their enemies resist his favourites and are weak against
// what he neglects.
class PlayerUnitUsageManager : public SingletonNonpersistent<PlayerUnitUsageManager> {
public:
    static void Describe(Description& manager);
    void OnPlaceUnit(const UnitData& unit);
    void OnWaveStart() const { Save(); }
    void OnWaveEnd(const Dictionary<int, float>& waveDamage);  // of that wave alone, by configuration id

    static UnitMatchUp GetCurrentMatchUp();  // of the chapter that is played; empty until the campaign repeats
    // Drawn once for a chapter; it stays until another one is asked for.
    const ChapterUnitMatchUpInfo& GetChapterUnitMatchUpInfo(int chapterIndex, int resistanceCount, int weaknessCount);

private:
    void OnWake() override;
    void Load();
    void Save() const;
    bool IsIgnored(int uniqueId) const;
    std::vector<int> GetResistanceUnitIds(int count) const;
    std::vector<int> GetWeaknessUnitIds(int count) const;
    std::vector<int> DrawFromRecords(int count, bool mostUsedFirst) const;
    std::vector<int> DrawFrom(std::vector<int> ids, int count) const;
    void RefactorWeaknessUnits(const std::vector<int>& resistance, std::vector<int>& weakness) const;

    std::vector<Ref<UniqueKey>> ignoredUnits;  // they never count: those that deal no damage
    PlayerUnitUsageSavaData _usage;
    std::optional<ChapterUnitMatchUpInfo> _chapterUnitMatchUpInfo;
};
