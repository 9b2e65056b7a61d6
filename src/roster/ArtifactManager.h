#pragma once
#include "core/Singletons.h"

struct ArtifactConfig;

// Their ids. The first two have a pair of values at each level: for the normal chest, and for the others.
namespace Artifacts {
constexpr int ChestCards = 1, ChestPool = 2;
constexpr bool IsForChests(int id) { return id == ChestCards || id == ChestPool; }
constexpr int StartCoins = 1001, WaveEndCoins = 1002, BossDamage = 1003, CriticalCoin = 1004, FreeOffer = 1005,
              Interest = 1006, LeftoverGold = 1007, FirstSkill = 1008, WallHealth = 1009;
}

// Lasting bonuses, each of which tunes one number of the game. A research costs gold and raises one of them, drawn by
// chance. One may be equipped and then counts a level higher; after that the player has to wait before he changes it.
class ArtifactManager : public Singleton<ArtifactManager> {
public:
    bool Unlock() const;  // the feature is open

    int GetArtifactLevel(int artifactId) const;  // 0 until it is found
    int GetEquipId() const;                      // 0 is none
    // What it does now; 0 until it is found.
    int GetArtifactValue(int artifactId) const;
    std::pair<int, int> GetArtifactValues(int artifactId) const;
    // What it would do at a level.
    int GetArtifactValueByLevel(int artifactId, int level) const;
    std::pair<int, int> GetArtifactValueInConfig(int artifactId, int level) const;

    bool CheckAllMaxLevel() const;
    int GetCostGold() const;                          // of the next research
    bool CanResearch() const;                         // it is open, something is left to find, and the gold suffices
    const ArtifactConfig* FindLevelUpConfig() const;  // draws; those that have waited long come more easily
    void ClickLevelUp();                              // one research, if it can be

    void EquipArtifact(int artifactId);  // nothing while the player has to wait
    long long GetLeftTime() const;       // seconds of that; 0 or less when he may

private:
    int EffectiveLevel(int artifactId) const;
};
