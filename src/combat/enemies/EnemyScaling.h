#pragma once
#include "base/Colour.h"
#include "base/Description.h"

class EnemyEntity;

// What an enemy is worth in one life.
struct EnemyStrength {
    float health = 0, attack = 0;
    float speed = 0;  // units a second
    float exp = 0;
};

// How one kind of enemy grows with the wave, the stage and each time that the campaign was won.
class EnemyScaling {
public:
    static void Describe(Description& scaling);
    static const struct LoopDiffConfig* GetLoopDiffConfig(int chapterIndex);  // none before the campaign repeats

    EnemyStrength InThisWave(const EnemyEntity& enemy);
    std::optional<Colour> LoopColor() const;  // of its body; none: it keeps its own

    // Of waves that give no health themselves.
    float PerLevelHpIncrease = 0, PerChapterHpIncrease = 0, ExtraHealthMultiplierOnLoop = 0;
    bool ChangeColorOnLoop = false;
    std::vector<Colour> LoopColorList;  // by how often the campaign was won

private:
    float GetBaseHealth(const struct WaveInfo& wave, const struct EnemyConfig* config) const;

    float _defaultHealth = -1;  // of the template; -1: not known yet
};
