#pragma once
#include "config/RewardCells.h"
#include "config/level/PredefinedCellblockInfo.h"
#include "config/level/WaveInfo.h"

enum class EnvironmentType { Paper, Summer, Autumn, Winter, RedClay, YellowClay };

// One stage of the campaign. Its row in LevelConfig says what it is like; the values here stand in where there is no
// row.
class LevelData : public Tracked {
public:
    static void Describe(Description& level);

    void Init() { _isLoadedWave = false; }                           // the next battle builds its waves anew
    std::vector<WaveInfo>& GetWaveInfoList();                        // from the tables
    TemplateFile* GetFinalBossPrefab();                              // the first boss of the last wave
    void SetCoinEarning(const class LevelDataContainer& container);  // of all its waves
    const struct LevelConfig* GetConfig() const;                     // its row, or none
    template <class T> const T& ValueOf(T LevelConfig::* inRow, T LevelData::* own) const {
        const LevelConfig* row = GetConfig();
        return row && std::ranges::find(_overruling, &(this->*own)) == _overruling.end() ? row->*inRow : this->*own;
    }
    template <class T> void Overrule(T LevelData::* own, T value) {  // by a remote value, which holds over the row
        this->*own = std::move(value);
        _overruling.push_back(&(this->*own));
    }

    int GlobalID = 0;                      // its running number in the campaign
    int ChapterIndex = 0, LevelIndex = 0;  // the chapter, and its own place there
    std::vector<WaveInfo> WaveInfoList;
    std::vector<PredefinedCellblockInfo> PredefinedCellBlockList;
    std::string GridData;  // path of the board
    std::vector<RewardInfo> WinRewardList;
    float agvEnemyPower = 0;
    int APS = 0;
    float RequiredPower = 0;
    int InitialCoinAmount = 0;

private:
    bool _isLoadedWave = false;
    std::vector<const void*> _overruling;
};

// A chapter of the campaign. Its row in ChapterConfig comes first here too.
class ChapterData : public Tracked {
public:
    static void Describe(Description& chapter);

    ::EnvironmentType GetEnvironmentType() const;
    int GetWeaknessCount() const;
    int GetResistanceCount() const;

    ::EnvironmentType EnvironmentType = ::EnvironmentType::Paper;
    int ChapterIndex = 0;
    int ResistanceCount = 0, WeaknessCount = 0;
    std::vector<std::unique_ptr<LevelData>> LevelDataList;
};
