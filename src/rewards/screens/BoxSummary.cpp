#include "rewards/screens/BoxSummary.h"
#include "base/Numbers.h"
#include "rewards/screens/BoxRewardItem.h"
#include "rewards/ui/ItemSpawnerManager.h"
#include "rewards/ui/RewardCard.h"
#include "ui/Layout.h"

void BoxSummary::Describe(Description& summary) {
    summary.Required<&BoxSummary::_grid, &BoxSummary::_item>();
    summary.Fields<&BoxSummary::_largestScale>();
}

void BoxSummary::Show(const std::vector<RewardItemBase>& rewards, const std::vector<int>& newUnits) {
    Object().SetActive(true);
    _grid->Object().DestroyChildren();
    _cards.clear();
    for (int place = 0; const RewardItemBase& reward : rewards) {
        BoxRewardItem& item = _item.Make(_grid->Object());
        item.Show(reward, place++, std::ranges::count(newUnits, reward.Id) > 0);
        _cards.push_back(item.card);
    }
    if (rewards.empty()) return;

    _grid->columns = ToInt(std::ceil(std::sqrt(static_cast<double>(rewards.size()))));
    const Vector room = Get<Rectangle>()->Size(), wanted = _grid->ContentSize();
    const float scale = std::min({_largestScale, room.x / wanted.x, room.y / wanted.y});
    _grid->Object().scale = {scale, scale, 1};
}

void BoxSummary::FlyHome() {
    ItemSpawnerManager::Instance()->ShowOfferPackRewardFlyAnimation(std::exchange(_cards, {}));
}
