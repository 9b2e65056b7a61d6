#include "Towers.h"
#include "base/Numbers.h"
#include "combat/HittableTarget.h"
#include "combat/enemies/EnemyEntity.h"
#include "trial/ProvingGround.h"
#include "units/UnitBase.h"
#include "units/data/UnitData.h"
#include <cstdio>
#include <random>

namespace {

constexpr int UnitLevels[] = {1, 10, 20};
constexpr int WaveSeconds = 25;  // a ball passes once in each
constexpr int PackSize = 5;
constexpr float HealthAtLevel1 = 120, HealthPerLevel = 1.12f;  // it keeps up with the towers
constexpr float LeastShare = 2.f / 3, MostShare = 1.5f;

// Counts the health that its enemy loses; what a last hit has to spare is worth nothing.
class Tally : public Component {
public:
    void Begin(HittableTarget& target, double& sum, float secondsToLive) {
        if (!_target) target.OnGotHit.Add<&Tally::OnGotHit>(this);
        _target = target;
        _sum = &sum;
        _health = target.HealthRemaining();
        _end = After(secondsToLive, [this] { _target->Die(); });
        target.EnemyEntity->OnLifeEndEvent.Add<&Tally::OnLifeEnd>(this);
    }

private:
    void OnLifeEnd() { _end.Kill(); }
    void OnGotHit() { *_sum += std::exchange(_health, _target->HealthRemaining()) - _target->HealthRemaining(); }

    Ref<HittableTarget> _target;
    double* _sum = nullptr;
    float _health = 0;
    Tween _end;
};

// One tower against a stream of walkers and some packs. The rest of an imagined board finishes each of them somewhere
// on its way down. They come alike for every tower, whatever that draws from the game's chance.
class Trial : ProvingGround {
public:
    Trial(std::string_view kind, int level)
        : ProvingGround(level),
          _tower(Buy(kind, 2, 3)),
          _health(HealthAtLevel1 * std::pow(HealthPerLevel, static_cast<float>(level - 1))) {}

    float DamageForAPass(int waves) {
        for (int wave = 0; wave < waves; ++wave) {
            for (int second = 0; second < WaveSeconds; ++second) PlaySecond(second);
            Play(3);  // for what is on its way
            EndWave();
            StartWave();
        }
        return static_cast<float>(_damage) / static_cast<float>(waves * WaveSeconds);
    }

private:
    float Draw(float low, float high) { return Mixed(low, high, static_cast<float>(_chance() % 1000) / 1000); }

    void PlaySecond(int second) {
        if (second % 2 == 0) Come({Draw(-3.9f, 3.9f), 11});
        if (second % 10 == 0) {
            const float middle = Draw(-2.5f, 2.5f);
            for (int i = 0; i < PackSize; ++i) Come({middle + Draw(-1, 1), Draw(10, 11.5f)});
        }
        Charge(_tower);
        Play(1);
    }

    void Come(Vector place) {
        EnemyEntity& enemy = Send(place, _health);
        enemy.GetOrAdd<Tally>().Begin(*enemy.HittableTarget, _damage, Draw(7, 15));
    }

    UnitBase& _tower;
    float _health;
    double _damage = 0;
    std::mt19937 _chance{1};
};

struct Result {
    const UnitData* kind;
    std::vector<float> damages;  // by level
};

bool ArePeers(const UnitData& one, const UnitData& other) {
    return &one != &other && one.rarityType == other.rarityType && one.UnitCategory() == UnitCategory::Damage &&
           other.UnitCategory() == UnitCategory::Damage;
}

// Of the mean of its peers; 0 without any.
float ShareOfPeers(const std::vector<Result>& results, const Result& result, size_t level) {
    float sum = 0, count = 0;
    for (const Result& other : results) {
        if (!ArePeers(*result.kind, *other.kind)) continue;
        sum += other.damages[level];
        ++count;
    }
    return sum > 0 ? result.damages[level] * count / sum : 0;
}

}

bool ReportTowers(int waves, const std::vector<std::string>& kinds) {
    const Log::Capture quiet;
    std::vector<Result> results;
    for (const UnitData* kind : Content::All<UnitData>("units/data")) {
        if (kind->IsSpecial() || (!kinds.empty() && !std::ranges::count(kinds, kind->FileName()))) continue;
        Result& result = results.emplace_back(kind);
        for (const int level : UnitLevels)
            result.damages.push_back(Trial(kind->FileName(), level).DamageForAPass(waves));
    }
    std::ranges::sort(results, {},
                      [](const Result& one) { return std::pair(one.kind->rarityType, one.kind->ConfigId); });

    bool areInLine = true;
    std::puts("damage for a pass, and times its peers         level 1       level 10       level 20");
    for (const Result& result : results) {
        const UnitData& kind = *result.kind;
        std::printf("%-20s %-10s %-7s", std::string(kind.FileName()).c_str(), ToNode(kind.rarityType).text.c_str(),
                    ToNode(kind.UnitCategory()).text.c_str());
        for (size_t level = 0; level < result.damages.size(); ++level) {
            const float share = ShareOfPeers(results, result, level);
            const bool isInLine = share == 0 || (share >= LeastShare && share <= MostShare);
            const std::string shown = share == 0 ? "" : FormatNumber(share, "F2");
            std::printf(" %8.1f %4s%c", result.damages[level], shown.c_str(), isInLine ? ' ' : '!');
            areInLine &= isInLine;
        }
        std::puts("");
    }
    return areInLine;
}
