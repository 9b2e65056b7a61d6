/*
 * Takes indicators from two pools, one for numbers and one for words, and keeps the active ones in
 * a single list. Numbers must pass MayShow first; words go straight to Show. The fixed step moves
 * the active ones on, and an indicator that has faded calls ReturnToPool, which takes it off the
 * list.
 */
#include "combat/feedback/DPIManager.h"
#include "base/Numbers.h"
#include "battle/GameManager.h"
#include "combat/feedback/DamagePointIndicator.h"
#include "core/DevicePerformanceClassifier.h"
#include "toolkit/EzPool.h"
#include "ui/Canvas.h"

void DPIManager::Describe(Description& manager) {
    manager
        .Fields<&DPIManager::canvas, &DPIManager::_numberPool, &DPIManager::_textPool, &DPIManager::_numberPoolHolder,
                &DPIManager::_textPoolHolder, &DPIManager::ShowNumerber, &DPIManager::minShowInterval,
                &DPIManager::maxPerFrame, &DPIManager::maxActive, &DPIManager::minDamageToShow>();
}

void DPIManager::OnStart() {
    // Replaces whatever the described fields held for these three limits.
    ApplyTierLimits(DevicePerformanceClassifier::GetTier());
    GameManager::OnShopShowEvent.Add<&DPIManager::OnShopShow>(this);
    GameManager::OnShopHideEvent.Add<&DPIManager::OnShopHide>(this);
}

void DPIManager::ApplyTierLimits(PerformanceTier tier) {
    struct Limits {
        int perFrame, active;
        float interval;
    };
    // Any tier but High and Medium gets the lowest limits; an interval of 0.1 lets about ten
    // numbers through per second.
    const Limits limits = tier == PerformanceTier::High     ? Limits{12, 160, 0.02f}
                          : tier == PerformanceTier::Medium ? Limits{8, 80, 0.05f}
                                                            : Limits{4, 40, 0.1f};
    maxPerFrame = limits.perFrame;
    maxActive = limits.active;
    minShowInterval = limits.interval;
}

void DPIManager::ShowDPI(float damage, Vector hitPoint, bool isCrit) {
    if (!MayShow(damage)) return;
    Show(_numberPool->GetPoolObject<DamagePointIndicator>(_numberPoolHolder), FormatNumber(damage, "0.##"), hitPoint,
         isCrit ? Colour{1, 0, 0} : White, isCrit ? 2 : 0, 1);
}

// Call it once per number: a yes already counts against the frame and starts the interval anew.
// Words fill the active list too, so many of them can keep numbers away.
bool DPIManager::MayShow(float damage) {
    if (!ShowNumerber || damage < minDamageToShow || static_cast<int>(ActiveIndicators.size()) >= maxActive)
        return false;
    // The count belongs to one frame and starts over with the first request that gets this far in
    // a new one.
    if (_lastShowFrame != Time::Frame()) _shownThisFrame = 0;
    _lastShowFrame = Time::Frame();
    if (_shownThisFrame >= maxPerFrame || !Time::HasCome(_lastShowTime + minShowInterval, Time::Real())) return false;
    _lastShowTime = Time::Real();
    ++_shownThisFrame;
    return true;
}

void DPIManager::ShowText(std::string text, Vector hitPoint, Colour colour, float extraSize, float timescale) {
    Show(_textPool->GetPoolObject<DamagePointIndicator>(_textPoolHolder), std::move(text), hitPoint, colour, extraSize,
         timescale);
}

void DPIManager::Show(DamagePointIndicator* indicator, std::string text, Vector hitPoint, Colour colour,
                      float extraSize, float timescale) {
    // When the pool gives nothing, the number or word is dropped.
    if (!indicator) return;
    indicator->Object().SetActive(true);
    indicator->Init(*this, std::move(text), hitPoint, colour, extraSize, timescale);
    ActiveIndicators.emplace_back(indicator);
}

void DPIManager::OnFixedStep() {
    // Backwards, as c_Update may erase its own entry. If entry 1 of 3 goes, entry 2 moves to its
    // place but has had its turn, and 0 is next.
    for (size_t i = ActiveIndicators.size(); i-- > 0;)
        if (DamagePointIndicator* indicator = ActiveIndicators[i]) indicator->c_Update();
}

void DPIManager::ReturnToPool(DamagePointIndicator& indicator) {
    std::erase(ActiveIndicators, &indicator);
    indicator.canvasGroup->alpha = 0;
    indicator._poolObject->ReturnToPool();
}

// Hides the canvas alone; the active indicators stay in the list and go on ageing with game time.
void DPIManager::OnShopShow() { canvas->isVisible = false; }
void DPIManager::OnShopHide() { canvas->isVisible = true; }
