#include "battle/shop/UIRevive.h"
#include "battle/GameManager.h"
#include "config/MasterConfig.h"
#include "core/ui/UIEffects.h"
#include "lobby/ui/ToastNotification.h"
#include "rewards/ResourceManager.h"
#include "services/AdsSelfManager.h"
#include "shop/GemShop.h"
#include "shop/PackageTriggerSystem.h"
#include "shop/ui/PriceButton.h"
#include "toolkit/Texts.h"
#include "ui/Widgets.h"

void UIRevive::Describe(Description& revive) {
    revive.Fields<&UIRevive::_maxReviveCount, &UIRevive::_hardCurrecnyAmount, &UIRevive::_newHardCurrecnyAmount,
                  &UIRevive::_reviveRvHPAmount, &UIRevive::_reviveGemHPAmount, &UIRevive::_reviveSound,
                  &UIRevive::OnShowPanelEvent>();
    revive.Required<&UIRevive::_holder, &UIRevive::_heart, &UIRevive::_giveUpButton, &UIRevive::_rvOffer,
                    &UIRevive::_gemOffer, &UIRevive::_reviveRvButtonNew, &UIRevive::_reviveGemButtonNew,
                    &UIRevive::_reviveRvHPTextNew, &UIRevive::_reviveGemHPTextNew>();
    revive.Operations<&UIRevive::OnReviveUsingRV, &UIRevive::OnReviveUsingGem, &UIRevive::OnClickGiveUp>();
}

void UIRevive::OnStart() { GameManager::OnGameEndEvent.Add<&UIRevive::Hide>(this); }

int UIRevive::GemPrice() const {
    return MasterConfig::Instance().NewReviveSetup ? _newHardCurrecnyAmount : _hardCurrecnyAmount;
}

int UIRevive::HealthPercent(int withNewSetup) { return MasterConfig::Instance().NewReviveSetup ? withNewSetup : 100; }

// One after another, so that a finger that was still busy with the battle chooses nothing.
static void GrowAfter(SceneObject& element, float seconds) {
    Tweens::KillAll(element);
    element.scale = {};
    Tween::Scale(element, 1, 0.2f).After(seconds).Along(OutBack).InRealTime();
}

void UIRevive::Show(const Callback<bool, float>& callback) {
    const MasterConfig& config = MasterConfig::Instance();
    if (_currentReviveCount >= _maxReviveCount ||
        !MasterConfig::IsChapterAndStageConditionMet(config.ReviveStartingChapterIndex,
                                                     config.ReviveStartingStageIndex))
        return callback(false, 0);

    OnReviveEvent = callback;
    _pause.Begin();
    AfterReal(0.5f, [this] {
        if (IsOffered()) _holder->Show();
    });
    SetupButtonAndTexts();
    GrowAfter(*_giveUpButton, 2);
    AfterReal(1.75f, [this] { UIEffectRefresher::RefreshAllIn(Object()); });
    _heart->scale = {1, 1, 1};
    Tween::Scale(*_heart, 1.1f, 1).Along(InOutQuad).BackAndForth().Endless().InRealTime();
    OnShowPanelEvent.Raise();
}

void UIRevive::SetupButtonAndTexts() {
    _rvOffer->SetActive(!_isRvUsed);
    _gemOffer->SetActive(!_isGemUsed);
    _reviveRvHPTextNew->text = Translated("Revive.Health", {HealthPercent(_reviveRvHPAmount)});
    _reviveGemHPTextNew->text = Translated("Revive.Health", {HealthPercent(_reviveGemHPAmount)});
    _reviveRvButtonNew->ShowAd();
    _reviveGemButtonNew->ShowPrice(ResourceType::Gem_Purple, GemPrice());
    GrowAfter(*_rvOffer, 1);
    GrowAfter(*_gemOffer, 1.13f);
    if (!_isRvUsed) StudioHelper::OnRewardedVideoButtonShownEvent(GameEventManager::_revive);
}

void UIRevive::Hide() {
    if (!std::exchange(OnReviveEvent, {})) return;
    _pause.End();
    Tweens::KillAll(*_heart);
    _holder->Hide();
}

void UIRevive::OnReviveUsingRV() {
    if (!IsOffered() || _isRvUsed || std::exchange(_isWaitingForAd, true)) return;
    AdsSelfManager::Instance().ShowAds(AdType::REWARDED, {this, [this](bool isSuccess) { OnAdAnswered(isSuccess); }},
                                       GameEventManager::_revive);
}

void UIRevive::OnAdAnswered(bool isSuccess) {
    _isWaitingForAd = false;
    if (!IsOffered()) return;
    if (isSuccess) {
        _isRvUsed = true;
        Answer(true, HealthPercent(_reviveRvHPAmount));
    } else if (auto* toasts = ToastNotificationManager::Instance()) {
        toasts->ShowToast(Translated("toast.check.internet.connection"), 1);
    }
}

void UIRevive::OnReviveUsingGem() {
    if (!IsOffered() || _isGemUsed || _isWaitingForAd) return;
    if (ResourceManager::GetRemainingAmount(ResourceType::Gem_Purple) < GemPrice()) {
        PackageTriggerSystem::Instance().OnResourceShortage(ResourceType::Gem_Purple);
        return GemShop::Open();
    }
    ResourceManager::Instance()->SubtractResource(ResourceType::Gem_Purple, GemPrice(),
                                                  Transaction::PlacementType::revive);
    _isGemUsed = true;
    Answer(true, HealthPercent(_reviveGemHPAmount));
}

void UIRevive::Answer(bool isRevived, int healthPercent) {
    const Callback<bool, float> callback = OnReviveEvent;
    Hide();
    if (isRevived) {
        ++_currentReviveCount;
        Emit(_reviveSound);
    }
    callback(isRevived, static_cast<float>(healthPercent));
}
