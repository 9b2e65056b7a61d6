#pragma once
#include "core/Singletons.h"

// The numbers of those that a battle reads.
namespace Artifacts {
constexpr int StartCoins = 1001, WaveEndCoins = 1002, BossDamage = 1003, CriticalCoin = 1004, FreeOffer = 1005,
              Interest = 1006, LeftoverGold = 1007, WallHealth = 1009;
}

// Artifacts and what they add. The player has none yet.
class ArtifactManager : public Singleton<ArtifactManager> {
public:
    void Initialize() {}
    int GetArtifactValue([[maybe_unused]] int artifactId) const { return 0; }
};
