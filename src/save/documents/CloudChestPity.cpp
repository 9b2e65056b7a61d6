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

void CloudChestPity::RenewWindowIfOver() {
    const long long now = TimeFetcher::UnixTimeSeconds();
    const bool isOver = LastChestDrawTime <= now - PityResetIntervalSeconds;
    if (!isOver && LastChestDrawTime <= now) return;
    if (isOver) DrawCount = 0;
    LastChestDrawTime = now;  // also of one that claims to begin in the future
    Save();
}

int CloudChestPity::GetTimeLeft() {
    RenewWindowIfOver();
    return static_cast<int>(LastChestDrawTime + PityResetIntervalSeconds - TimeFetcher::UnixTimeSeconds());
}

ChestPityDraw CloudChestPity::Draw(int configId) { return DrawMultiple(configId, configId, 1); }

namespace {
struct PityReport {
    static void Describe(Description& report) {
        report.Fields<&PityReport::open_time, &PityReport::remaining_times, &PityReport::get_card_count>();
    }
    int open_time, remaining_times, get_card_count;
};
}

ChestPityDraw CloudChestPity::DrawMultiple(int pityConfigId, int rewardConfigId, int count) {
    const ChestPityConfig* config = ConfigManager::FindRow<ChestPityConfigTable>(pityConfigId);
    if (count <= 0 || !config) return {};
    RenewWindowIfOver();
    const int threshold = config->SaveCount;
    bool hasBonus = count == 1;  // without a threshold, every single draw has it and no batch
    if (threshold > 0) {
        const long long counted = static_cast<long long>(std::min(DrawCount, threshold - 1)) + count;
        hasBonus = counted >= threshold;
        DrawCount = static_cast<int>(counted % threshold);
    }
    CountUp(DrawTotalCount, count);
    Save();

    const ChestPityDraw draw = UnitDataManager::Instance()->GetUnitByChestPityRewards(rewardConfigId, hasBonus);
    StudioHelper::LogEvent("apxebox_Open",
                           ToNode(PityReport{DrawTotalCount, std::max(0, threshold - DrawCount), draw.total}));
    EventDispatcher::DispatchEvent(ChestPityOpenEvent{});
    return draw;
}
