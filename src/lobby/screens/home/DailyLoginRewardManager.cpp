#include "lobby/screens/home/DailyLoginRewardManager.h"
#include "lobby/DailyLoginGift.h"
#include "lobby/screens/LobbyManager.h"
#include "rewards/ui/ItemSpawnerManager.h"
#include "services/AdsSelfManager.h"
#include "services/GameEventManager.h"
#include "toolkit/screen/Countdown.h"
#include "toolkit/studio/StudioHelper.h"
#include "ui/Widgets.h"

static DailyLoginRewardManager& GiftManager() { return *LobbyManager::Instance()->DailyLoginRewardManager; }

void DailyGiftOffer::Describe(Description& offer) {
    using Self = DailyGiftOffer;
    offer.Required<&Self::claimButton, &Self::claim2XButton, &Self::gemCountText, &Self::rewardSpawnPos>();
    offer.Operations<&Self::OnClaimButtonClick, &Self::OnClaim2XButtonClick>();
}

void DailyGiftOffer::ShowAmount() { gemCountText->text = Text("+", GiftManager().rewardAmount); }

void DailyGiftOffer::OnClaimButtonClick() { GiveReward(GiftManager().rewardAmount); }

void DailyGiftOffer::OnClaim2XButtonClick() {
    const Callback<bool> onAd(this, [this](bool isWatched) {
        if (isWatched) GiveReward(2 * GiftManager().rewardAmount);
    });
    AdsSelfManager::Instance().ShowAds(AdType::REWARDED, onAd, GameEventManager::_daily_login_reward_with_rv);
}

void DailyGiftOffer::GiveReward(int amount) {
    if (DailyLoginGift::Claim(amount) && ItemSpawnerManager::Instance())
        ItemSpawnerManager::Instance()->SpawnItem(ResourceType::Gem_Purple, amount, rewardSpawnPos);
    GiftManager().OnClaimingReward();
}

void UiDailyLoginReward::Describe(Description& popup) {
    DailyGiftOffer::Describe(popup);
    popup.Required<&UiDailyLoginReward::_popup>();
}

void UiDailyLoginReward::Show() {
    ShowAmount();
    StudioHelper::OnRewardedVideoButtonShownEvent(GameEventManager::_daily_login_reward_with_rv);
    _popup->Show();
}

void UiDailyLoginReward::Hide() { _popup->Hide(); }

void UiDailyLoginRewardInShop::Describe(Description& slot) {
    DailyGiftOffer::Describe(slot);
    slot.Required<&UiDailyLoginRewardInShop::timerText, &UiDailyLoginRewardInShop::timerHolder>();
}

void UiDailyLoginRewardInShop::OnStart() {
    const bool isOffered = DailyLoginGift::IsOffered() && LobbyManager::Instance();
    Object().SetActive(isOffered);
    if (isOffered) ShowAmount();
}

void UiDailyLoginRewardInShop::OnFrame() {
    const bool isReady = GiftManager().isReadyForLoginReward;
    claimButton->Object().SetActive(isReady);
    claim2XButton->Object().SetActive(isReady);
    timerHolder->SetActive(!isReady);
    if (isReady) return;
    timerText->sentenceKey = DailyLoginGift::HasBegun() ? "Gift.Next" : "Gift.First";
    timerText->RunFor(DailyLoginGift::SecondsLeft());
}

void DailyLoginRewardManager::Describe(Description& manager) {
    manager.Required<&DailyLoginRewardManager::uiDailyLoginReward>();
    manager.Fields<&DailyLoginRewardManager::rewardAmount>();
}

void DailyLoginRewardManager::OnWake() { isReadyForLoginReward = DailyLoginGift::IsReady(); }

void DailyLoginRewardManager::ShowDailyLoginRewardPanel(Callback<> onClaimRewardComplete) {
    if (!isReadyForLoginReward) return onClaimRewardComplete();
    _onClaimRewardComplete = std::move(onClaimRewardComplete);
    uiDailyLoginReward->Show();
}

void DailyLoginRewardManager::OnClaimingReward() {
    isReadyForLoginReward = false;
    uiDailyLoginReward->Hide();
    AfterReal(0.5f, [this] { std::exchange(_onClaimRewardComplete, {})(); });
}
