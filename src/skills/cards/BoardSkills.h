#pragma once
#include "config/level/PredefinedCellblockInfo.h"
#include "skills/cards/SkillDataBase.h"

class PlacableItem;
class UniqueKey;

// Skills that change the board and its pieces.

// Raises one of the player's pieces by a level, and rarely the same one twice in a row.
class LevelUpSkill : public SkillDataBase {
public:
    void OnActivate() override;
    void ForgetRun() override { _target = _lastPicked = nullptr; }

protected:
    explicit LevelUpSkill(BlockType raisedType) : _raisedType(raisedType) {}
    bool ChooseTarget();  // answers whether there is one

    float _lastPickedPenalty = 0;  // the weight of the last one; all others have 1

private:
    BlockType _raisedType;
    Ref<PlacableItem> _target, _lastPicked;
};

class SkillDataLevelUpRandomTower : public LevelUpSkill {
public:
    SkillDataLevelUpRandomTower() : LevelUpSkill(BlockType::Unit) {}
    static void Describe(Description& skill);
    bool IsAvailable() override;

private:
    float MinimumWallHPPercent = 0;  // offered while the wall has no more
};

class SkillDataBouncerLevelUp : public LevelUpSkill {
public:
    SkillDataBouncerLevelUp() : LevelUpSkill(BlockType::Bouncer) { _lastPickedPenalty = 0.1f; }
    static void Describe(Description& skill);
    bool IsAvailable() override;

private:
    int MaxTierThreeBouncerCount = 1;  // offered while no more have level 3 or above
};

class SkillDataRemoveRandomObstacle : public SkillDataBase {
public:
    static void Describe(Description& skill);
    bool IsAvailable() override { return IsAllowed() && !IsLastWave() && !Obstacles().empty(); }
    void OnActivate() override;

private:
    std::vector<Ref<CellBlock>> Obstacles() const;
    std::vector<Ref<::UniqueKey>> ObstacleDataList;  // the kinds that count
};

// A skill for emergencies: it comes more often once an enemy is near the wall.
class UrgentSkill : public SkillDataBase {
public:
    static void Describe(Description& skill);

protected:
    float ExtraChance() const { return IsEnemyPast(DistancePercentage) ? AddChance : 0; }

private:
    float AddChance = 0;           // percent
    float DistancePercentage = 0;  // a share of 1 of the enemy's way
};

// For a while every ball fills one tower at once.
class SkillDataInstaShot : public UrgentSkill {
public:
    static void Describe(Description& skill);
    bool IsAvailable() override { return Draws(Chance + ExtraChance()); }
    void OnActivate() override;

private:
    std::vector<float> GetDescriptionFormatValues() const override { return {Duration}; }
    float Duration = 0;  // seconds
};

class SkillDataBallBoost : public UrgentSkill {
public:
    static void Describe(Description& skill);
    bool IsAvailable() override;
    void OnActivate() override;

private:
    std::vector<float> GetDescriptionFormatValues() const override { return {BoostDuration}; }
    int AliveEnemyCount = 0;  // offered from so many on
    float BoostDuration = 0;  // seconds
};

class SkillDataPlusOneBall : public SkillDataBase {
public:
    static void Describe(Description& skill);
    bool IsAvailable() override;
    void OnActivate() override;

private:
    std::vector<float> GetDescriptionFormatValues() const override { return {1}; }
    int _failCount = 0;  // offered after so many defeats in a row
    int MaxExistingBallCount = 0;
    float WaveCompletionPercent = 0;
};
