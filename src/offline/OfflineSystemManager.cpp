/*
 * Turns the time since an arrangement was saved into whole cycles, and those into rewards.
 * SaveArrangement starts a run or, if there is one, first banks its finished cycles at the old
 * rate. Claim draws what isn't banked yet, pays it together with the bank and ends the run. Cycles
 * are counted from the start of the run throughout, so the number of banked ones is what keeps a
 * cycle from being paid twice. The state lies in OfflineSystemData, except for GMAddTimes, which
 * is held in memory.
 */
#include "offline/OfflineSystemManager.h"
#include "base/Numbers.h"
#include "battle/campaign/LevelProgressManager.h"
#include "config/ConfigManager.h"
#include "config/RarityChanceData.h"
#include "config/tables/TaskTables.h"
#include "offline/OfflineSystemData.h"
#include "rewards/RewardManager.h"
#include "rewards/RewardTransferData.h"
#include "roster/PlayerLevelManager.h"
#include "roster/UnitDataManager.h"
#include "services/sdk/Properties.h"
#include "toolkit/Counters.h"
#include "toolkit/VNTExtension.h"
#include "toolkit/WeightedDraw.h"
#include "toolkit/studio/StudioHelper.h"
#include "units/data/UnitData.h"

using Kept = OfflineSystemData;

constexpr int MostCardKinds = 5;  // in one claim

static const OfflineConst& IdleConstants() {
    const auto* constants = ConfigManager::GetConfig<OfflineConst>();
    if (!constants) throw std::runtime_error("the idle board's constants are not loaded");
    return *constants;
}

// A game without them fails while it starts, not when the player comes to the board.
void OfflineSystemManager::Init() { IdleConstants(); }

bool OfflineSystemManager::Unlock() const {
    // Asked first because IdleConstants throws without its table; this way the board merely counts
    // as locked.
    return ConfigManager::GetConfig<OfflineConst>() &&
           PlayerLevelManager::IsFeatureOpen(FunctionUnlock::Offline, IdleConstants().OffLineUnlockChapter);
}

bool OfflineSystemManager::IsRunning() { return Kept::OverOfflineTime() != 0; }

bool OfflineSystemManager::CheckIsMaxOrIsNextDay() const {
    return Kept::CurrentGridIndex() != Kept::GetTodayGridIndex() || ElapsedSeconds() >= CapSeconds();
}

long long OfflineSystemManager::CapSeconds() const {
    // The limit is a number of cycles: 48 of 600 seconds make 28800. The cast comes before the
    // product so that it can't overflow an int, and the lower bound of 0 keeps the range of the
    // clamp in ElapsedSeconds valid.
    return std::max(0LL, static_cast<long long>(IdleConstants().MaximumStandbyTime) * IdleConstants().StandbyTime);
}

long long OfflineSystemManager::ElapsedSeconds() const {
    // The developers' seconds are added inside the clamp, so they can't carry a run past its cap.
    return IsRunning() ? std::clamp(Kept::SecondsRunning() + GMAddTimes, 0LL, CapSeconds()) : 0;
}

int OfflineSystemManager::GetOfflineTimeCount() const {
    // Doesn't depend on a run, so those who pay by this count have to ask IsRunning themselves.
    if (!Kept::Guide()) return IdleConstants().UnlockReward;
    return IdleConstants().StandbyTime > 0 ? static_cast<int>(ElapsedSeconds() / IdleConstants().StandbyTime) : 0;
}

long long OfflineSystemManager::SecondsToNextCycle() const {
    // At least 1, since the remainder below divides by it. With cycles of 600 seconds and 1250
    // elapsed, 50 belong to the third cycle and 550 are left. Exactly at the end of a cycle, and
    // so at the cap, the answer is a full cycle and not 0.
    const long long cycle = std::max(1, IdleConstants().StandbyTime);
    return cycle - ElapsedSeconds() % cycle;
}

