#include "lobby/screens/tutorials/RewardTutorials.h"
#include "battle/campaign/APSManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "lobby/screens/FeatureUnlockManager.h"
#include "lobby/screens/LobbyManager.h"
#include "offline/OfflineSystemData.h"
#include "rewards/ExperienceOrbManager.h"
#include "rewards/screens/chests/ChestBoxRewardPanelUI.h"
#include "rewards/screens/orbs/ExpOrbLobbyItem.h"
#include "rewards/screens/orbs/ExperienceOrbInLobby.h"
#include "rewards/screens/orbs/ExperienceOrbRewardDialog.h"
#include "shop/ChestOffer.h"
#include "shop/FundManager.h"
#include "shop/screens/fund/FundMenu.h"
#include "shop/screens/menu/ChestBoxShopButton.h"

static bool IsAnnounced(FeatureUnlockType feature) {
    return LobbyManager::Instance()->FeatureUnlockManager->IsUnlocked(feature);
}

static SceneObject* FullChapterBox() {
    const ExperienceOrbInLobby* boxes = ExperienceOrbInLobby::Instance();
    const ExpOrbLobbyItem* box = boxes ? boxes->FindFullBox() : nullptr;
    return box ? &box->GetClickTargetRect().Object() : nullptr;
}

bool ChapterBoxTutorial::IsFeatureOn() const { return ExperienceOrbManager::Instance().CheckExperienceOrbOpen(); }

TutorialActionBase::Need ChapterBoxTutorial::GetNeed() {
    return IsOnTab(TabType::Battle) && FullChapterBox() ? Need::Due : Need::NotYet;
}

Routine ChapterBoxTutorial::Teach() {
    co_await Point(0.5f, FullChapterBox, {-10, -10}, AlignmentType::TOP);
    co_await WatchPanel(ExperienceOrbRewardDialog::IsAnyOpen);
}

void ChestOpenTutorial::Describe(Description& tutorial) {
    TutorialActionBase::Describe(tutorial);
    tutorial.Fields<&ChestOpenTutorial::_shopTabRect, &ChestOpenTutorial::_chestBoxShopButton>();
}

TutorialActionBase::Need ChestOpenTutorial::GetNeed() {
    // The free opening lapses with the chapters; nobody is led to spend his gems in its place.
    const ShopProductData& chest = *_chestBoxShopButton->data;
    if (!ShopManager::FullFreeActive(chest.buttonId) || ChestOffer::Of(chest).priceType == chest.otherPriceType)
        return Need::Learned;
    const int stagesWon = LevelProgressManager::Instance()->IncrementalStageIndex;
    const bool hasLost = APSManager::Instance()->FailCount >= 1;
    return stagesWon > 1 || (stagesWon == 1 && hasLost) ? Need::Due : Need::NotYet;
}

Routine ChestOpenTutorial::Teach() {
    ChestBoxRewardPanelUI::OnShowEvent.Add<&ChestOpenTutorial::OnChestPanelShow>(this);
    co_await Point(1, _shopTabRect, {-60, -70}, AlignmentType::TOP);
    co_await Point(0.2f, Ref(_chestBoxShopButton->button->Object()), {10, -30}, AlignmentType::BOTTOM);
    co_await WatchPanel([this] { return _isPanelOpen; });
}

void BasicFundTutorial::Describe(Description& tutorial) {
    TutorialActionBase::Describe(tutorial);
    tutorial.Fields<&BasicFundTutorial::_battleTab, &BasicFundTutorial::_fundButton, &BasicFundTutorial::_fundMenu>();
}

bool BasicFundTutorial::IsFeatureOn() const { return FundManager::Instance().IsEnabled(); }

TutorialActionBase::Need BasicFundTutorial::GetNeed() {
    constexpr int FirstChapter = 1;
    const FundManager& fund = FundManager::Instance();
    if (FundManager::IsCollected(FirstChapter, FundType::Basic)) return Need::Learned;
    const bool isDue = fund.IsAvailable(FirstChapter, FundType::Basic) && IsAnnounced(FeatureUnlockType::Fund);
    return isDue ? Need::Due : Need::NotYet;
}

Routine BasicFundTutorial::Teach() {
    if (!IsOnTab(TabType::Battle)) co_await Point(1, _battleTab, {-60, -70}, AlignmentType::TOP);
    co_await Point(1, _fundButton, {-10, -10}, AlignmentType::RIGHT);
    const auto firstReward = [this] { return &_fundMenu->Item(0).rewardCards.at(0)->button->Object(); };
    co_await Point(0.9f, firstReward, {16, 16}, AlignmentType::BOTTOM);
    co_await Point(0.9f, Ref(_fundMenu->closeButton->Object()), {-10, -10}, AlignmentType::TOP);
}

void BasicOfflineTutorial::Describe(Description& tutorial) {
    TutorialActionBase::Describe(tutorial);
    tutorial.Fields<&BasicOfflineTutorial::_battleTabRect, &BasicOfflineTutorial::_offlineButton>();
}

// It shares the fund's switch.
bool BasicOfflineTutorial::IsFeatureOn() const { return FundManager::Instance().IsEnabled(); }

TutorialActionBase::Need BasicOfflineTutorial::GetNeed() {
    if (OfflineSystemData::Guide()) return Need::Learned;
    return IsAnnounced(FeatureUnlockType::Offline) ? Need::Due : Need::NotYet;
}

Routine BasicOfflineTutorial::Teach() {
    if (!IsOnTab(TabType::Battle)) co_await Point(0.5f, _battleTabRect, {-40, -10}, AlignmentType::TOP);
    co_await Point(0.5f, _offlineButton, {-10, -10}, AlignmentType::LEFT);
}
