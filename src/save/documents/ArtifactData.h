#pragma once
#include "base/Dictionary.h"
#include "save/backend/ServerBaseData.h"

struct ArtifactItemData {
    static void Describe(Description& item);
    int Level = 0;
    int LastLevelTime = 0;  // ClickTimes in the middle of its last research
};

// The artifacts that the player has researched, and the one that he has equipped.
class ArtifactData : public ServerBaseData {
public:
    static void Describe(Description& artifacts);
    void LevelUp(int artifactId);
    void EquipArtifact(int artifactId);

    int ClickTimes = 0;           // each research counts twice
    long long LastEquipTime = 0;  // Unix seconds
    int EquipArtifactId = 0;      // 0 is none
    Dictionary<int, ArtifactItemData> ActiveItems;

private:
    void InitFromDefaults() override;
    void BringIntoRange() override;
};
