#include "offline/screens/OfflineRewardView.h"
#include "offline/OfflineSystemManager.h"
#include "rewards/ui/RewardCard.h"
#include "toolkit/Texts.h"
#include "toolkit/Wording.h"
#include "ui/Widgets.h"

void OfflineRewardView::Describe(Description& view) {
    view.Required<&OfflineRewardView::_popup, &OfflineRewardView::_offlineTimeLeftText,
                  &OfflineRewardView::_rewardHolderRectNew>();
    view.Fields<&OfflineRewardView::_rewardSFX>();
}

std::string OfflineRewardView::TimeText(long long seconds) {
    constexpr long long Hour = 3600;
    const auto written = [](long long time) {
        return WrittenTime(static_cast<double>(time), {{Hour, "{4:D2}H:{2:D2}m"}, {0, "{2:D2}m:{3:D2}s"}});
    };
    const long long cap = OfflineSystemManager::Instance().CapSeconds();
    return Translated("Offline_currentTime",
                      {written(seconds), cap % Hour == 0 ? FormattedTime("{0}H", {cap / Hour}) : written(cap)});
}

void OfflineRewardView::ShowRewards(const OfflineClaim& claim) {
    _popup->Show();
    _offlineTimeLeftText->text = TimeText(claim.seconds);
    int place = 0;
    for (RewardCard* card : RewardCard::Deal(claim.rewards, *_rewardHolderRectNew)) {
        card->SetAmount(card->rewardInfo.amount);
        card->Show(place++, true);
    }
    Emit(_rewardSFX);
}
