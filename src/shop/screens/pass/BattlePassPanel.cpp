#include "shop/screens/pass/BattlePassPanel.h"
#include "config/tables/ShopTables.h"
#include "core/EventDispatcher.h"
#include "core/TimeFetcher.h"
#include "render/Sprite.h"
#include "roster/RosterEvents.h"
#include "shop/BattlePassManager.h"
#include "shop/ShopEvents.h"
#include "shop/screens/pass/BattlePassBoxes.h"
#include "shop/screens/pass/BattlePassItem.h"
#include "shop/ui/Refusal.h"
#include "toolkit/Texts.h"
#include "toolkit/VNTExtension.h"
#include "toolkit/screen/Countdown.h"
#include "toolkit/screen/Rows.h"
#include "toolkit/screen/ScrollRectFocus.h"
#include "ui/Widgets.h"

template <auto Handler, class Target, class... Bound>
static void OnAnyPassChange(Target* target, Bound... bound) {
    EventDispatcher::Of<BattlePassDataUpdateEvent>().Add<Handler>(target, bound...);
    EventDispatcher::Of<BattlePassExpChangeEvent>().Add<Handler>(target, bound...);
    EventDispatcher::Of<BattlePassBuyProductEvent>().Add<Handler>(target, bound...);
    EventDispatcher::Of<BattlePassRewardCollectEvent>().Add<Handler>(target, bound...);
    EventDispatcher::Of<BattlePassLastBoxOpenEvent>().Add<Handler>(target, bound...);
}

void BattlePassProgress::Describe(Description& progress) {
    progress.Required<&BattlePassProgress::_levelText, &BattlePassProgress::_progressText,
                      &BattlePassProgress::_issueText, &BattlePassProgress::_progressBar>();
}

void BattlePassProgress::Show() {
    const BattlePassInfo info = BattlePassManager::Instance().GetBattlePassInfo();
    const int exp = info.expRequired > 0 ? info.exp : 0;
    _levelText->text = Text(info.level);
    _issueText->text = Translated("BattlePass.Season", {info.issue});
    _progressText->text = Text(exp, "/", info.expRequired);
    _progressBar->Set(std::min(static_cast<float>(exp) / static_cast<float>(std::max(info.expRequired, 1)), 1.f));
}

void BattlePassPanel::Describe(Description& panel) {
    panel.Required<&BattlePassPanel::_popup, &BattlePassPanel::_progress, &BattlePassPanel::_timeLeftText,
                   &BattlePassPanel::AdvanceBtn, &BattlePassPanel::PremiumBtn, &BattlePassPanel::AdvanceBuyShow,
                   &BattlePassPanel::PremiumBuyShow, &BattlePassPanel::_battlePassItems,
                   &BattlePassPanel::_lastRewardBox, &BattlePassPanel::_scrollRect>();
}

void BattlePassPanel::OnWake() {
    SingletonNonpersistent::OnWake();
    OnAnyPassChange<&BattlePassPanel::UpdateView>(this);
    AdvanceBtn->OnClickEvent.Add<&BattlePassPanel::OpenTrackBox>(this, PassTrack::Advance);
    PremiumBtn->OnClickEvent.Add<&BattlePassPanel::OpenTrackBox>(this, PassTrack::Premium);
    _timeLeftText->OnEndEvent.Add<&BattlePassPanel::OnSeasonOver>(this);
}

void BattlePassPanel::Show() {
    BattlePassManager::Instance().UpdateData();
    _popup->Show();
    UpdateView();
    DoScorllRectAnimation();
}

void BattlePassPanel::Hide() { _popup->Hide(); }

// The clock may come to be trusted at any moment.
void BattlePassPanel::OnFrame() {
    if (_popup->IsRunning() && _timeLeftText->IsEnabled() != TimeFetcher::Trusted()) UpdateView();
}

void BattlePassPanel::UpdateView() {
    if (!_popup->Object().IsActive()) return;
    const BattlePassManager& pass = BattlePassManager::Instance();
    _progress->Show();
    UpdatePaidStatus(PassTrack::Advance, *AdvanceBtn, *AdvanceBuyShow);
    UpdatePaidStatus(PassTrack::Premium, *PremiumBtn, *PremiumBuyShow);
    _battlePassItems->Show<BattlePassItem>(
        pass.GetBattlePassLevelConfigs(),
        [](BattlePassItem& item, const BattlePassLevelConfig* level) { item.SetInfo(*level); });
    _lastRewardBox->UpdateShow();

    _timeLeftText->SetEnabled(TimeFetcher::Trusted());
    if (TimeFetcher::Trusted()) _timeLeftText->RunUntil(Date::FromUnix(pass.GetEndTime()));
    else _timeLeftText->Get<Label>()->text = "--:--:--";
}

void BattlePassPanel::UpdatePaidStatus(PassTrack track, Button& button, SceneObject& unlockedMark) {
    const bool isUnlocked = BattlePassManager::Instance().IsPurchased(track);
    button.Object().SetActive(!isUnlocked);
    unlockedMark.SetActive(isUnlocked);
}

void BattlePassPanel::OpenTrackBox(PassTrack track) { BattlePassBuyBox::Instance()->Show(track); }

void BattlePassPanel::DoScorllRectAnimation() {
    const BattlePassManager& pass = BattlePassManager::Instance();
    const float target = VNTUtility::Map(static_cast<float>(pass.GetBattlePassInfo().level), 1,
                                         static_cast<float>(pass.GetMaxLevel()), 1, 0);
    RebuildLayout(_scrollRect->Object());
    ScrollRectFocus::GlideTo(*_scrollRect, Vector{0, target}, 0.3f);
}

void BattlePassPanel::OnSeasonOver() {
    Refuse(Translated("BattlePass.Expired"));
    BattlePassBuyLevelBox::Instance()->Hide();
    Hide();
}

void BattlPassEntrance::Describe(Description& entrance) {
    entrance.Required<&BattlPassEntrance::_selfBtn, &BattlPassEntrance::_iconImage, &BattlPassEntrance::_progress,
                      &BattlPassEntrance::_rewardAvailableIcon>();
    entrance.Fields<&BattlPassEntrance::_iconSprites>();
}

void BattlPassEntrance::OnWake() {
    OnAnyPassChange<&BattlPassEntrance::RefreshState>(this, false);
    EventDispatcher::Of<PlayerLevelUpEvent>().Add<&BattlPassEntrance::RefreshState>(this, true);
    _selfBtn->OnClickEvent.Add<&BattlPassEntrance::OpenPanel>(this);
}

void BattlPassEntrance::RefreshState(bool refreshDataWhenUnlocked) {
    BattlePassManager& pass = BattlePassManager::Instance();
    const bool isUnlocked = pass.Unlock();
    const bool wasUnlocked = std::exchange(_wasUnlocked, isUnlocked);
    Object().SetActive(isUnlocked);
    if (!isUnlocked) return;
    if (refreshDataWhenUnlocked || !wasUnlocked) pass.UpdateData();

    if (const auto paid = static_cast<size_t>(pass.GetPaidLevel()); paid < _iconSprites.size())
        _iconImage->sprite = _iconSprites[paid];
    _progress->Show();
    _rewardAvailableIcon->SetActive(pass.CheckHasReward() || pass.CheckRewardBoxOpen());
}

void BattlPassEntrance::OpenPanel() { BattlePassPanel::Instance()->Show(); }
