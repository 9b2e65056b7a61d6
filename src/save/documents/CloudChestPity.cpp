#include "save/documents/CloudChestPity.h"
#include "config/ConfigManager.h"
#include "config/tables/ChestTables.h"
#include "core/EventDispatcher.h"
#include "core/TimeFetcher.h"
#include "rewards/RewardEvents.h"
#include "roster/UnitDataManager.h"
#include "toolkit/Counters.h"
#include "toolkit/studio/StudioHelper.h"

void CloudChestPity::Describe(Description& pity) {
    pity.FieldNamed<&CloudChestPity::DrawTotalCount>("cp_c_t");
    pity.FieldNamed<&CloudChestPity::DrawCount>("cp_c");
    pity.FieldNamed<&CloudChestPity::LastChestDrawTime>("cp_last_t");
}

void CloudChestPity::InitFromDefaults() { LastChestDrawTime = TimeFetcher::UnixTimeSeconds(); }

void CloudChestPity::BringIntoRange() {
    DrawTotalCount = std::max(DrawTotalCount, 0);
    DrawCount = std::max(DrawCount, 0);
}

int CloudChestPity::GetTimeLeft() {
    const double passed = TimeFetcher::TimeSince(Date::FromUnix(LastChestDrawTime));
    if (passed < PityResetIntervalSeconds) return PityResetIntervalSeconds - static_cast<int>(passed);
    DrawCount = 0;
    LastChestDrawTime = TimeFetcher::UnixTimeSeconds();
    Save();
    return PityResetIntervalSeconds;
}

namespace {
struct PityReport {
    static void Describe(Description& report) {
        report.Fields<&PityReport::open_time, &PityReport::remaining_times, &PityReport::get_card_count>();
    }
    int open_time, remaining_times, get_card_count;
};
}

ChestPityDraw CloudChestPity::Draw(int configId) {
    const ChestPityConfig* config = ConfigManager::FindRow<ChestPityConfigTable>(configId);
    if (!config) return {};
    const bool hasBonus = CountDraws(1, config->SaveCount) || config->SaveCount <= 0;
    const ChestPityDraw draw = UnitDataManager::Instance()->GetUnitByChestPity(configId, hasBonus);
    Report(draw.total, config->SaveCount);
    return draw;
}

ChestPityDraw CloudChestPity::DrawMultiple(int pityConfigId, int rewardConfigId, int count) {
    const ChestPityConfig* config = ConfigManager::FindRow<ChestPityConfigTable>(pityConfigId);
    if (count <= 0 || !config) return {};
    const bool hasBonus = CountDraws(count, config->SaveCount);
    const ChestPityDraw draw = UnitDataManager::Instance()->GetUnitByChestPityRewards(rewardConfigId, hasBonus);
    Report(draw.total, config->SaveCount);
    return draw;
}

bool CloudChestPity::CountDraws(int count, int threshold) {
    const double passed = TimeFetcher::TimeSince(Date::FromUnix(LastChestDrawTime));
    if (passed >= PityResetIntervalSeconds) DrawCount = 0;  // GetTimeLeft begins the next week
    CountUp(DrawTotalCount, count);
    Save();
    if (threshold <= 0) return false;
    const int counted = SaturatedSum(std::min(DrawCount, threshold - 1), count);  // the threshold may have been lowered
    DrawCount = counted % threshold;
    return counted >= threshold;
}

void CloudChestPity::Report(int cardCount, int threshold) const {
    const PityReport report{DrawTotalCount, std::max(0, threshold - DrawCount), cardCount};
    StudioHelper::LogEvent("apxebox_Open", ToNode(report));
    EventDispatcher::DispatchEvent(ChestPityOpenEvent{});
}