int OfflineSystemManager::UnbankedCycles() const {
    // A clock that is put back a long way can bring the count below the banked one. Nothing is
    // owed then until it has caught up.
    return IsRunning() ? std::max(GetOfflineTimeCount() - Kept::AlreadyGetRewardCycle(), 0) : 0;
}

int OfflineSystemManager::GoldOf(int cycles) const {
    // Three cycles of 600 seconds at 20 gold a minute are 1800 * 20 / 60 = 600 gold.
    const auto seconds = static_cast<float>(SaturatedProduct(cycles, IdleConstants().StandbyTime));
    return ToInt(seconds * Kept::GetGoldPerMinute() / 60);
}

int OfflineSystemManager::GetColdCount(int rewardCycle) const {
    // Works without a draw, so asking again gives the same sum as long as the rate and the bank
    // don't change. A negative pending amount is left out here, as AddEarning leaves it out of the
    // claim.
    return SaturatedSum(GoldOf(rewardCycle), std::max(Kept::PendingRewards()[ResourceType::Coin_Gold], 0));
}

// Later chapters have the last row.
static const OfflineRewardConfig* RewardRow() {
    const auto* table = ConfigManager::GetConfig<OfflineRewardConfigTable>();
    if (!table) return nullptr;
    // With ten rows, chapter 9 and all later ones read row 9.
    return table->FindRow(std::min(LevelProgressManager::Instance()->CurrentChapterIndex, table->GetRowCount() - 1));
}

static void AddEarning(Dictionary<ResourceType, int>& rewards, ResourceType kind, int amount) {
    if (amount > 0) CountUp(rewards[kind], amount);
}

// What one cycle brings beside its gold.
static void DrawGoods(Dictionary<ResourceType, int>& rewards) {
    const OfflineRewardConfig* row = RewardRow();
    // The amount is drawn between the first two numbers, so a row with fewer brings no goods.
    if (!row || row->NumberRange.size() < 2) return;
    // Each entry of the pool is a resource kind with its weight: of two entries weighing 1 and 3,
    // the second comes up three times in four.
    const auto* drawn = WeightedDraw(row->RewardPool, &std::pair<int, int>::second);
    if (!drawn) return;
    const int amount = Random::Between(row->NumberRange[0], row->NumberRange[1]);
    AddEarning(rewards, static_cast<ResourceType>(drawn->first), amount);
}

// Draws anew on each call, so a caller has to keep the result and use that same one for all it
// pays, stores or reports.
Dictionary<ResourceType, int> OfflineSystemManager::StatisticsReward(int rewardCycle) const {
    Dictionary<ResourceType, int> rewards;
    // Set before the pending rewards are added, as a later assignment would wipe out the banked
    // gold.
    rewards[ResourceType::Coin_Gold] = GoldOf(rewardCycle);
    for (int cycle = 0; cycle < rewardCycle; ++cycle) DrawGoods(rewards);
    for (const auto& [kind, amount] : Kept::PendingRewards()) AddEarning(rewards, kind, amount);
    return rewards;
}

static void Report(const std::string& event, std::initializer_list<std::pair<const char*, int>> values) {
    Node record{.kind = Node::Kind::Record};
    for (const auto& [name, value] : values) SetProperty(record, name, value);
    StudioHelper::LogEvent(event, record);
}

void OfflineSystemManager::SaveArrangement(float goldPerMinute) const {
    Kept::NoteNow();
    if (const int cycles = UnbankedCycles(); cycles > 0) {
        // Has to happen before the new rate is stored, because GoldOf reads the stored one. After
        // five cycles of which two are banked, three are drawn and the banked count becomes five.
        // StatisticsReward already includes the earlier bank, so its result replaces that. The
        // cycle under way isn't banked, and will be paid wholly at the new rate.
        Kept::SetPendingRewards(StatisticsReward(cycles));
        Kept::SetAlreadyGetRewardCycle(Kept::AlreadyGetRewardCycle() + cycles);
    }
    Kept::SetGoldPerMinute(goldPerMinute);
    // False for a run that goes on, so the start is reported once for each run.
    if (!Kept::UpdateOverOfflineTime()) return;
    const LevelProgressManager& place = *LevelProgressManager::Instance();
    Report("offlinereward_StartEvent", {{"ChapterIndex", place.CurrentChapterIndex},
                                        {"StageIndex", place.CurrentStageIndex},
                                        {"nbr_entering", Kept::GetEnteringTimes()}});
}

