#include "combat/bosses/BossMoves.h"
#include "base/Random.h"
#include "combat/enemies/EnemyEntity.h"

Routine BossMoves::Over(Ref<EnemyEntity> boss, float seconds, std::function<void(float)> show) {
    for (float passed = 0; passed < seconds;) {
        co_await NextFrame();
        if (!boss || boss->IsDead) co_return;
        if (boss->IsHeld()) continue;
        passed += Time::Step();
        if (show) show(std::min(passed / seconds, 1.f));
    }
}

Routine BossMoves::Glide(Ref<EnemyEntity> boss, Vector to, float seconds, Curve curve) {
    return Over(boss, seconds, [boss, from = boss->WorldPosition(), to, curve](float progress) {
        boss->Object().SetWorldPosition(Mixed(from, to, curve.At(progress)));
    });
}

Vector BossMoves::PlaceAcross(Vector from, int highestAfterHigh) {
    const float x = from.x < 0 ? Random::Between(0.f, 3.f) : static_cast<float>(Random::Between(-3, -1));
    return {x, static_cast<float>(from.y > 8 ? Random::Between(6, highestAfterHigh) : Random::Between(8, 9))};
}
