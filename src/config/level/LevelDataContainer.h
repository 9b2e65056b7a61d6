#pragma once
#include "config/level/LevelData.h"

// The campaign: its chapters with their stages, what its waves pay, and the boards that follow once it has been won.
class LevelDataContainer : public Asset {
public:
    static void Describe(Description& container);
    static LevelDataContainer& Instance();

    // The running number of a stage; what is too much means the last one.
    int GetIncrementalStageIndex(int chapterIndex, int stageIndex) const;
    void AddTestConfigData(const std::map<std::string, std::string>& newData);

    bool TooManyUnitsCheck = false;  // the run's shop offers fewer units while many stand on the board
    std::map<std::string, std::string>
        TestConfigData;                        // paths of texts that replace a table's, by its name: "WaveConfig"
    std::vector<int> EarningRangePerWaveList;  // coins of a wave, by its index
    float MaxEarning = 200;
    float PerLevelEarningIncrase = 0;  // coins more in each chapter from the second on
    std::vector<std::unique_ptr<ChapterData>> ChapterDataList;
    std::vector<std::string> AllGridDataList;  // paths of boards

private:
    void OnLoad() override;  // numbers chapters and stages
};
