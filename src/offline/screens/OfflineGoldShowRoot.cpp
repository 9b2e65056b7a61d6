#include "offline/screens/OfflineGoldShowRoot.h"
#include "base/Random.h"
#include "offline/OfflineSystemManager.h"
#include "toolkit/Signal.h"
#include "ui/Graphic.h"

void OfflineGoldShowRoot::Describe(Description& heap) {
    using Heap = OfflineGoldShowRoot;
    heap.Required<&Heap::_goldShowRoot, &Heap::_goldItem, &Heap::_goldSpawnText>();
    heap.Fields<&Heap::_coinSfx, &Heap::_showCountEveryStage, &Heap::useThrowAnimation, &Heap::popupDuration,
                &Heap::throwDuration, &Heap::throwArcHeight, &Heap::popupScaleRange, &Heap::randomDelayRange,
                &Heap::randomRotateRange>();
}

void OfflineGoldShowRoot::UpdateGoldCount(int stage) {
    if (stage <= _showStage) return;
    for (int coins = (stage - _showStage) * _showCountEveryStage; coins > 0; --coins) SpawnOneUI(RandomPointInside());
    _showStage = stage;
    Emit(_coinSfx);
    UpdateGoldText();
}

void OfflineGoldShowRoot::UpdateGoldText() const {
    const OfflineSystemManager& idle = OfflineSystemManager::Instance();
    _goldSpawnText->text = Text(idle.GetColdCount(idle.UnbankedCycles()));
}

void OfflineGoldShowRoot::Clear() {
    _goldShowRoot->Object().DestroyChildren();
    _showStage = 0;
    UpdateGoldText();
}

Vector OfflineGoldShowRoot::RandomPointInside() const {
    const Vector share{Random::Value(), Random::Value()};
    return Area::Around({}, _goldShowRoot->Size()).At(share);
}

void OfflineGoldShowRoot::SpawnOneUI(Vector end) const {
    const auto within = [](Vector range) { return Random::Between(range.x, range.y); };
    Rectangle& place = _goldItem.Make(_goldShowRoot->Object());
    SceneObject& coin = place.Object();
    const float size = within(popupScaleRange);
    place.SetPlace(useThrowAnimation ? Vector{} : end);
    coin.scale = {0.2f, 0.2f, 1};
    coin.rotation = Rotation::AboutZ(within(randomRotateRange));

    Sequence arrival(coin);
    arrival.Wait(within(randomDelayRange));
    if (useThrowAnimation) {
        const auto fly = [&place, end, height = throwArcHeight](float progress) {
            place.SetPlace(end * progress + Vector{0, 4 * height * progress * (1 - progress)});
        };
        arrival.Append(Tween::Scale(coin, size, throwDuration).Along(OutCubic))
            .Join(Tween::Turn(coin, 0, throwDuration))
            .Join(Tween::Change(place, throwDuration, fly).Along(Linear));
    } else {
        arrival.Append(Tween::Scale(coin, size, popupDuration).Along(OutBack.By(1.6f)))
            .Join(Tween::Turn(coin, 0, 0.9f * popupDuration).Along(OutQuart));
    }
    arrival.Append(Tween::Scale(coin, 0.92f * size, 0.08f)).Append(Tween::Scale(coin, size, 0.08f));
}
