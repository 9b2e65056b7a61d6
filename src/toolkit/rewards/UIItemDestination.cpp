#include "toolkit/rewards/UIItemDestination.h"
#include "core/Singletons.h"

namespace {
struct DestinationsOnScreen : Singleton<DestinationsOnScreen> {
    std::vector<Ref<UIItemDestination>> latestFirst;
};
}

void UIItemDestination::Describe(Description& destination) {
    destination.Fields<&UIItemDestination::type, &UIItemDestination::isSpawnTarget, &UIItemDestination::expRoot>();
}

UIItemDestination* UIItemDestination::Find(SpawnItemType type, bool isSpawnTarget) {
    for (UIItemDestination* place : DestinationsOnScreen::Instance().latestFirst)
        if (place && place->IsRunning() && place->type == type && place->isSpawnTarget == isSpawnTarget) return place;
    return nullptr;
}

void UIItemDestination::OnEnable() {
    auto& places = DestinationsOnScreen::Instance().latestFirst;
    std::erase_if(places, [this](const UIItemDestination* place) { return !place || place == this; });
    places.insert(places.begin(), this);
    if (expRoot) expRoot->SetActive(false);
}

void UIItemDestination::Pop() {
    Tweens::CompleteAll(Object());
    Tween::PunchScale(Object(), {0.15f, 0.15f}, 0.15f, 1, 0).InRealTime();
}
