#include "offline/screens/OfflineGoldShowRoot.h"
#include "base/Random.h"
#include "offline/OfflineSystemManager.h"
#include "toolkit/Signal.h"
#include "tween/Tween.h"
#include "ui/Graphic.h"

void OfflineGoldShowRoot::Describe(Description& heap) {
    using Heap = OfflineGoldShowRoot;
    heap.Required<&Heap::_goldShowRoot, &Heap::_goldItem, &Heap::_goldSpawnText>();
    heap.Fields<&Heap::_coinSfx, &Heap::_showCountEveryStage, &Heap::_fullCount, &Heap::useThrowAnimation,
                &Heap::popupDuration, &Heap::throwDuration, &Heap::throwArcHeight, &Heap::popupScaleRange,
                &Heap::randomDelayRange, &Heap::randomRotateRange>();
}

void OfflineGoldShowRoot::UpdateGoldCount(int stage) {
    if (stage <= _showStage) return;
    for (int coin = _showStage * _showCountEveryStage; coin < stage * _showCountEveryStage; ++coin)
        SpawnOneUI(RandomPointInside(static_cast<float>(coin + 1) / static_cast<float>(_fullCount)));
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

// Within a mound that grows out of the middle of the area's foot.
Vector OfflineGoldShowRoot::RandomPointInside(float fullness) const {
    const Vector area = _goldShowRoot->Size();
    const float reach = std::sqrt(std::min(fullness, 1.f));
    const float across = Random::Between(-1.f, 1.f);
    const float height = (1 - std::abs(across)) * std::sqrt(Random::Value());
    return {across * reach * area.x / 2, (height * reach - 0.5f) * area.y};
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
