#pragma once
#include "core/Singletons.h"

// Artifacts and what they add. The player has none yet.
class ArtifactManager : public Singleton<ArtifactManager> {
public:
    void Initialize() {}
    int GetArtifactValue([[maybe_unused]] int artifactId) const { return 0; }
};
