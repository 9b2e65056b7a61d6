#include "shop/screens/fund/FundMenu.h"
#include "battle/campaign/LevelProgressManager.h"
#include "lobby/ui/UILock.h"
#include "rewards/ui/RewardCard.h"
#include "services/GameEventManager.h"
#include "shop/FundManager.h"
#include "shop/ui/Refusal.h"
#include "shop/ui/TrackStep.h"
#include "toolkit/Texts.h"
#include "toolkit/VNTExtension.h"
#include "toolkit/screen/Rows.h"
#include "toolkit/screen/ScrollRectFocus.h"
#include "ui/Widgets.h"

constexpr int FundRowsInView = 4;

void FundRewardCard::Describe(Description& card) {
    card.Required<&FundRewardCard::button, &FundRewardCard::_card, &FundRewardCard::_lockIcon,
                  &FundRewardCard::_alert>();
    card.Fields<&FundRewardCard::type, &FundRewardCard::_collectAudio>();
}

void FundRewardCard::OnWake() { button->OnClickEvent.Add<&FundRewardCard::OnButtonClick>(this); }

void FundRewardCard::Setup(const FundInfo& row) {
    const FundManager& fund = FundManager::Instance();
    chapter = row.chapter;
    _card->Setup(fund.RewardOf(row, type));
    _card->SetAmount(_card->rewardInfo.amount);
    _lockIcon->SetMessage(Translated("Track.Locked"));
    _lockIcon->Init(!fund.IsUnlocked(type) && !FundManager::IsCollected(chapter, type));
    ShowState();
}

void FundRewardCard::ShowState() {
    _card->SetState(FundManager::IsCollected(chapter, type) ? RewardCard::State::Claimed : RewardCard::State::Open);
    _alert->SetActive(IsAvailable());
}

bool FundRewardCard::IsAvailable() const { return FundManager::Instance().IsAvailable(chapter, type); }

void FundRewardCard::FundUnlock() { _lockIcon->PlayUnlockAnimation(); }

void FundRewardCard::OnButtonClick() {
    if (FundManager::Instance().RewardCollect(chapter, type, &_card->Object())) {
        Emit(_collectAudio);
        ShowState();
    } else {
        Refuse(FundManager::IsPassed(chapter) ? Translated("Track.Taken") : Translated("Fund.NotPassed", {chapter}));
    }
}

void FundItem::Describe(Description& item) {
    item.Required<&FundItem::_step>();
    item.Fields<&FundItem::rewardCards>();
}

void FundItem::Setup(const FundInfo& fundInfo) {
    const int currentChapter = LevelProgressManager::Instance()->CurrentChapterIndex;
    _step->Show(fundInfo.chapter, FundManager::IsPassed(fundInfo.chapter), currentChapter == fundInfo.chapter + 1);
    for (FundRewardCard& card : Living(rewardCards)) card.Setup(fundInfo);
}

void FundLobbyButton::Describe(Description& lobbyButton) {
    lobbyButton.Required<&FundLobbyButton::button, &FundLobbyButton::_alertTracker>();
}

void FundPurchaseButton::Describe(Description& purchaseButton) {
    purchaseButton
        .Fields<&FundPurchaseButton::fundType, &FundPurchaseButton::button, &FundPurchaseButton::unlockedMark>();
}

void FundMenu::Describe(Description& menu) {
    menu.Required<&FundMenu::closeButton, &FundMenu::scrollRect, &FundMenu::_popup, &FundMenu::_items>();
    menu.Fields<&FundMenu::_lobbyShowButton, &FundMenu::_fundButtons, &FundMenu::_unlockFundAudio>();
}

void FundMenu::OnStart() {
    FundManager::Instance().UpdateRemoteData();
    _popup->OnHiddenEvent.Add<&FundMenu::AlertCheck>(this);
    for (const FundPurchaseButton& track : _fundButtons)
        track.button->OnClickEvent.Add<&FundMenu::UnlockFundItems>(this, track.fundType);
    _lobbyShowButton->Object().SetActive(FundManager::Instance().IsEnabled());
    _lobbyShowButton->button->OnClickEvent.Add<&FundMenu::Show>(this);
    AlertCheck();
}

FundItem& FundMenu::Item(size_t index) const { return _items->At<FundItem>(index); }

void FundMenu::Show() {
    _popup->Show();
    Setup();
    FocusOnItem();
    GameEventManager::FundMenuShow();
    _lobbyShowButton->ShowAlert(false);
}

void FundMenu::Hide() { _popup->Hide(); }

void FundMenu::Setup() {
    _items->Show<FundItem>(FundData::Instance().infos, [](FundItem& item, const FundInfo& row) { item.Setup(row); });
    ShowFundButtons();
}

void FundMenu::ShowFundButtons() {
    for (const FundPurchaseButton& track : _fundButtons) {
        const bool isUnlocked = FundManager::Instance().IsUnlocked(track.fundType);
        track.button->Object().SetActive(!isUnlocked);
        track.unlockedMark->SetActive(isUnlocked);
    }
}

void FundMenu::AlertCheck() { _lobbyShowButton->ShowAlert(FundManager::Instance().HasReward()); }

// On the chapter that was passed last; on the bottom while there is none.
void FundMenu::FocusOnItem() {
    const std::vector<FundInfo>& rows = FundData::Instance().infos;
    const int passed = LevelProgressManager::Instance()->CurrentChapterIndex - 1;
    const auto index = std::ranges::find(rows, passed, &FundInfo::chapter) - rows.begin();
    const float target =
        VNTUtility::Map(static_cast<float>(index), 1, static_cast<float>(std::ssize(rows) - FundRowsInView), 1, 0);
    RebuildLayout(scrollRect->Object());
    ScrollRectFocus::GlideTo(*scrollRect, Vector{0, target}, 0.3f);
}

void FundMenu::UnlockFundItems(FundType type) {
    FundManager::Instance().FundUnlockSave(type, true);
    ShowFundButtons();
    for (size_t index = 0; index < _items->Count(); ++index)
        for (FundRewardCard& card : Living(Item(index).rewardCards))
            if (card.type == type) card.FundUnlock();
    AfterReal(0.6f, [this] { Emit(_unlockFundAudio); });
    AfterReal(1, [this] { Setup(); });
}
