#include "rewards/ui/RewardDestination.h"
#include "core/Singletons.h"
#include "tween/Tween.h"

namespace {
struct DestinationsOnScreen : Singleton<DestinationsOnScreen> {
    std::vector<Ref<RewardDestination>> latestFirst;
};
}

void RewardDestination::Describe(Description& destination) {
    destination.Fields<&RewardDestination::type, &RewardDestination::isSpawnTarget, &RewardDestination::expRoot>();
}

RewardDestination* RewardDestination::Find(SpawnItemType type, bool isSpawnTarget) {
    for (RewardDestination* place : DestinationsOnScreen::Instance().latestFirst)
        if (place && place->IsRunning() && place->type == type && place->isSpawnTarget == isSpawnTarget) return place;
    return nullptr;
}

void RewardDestination::OnEnable() {
    auto& places = DestinationsOnScreen::Instance().latestFirst;
    std::erase_if(places, [this](const RewardDestination* place) { return !place || place == this; });
    places.insert(places.begin(), this);
    if (expRoot) expRoot->SetActive(false);
}

void RewardDestination::Pop() {
    Tweens::CompleteAll(Object());
    Tween::PunchScale(Object(), {0.15f, 0.15f}, 0.15f, 1, 0).InRealTime();
}
