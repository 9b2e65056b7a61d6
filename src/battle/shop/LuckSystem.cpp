#include "battle/shop/LuckSystem.h"
#include "base/Random.h"
#include "battle/shop/UIOptionItem.h"
#include "roster/ArtifactManager.h"
#include "skills/RunValues.h"
#include "ui/Canvas.h"

constexpr float FloaterRise = 100;

bool LuckSystem::IsLucky() { return Random::Value() * 100 < RunValues::Current().LuckChancePercent; }

bool LuckSystem::TryToGive(UIOptionItem& slot) {
    const auto giftChance = static_cast<float>(ArtifactManager::Instance().GetArtifactValue(Artifacts::FreeOffer));
    const bool isForCoins = slot.PurchaseInfo() && slot.PurchaseInfo()->IsForCoins() && slot.CurrentPrice() > 0;
    const bool isGift = isForCoins && giftChance > 0 && Random::Value() * 100 <= giftChance;
    if (isGift) slot.Reduce(0);
    return isGift;
}

void LuckSystem::TryActivateLuck(UIOptionItem& slot) {
    if (!TryToGive(slot)) slot.InItLuckDiscount(IsLucky());
}

void LuckSystem::ShowFloater(CanvasGroup& floater) {
    SceneObject& object = floater.Object();
    Tweens::CompleteAll(floater);  // back to where it began
    const Vector start = object.position;
    object.scale = {};
    object.SetActive(true);
    Sequence(floater)
        .Append(Tween::Scale(object, 0.9f, 0.5f).Along(OutBack))
        .Append(Tween::MoveLocal(object, start + Vector{0, FloaterRise}, 0.75f))
        .Join(Tween::To<&CanvasGroup::alpha>(floater, 0, 0.5f).After(0.5f))
        .Play()
        .Then(&floater, [&floater, start] {
            floater.Object().position = start;
            floater.alpha = 1;
            floater.Object().SetActive(false);
        });
}
