#include "toolkit/rewards/UIItemSpawner.h"
#include "base/Random.h"
#include "ui/Canvas.h"

void UIItemSpawner::Describe(Description& spawner) {
    spawner.Fields<&UIItemSpawner::_spawnItemPools, &UIItemSpawner::_holder>();
}
void UIItemSpawner::SpawnItemPoolData::Describe(Description& data) {
    data.Fields<&SpawnItemPoolData::type, &SpawnItemPoolData::objectPool, &SpawnItemPoolData::holder>();
}

static Vector ScatteredWithin(Vector middle, float radius) {  // a disc, evenly
    const float distance = radius * std::sqrt(Random::Value());
    return middle + Turned({distance}, Random::Between(0.f, 360.f));
}

// How icons of one kind of motion follow each other. Times in seconds; those for each icon grow with its place in the
// batch.
struct Motion {
    float popSeconds;
    Curve popCurve;
    float scatterSeconds;
    Curve scatterCurve;
    float scatterDelayEach, flightDelayEach;
    Curve shrinkCurve;
};
static Motion MotionOf(MoveType type) {
    switch (type) {
    case MoveType::Normal: return {0.3f, OutBack.By(3), 0.1f, OutBack.By(3), 0, 0.075f, OutQuad};
    case MoveType::Path: return {0.25f, OutBack, 0.15f, OutQuad, 0.02f, 0.015f, InBack};
    case MoveType::Jump: return {0.3f, OutBack.By(5), 0.1f, OutBack.By(3), 0.02f, 0.05f, OutQuad};
    }
    return {};
}

static Tween FlyTo(SceneObject& icon, Vector target, MoveType type, float seconds) {
    const Vector from = icon.WorldPosition(), bend{0, type == MoveType::Path ? Random::Between(-500.f, 500.f) : 0};
    switch (type) {
    case MoveType::Normal: return Tween::Move(icon, target, seconds).Along(InBack.By(1));
    case MoveType::Path:
        return Tween::Path(icon, {Mixed(from, target, 0.33f) + bend, Mixed(from, target, 0.66f) + bend, target},
                           seconds)
            .Along(InOutQuad);
    case MoveType::Jump:
        return Tween::Jump(icon, target, static_cast<float>(Random::Between(25, 99)), 1, seconds).Along(InBack.By(1));
    }
    return {};
}

// One icon's way: it pops up, scatters, flies, and shrinks away.
struct UIItemSpawner::Flight {
    Vector spawnPoint, targetPoint;
    float radius, seconds, scatterDelay, flightDelay;
    MoveType moveType;
    Callback<> onStart, onArrival, onGone;

    void Begin(SceneObject& icon) const {
        const Motion motion = MotionOf(moveType);
        icon.SetActive(true);
        icon.SetWorldPosition(spawnPoint);
        icon.scale = {};
        icon.rotation = {};
        Tween::Scale(icon, 1, motion.popSeconds).Along(motion.popCurve).After(scatterDelay).InRealTime();
        Tween::Move(icon, ScatteredWithin(spawnPoint, radius), motion.scatterSeconds)
            .Along(motion.scatterCurve)
            .After(scatterDelay)
            .InRealTime()
            .Then(&icon, [*this, &icon] { Fly(icon); });
    }

    void Fly(SceneObject& icon) const {
        FlyTo(icon, targetPoint, moveType, seconds)
            .After(flightDelay)
            .InRealTime()
            .OnStart(&icon,
                     [*this, &icon] {
                         if (moveType == MoveType::Normal)
                             Tween::PunchScale(icon, {0.3f, 0.3f, 0.3f}, 0.3f, 1).InRealTime();
                         onStart();
                     })
            .Then(&icon, [*this, &icon] {
                Tween::Scale(icon, 0, 0.2f).Along(MotionOf(moveType).shrinkCurve).InRealTime().Then(&icon, [*this] {
                    onGone();
                });
                onArrival();
            });
    }
};

void UIItemSpawner::SpawnStuff(Vector spawnPoint, Vector targetPoint, const ItemBatch& batch) {
    AfterReal(batch.delay, [=, this] { SpawnItems({spawnPoint.x, spawnPoint.y}, targetPoint, batch); });
}

void UIItemSpawner::SpawnStuffV2(const SceneObject* spawn, const SceneObject* target, const ItemBatch& batch) {
    const auto placeOf = [](const SceneObject* thing) { return thing ? Canvas::ScreenPlaceOf(*thing) : Vector{}; };
    SpawnStuff(placeOf(spawn), placeOf(target), batch);
}

void UIItemSpawner::SpawnItems(Vector spawnPoint, Vector targetPoint, const ItemBatch& batch) {
    if (batch.amount == 0) return batch.onComplete();
    const auto found = std::ranges::find(_spawnItemPools, batch.type, &SpawnItemPoolData::type);
    if (found == _spawnItemPools.end() || !found->objectPool) {
        Log::Error("no icon flies for rewards of the type ", ToNode(batch.type).text);
        return batch.onComplete();
    }

    const Motion motion = MotionOf(batch.moveType);
    const auto arrived = std::make_shared<int>(0);
    for (int i = 0; i < batch.amount; ++i) {
        auto* icon = found->objectPool->GetPoolObject<EzPoolObject>(found->holder ? found->holder : _holder);
        const float place = static_cast<float>(i);
        const Callback<> onArrival{this, [arrived, batch] {
                                       if (++*arrived == batch.amount) batch.onComplete();
                                       batch.onEachMoveComplete();
                                   }};
        if (!icon) {  // too many are out: what is missing counts as there
            onArrival();
            continue;
        }
        const Flight flight{.spawnPoint = spawnPoint,
                            .targetPoint = targetPoint,
                            .radius = batch.radius,
                            .seconds = batch.moveTimeMultiplier,
                            .scatterDelay = place * motion.scatterDelayEach,
                            .flightDelay = place * motion.flightDelayEach,
                            .moveType = batch.moveType,
                            .onStart = batch.onEachMoveStart,
                            .onArrival = onArrival,
                            .onGone = {icon, [icon] { icon->ReturnToPool(); }}};
        flight.Begin(icon->Object());
    }
}

void UIItemSpawner::ItemSpawn(SceneObject& item, Vector spawnPoint, Vector targetPoint, float radius,
                              float moveTimeMultiplier, float delay, Callback<> onStart, Callback<> onComplete) {
    const Flight flight{.spawnPoint = spawnPoint,
                        .targetPoint = targetPoint,
                        .radius = radius,
                        .seconds = moveTimeMultiplier,
                        .scatterDelay = delay,
                        .flightDelay = 0.03f,
                        .moveType = MoveType::Normal,
                        .onStart = std::move(onStart),
                        .onGone = std::move(onComplete)};
    flight.Begin(item);
}