static void DealCards(int count, RewardDicts& rewards) {
    RarityChanceData chances = RarityChanceData::Parse(OfflineContent::Instance().CardChances);
    chances.totalAmount = count;
    // No more kinds than cards: a claim of three cards asks for three kinds at most, one of twenty
    // for five.
    const auto dealt = UnitDataManager::Instance()->GetUnlockedUnitsByRarity(chances, std::min(count, MostCardKinds));
    for (const UnitRewardData& cards : VNTExtension::GetShuffle(dealt))
        if (cards.amount > 0) AddToDict(rewards.unit, cards.unitData->ConfigId, cards.amount);
}

// When the player comes home, together with those of an earlier claim that still wait.
static void FlyInLobby(const RewardDicts& rewards) {
    std::vector<RewardInfo> flights = RewardTransferData::GetRewardInfos();
    for (const auto& [kind, amount] : rewards.normal)
        if (amount > 0) flights.push_back({static_cast<ResourceType>(kind), amount});
    // Replaces the waiting list, which is why the earlier flights were read first and the new ones
    // added to them.
    RewardTransferData::InItRewardInfos(std::move(flights));
}

std::optional<OfflineClaim> OfflineSystemManager::Claim() {
    if (!IsRunning() || GetOfflineTimeCount() <= 0) return {};
    // Covers all finished cycles of the run, the banked ones too: seven of 600 seconds give 4200.
    // A cycle that has only begun pays nothing and ends with the run.
    OfflineClaim claim{.seconds = static_cast<long long>(GetOfflineTimeCount()) * IdleConstants().StandbyTime};
    // Has to come before ResetData, which clears the start, the rate and the banked count that it
    // is worked out from.
    auto earned = StatisticsReward(UnbankedCycles());
    for (const auto& [kind, amount] : earned) {
        // This kind only stands for a number of cards, and is exchanged here for cards of actual
        // units.
        if (kind == ResourceType::Dummy_Card) DealCards(amount, claim.rewards);
        else claim.rewards.normal[static_cast<int>(kind)] = amount;
    }
    RewardManager::DistributeReward(claim.rewards, Transaction::PlacementType::offline_reward);
    FlyInLobby(claim.rewards);

    const LevelProgressManager& place = *LevelProgressManager::Instance();
    Report("offlinereward_FinishEvent", {{"cumulativeEaring", earned[ResourceType::Coin_Gold]},
                                         {"levelIndex", place.CurrentChapterIndex},
                                         {"StageIndex", place.CurrentStageIndex},
                                         {"AttemptCount", Kept::GetEnteringTimes()},
                                         {"nbr_entering", Kept::GetEnteringTimes()}});
    // ResetData leaves the bank alone, so without this line the next claim would pay it again.
    Kept::SetPendingRewards({});
    ResetData();
    return claim;
}

void OfflineSystemManager::ResetData() {
    // Otherwise the next run would begin with the seconds that developers added to this one.
    GMAddTimes = 0;
    Kept::NoteNow();
    Kept::SetOverOfflineTime(0);
    Kept::SetAlreadyGetRewardCycle(0);
    Kept::SetGoldPerMinute(0);
    Kept::UpdatePutUnitInfo({});
    Kept::UpdateCurrentGridIndex();
    Kept::SetCurrentEnteringTimes(0);
}

void OfflineSystemManager::ForgetPlayer() {
    Kept::SetPendingRewards({});
    Kept::ResetGuide();
    ResetData();
}
