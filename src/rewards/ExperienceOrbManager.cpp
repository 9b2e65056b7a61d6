#include "rewards/ExperienceOrbManager.h"
#include "base/Numbers.h"
#include "battle/campaign/LevelProgressManager.h"
#include "config/ConfigManager.h"
#include "config/tables/CampaignTables.h"
#include "config/tables/ChestTables.h"
#include "core/EventDispatcher.h"
#include "core/TimeFetcher.h"
#include "rewards/RewardEvents.h"
#include "rewards/RewardManager.h"
#include "roster/PlayerLevelManager.h"
#include "roster/UnitDataManager.h"
#include "save/documents/StatEvents.h"
#include "store/SaveStore.h"
#include "toolkit/Counters.h"
#include "toolkit/WeightedDraw.h"

constexpr const char *OrbPoolKey = "exp_orb_spawn_count", *OrbBoxesKey = "exp_orb_data";
constexpr const char* DayPattern = "yyyyMMdd";
constexpr int ChapterOfLateBoxes = 17;  // whose boxes stand in for chapters that have no row

void ExpOrbBoxData::Describe(Description& box) {
    box.Fields<&ExpOrbBoxData::Id, &ExpOrbBoxData::ExpOrbCount, &ExpOrbBoxData::Index, &ExpOrbBoxData::GetReward>();
}
void ExpOrbData::Describe(Description& boxes) { boxes.Fields<&ExpOrbData::Day, &ExpOrbData::ExpOrbBoxDataList>(); }

const ChapteBoxConfig* ExpOrbBoxData::Config() const { return ConfigManager::FindRow<ChapteBoxConfigTable>(Id); }
int ExpOrbBoxData::NeedCount() const { return Config() ? std::max(0, Config()->ExpCount - ExpOrbCount) : 0; }

bool ExperienceOrbManager::CheckExperienceOrbOpen() { return PlayerLevelManager::IsPlayerLevelOpen(); }

int ExperienceOrbManager::GetBoxLevelTimes() {
    const auto* constants = ConfigManager::GetConfig<ChapterBoxConst>();
    return constants ? constants->BoxLevelTimes : 0;
}

// The day's boxes

ExperienceOrbManager::ExperienceOrbManager() {
    EventDispatcher::Of<OnNewDayEvent>().Add<&ExperienceOrbManager::Init>(this);
}

void ExperienceOrbManager::Init() {
    _pool = std::max(0, SaveStore::Load<int>(OrbPoolKey));
    _data = SaveStore::Load<ExpOrbData>(OrbBoxesKey);
    for (int index = 0; ExpOrbBoxData & box : _data.ExpOrbBoxDataList) {
        box.Index = index++;
        box.ExpOrbCount = std::max(0, box.ExpOrbCount);
    }
    RefreshDailyChapterBoxesIfNeeded(false, false);
}

// The campaign goes on beyond the table's last chapter.
static const ChapterConfig* ChapterOfBoxes() {
    const auto* chapters = ConfigManager::GetConfig<ChapterConfigTable>();
    if (!chapters || chapters->Rows().empty()) return nullptr;
    if (const ChapterConfig* own = chapters->FindRow(LevelProgressManager::Instance()->CurrentChapterIndex)) return own;
    return chapters->Has(ChapterOfLateBoxes) ? chapters->FindRow(ChapterOfLateBoxes) : &chapters->Rows().back();
}

void ExperienceOrbManager::RefreshDailyChapterBoxesIfNeeded(bool force, bool resetPool) {
    const ChapterConfig* chapter = ChapterOfBoxes();
    if (!chapter || chapter->ChapterBoxList.empty()) return;
    Date day;
    Date::Parse(Text(_data.Day), DayPattern, day);
    if (!force && !TimeFetcher::IsNewDay(day) && _data.ExpOrbBoxDataList.size() == chapter->ChapterBoxList.size())
        return;

    _data = {};
    ParseNumber(TimeFetcher::UtcNow().Format(DayPattern), _data.Day);
    for (int index = 0; const int id : chapter->ChapterBoxList)
        _data.ExpOrbBoxDataList.push_back({.Id = id, .Index = index++});
    if (resetPool) SetPool(0);
    SaveBoxes();
    EventDispatcher::DispatchEvent(ExpOrbDailyRefreshEvent{});
}

int ExperienceOrbManager::SecondsToRefresh() {
    constexpr int GraceSeconds = 9;
    return ToInt(std::ceil(TimeFetcher::SecondsUntil(TimeFetcher::NextMidnight()))) + GraceSeconds;
}

const ExpOrbBoxData* ExperienceOrbManager::FindBox(int index) const {
    if (index < 0 || index >= std::ssize(_data.ExpOrbBoxDataList)) return nullptr;
    return &_data.ExpOrbBoxDataList[static_cast<size_t>(index)];
}

int ExperienceOrbManager::GetNeedCount() const {
    int need = 0;
    for (const ExpOrbBoxData& box : _data.ExpOrbBoxDataList) need += box.NeedCount();
    return need;
}

bool ExperienceOrbManager::HasAvailableExpOrbBox() const {
    return std::ranges::any_of(_data.ExpOrbBoxDataList,
                               [](const ExpOrbBoxData& box) { return !box.GetReward && box.Config(); });
}

bool ExperienceOrbManager::AreAllBoxesOpened() const {
    return !_data.ExpOrbBoxDataList.empty() && std::ranges::all_of(_data.ExpOrbBoxDataList, &ExpOrbBoxData::GetReward);
}

void ExperienceOrbManager::ForgetPlayer() {
    for (ExpOrbBoxData& box : _data.ExpOrbBoxDataList)
        if (!box.GetReward) box.ExpOrbCount = 0;
    SaveBoxes();
    SetPool(0);
}

void ExperienceOrbManager::SaveBoxes() const { SaveStore::Save(OrbBoxesKey, _data); }

// Orbs

void ExperienceOrbManager::SetPool(int orbs) {
    _pool = orbs;
    SaveStore::Save(OrbPoolKey, _pool);
}

// What home has poured since the run was closed doesn't come twice.
void ExperienceOrbManager::InitGameData(int earnedOrbs) { SetPool(std::min(_pool, earnedOrbs)); }

void ExperienceOrbManager::SpawnExperienceOrb(SceneObject& enemy, bool isLastWave) {
    if (!CheckExperienceOrbOpen() || !HasAvailableExpOrbBox()) return;
    const LevelConfig* level =
        LevelProgressManager::GetLevelConfigByLevelData(LevelProgressManager::Instance()->GetCurrentLevelData());
    if (!level) return;
    const int orbs = isLastWave ? level->FinalWaveExpOrb : level->EachWaveExpOrb;
    SetPool(SaturatedSum(_pool, orbs));
    EventDispatcher::DispatchEvent(ExpOrbSpawnEvent{orbs, enemy});
}

void ExperienceOrbManager::AddExp(int count) {
    SetPool(std::max(0, SaturatedSum(_pool, count)));
    EventDispatcher::DispatchEvent(ExpOrbExpAddEvent{});
}

void ExperienceOrbManager::AddExp(int box, int count) {
    const ExpOrbBoxData* filled = FindBox(box);
    if (!filled || !filled->CanBeFilled()) return;
    const int moved = std::min({count, _pool, filled->NeedCount()});
    if (moved <= 0) return;
    _data.ExpOrbBoxDataList[static_cast<size_t>(box)].ExpOrbCount += moved;
    SaveBoxes();
    SetPool(_pool - moved);
}

std::vector<ExperienceOrbManager::Pouring> ExperienceOrbManager::PlanPouring() const {
    std::vector<Pouring> plan;
    for (int left = _pool; const ExpOrbBoxData& box : _data.ExpOrbBoxDataList) {
        const int count = box.CanBeFilled() ? std::min(left, box.NeedCount()) : 0;
        if (count > 0) plan.push_back({box.Index, count});
        left -= count;
    }
    return plan;
}

std::vector<ExperienceOrbManager::Pouring> ExperienceOrbManager::Pour() {
    const std::vector<Pouring> plan = PlanPouring();
    for (const auto [box, count] : plan) AddExp(box, count);
    return plan;
}

// Opening

static int BaseRarityOf(const ChapteBoxConfig& config) { return std::max(1, config.Rarity); }

int ExperienceOrbManager::UpdateRarity(const ChapteBoxConfig& config) {
    const std::map<int, int> weights(config.RarityWeight.begin(), config.RarityWeight.end());
    const auto* drawn = WeightedDraw(weights, &std::pair<const int, int>::second);
    return drawn ? drawn->first : BaseRarityOf(config);
}

RewardDicts ExperienceOrbManager::GetRewardDicts(const ChapteBoxConfig& config, int rarity) {
    if (rarity < 1 || rarity > std::ssize(config.RewardList)) {
        Log::Error("the chapter box ", config.Id, " has no rewards for the rarity ", rarity);
        return {};
    }
    const int rowId = config.RewardList[static_cast<size_t>(rarity - 1)];
    const ChapterBoxRewardConfig* row = ConfigManager::GetConfig<ChapterBoxRewardConfigTable>()->GetRowData(rowId);
    if (!row) return {};

    const auto cards = UnitDataManager::Instance()->GetUnitCards(row->BaseCardList, row->ChanceCards);
    RewardDicts rewards = RewardManager::GetRewardDicts(row->RewardList);
    for (const auto& [unit, amount] : cards) AddToDict(rewards.unit, unit, amount);
    return rewards;
}

std::optional<ExperienceOrbManager::Opening> ExperienceOrbManager::OpenBox(int box) {
    if (!FindBox(box) || !FindBox(box)->CanClaimReward()) return {};
    const ChapteBoxConfig& config = *FindBox(box)->Config();
    Opening opening{BaseRarityOf(config), UpdateRarity(config)};
    if (opening.lastRarity < opening.baseRarity)
        Log::Error("_lastRarity ", opening.lastRarity, " < _baseRarity ", opening.baseRarity);
    opening.rewards = GetRewardDicts(config, opening.lastRarity);

    _data.ExpOrbBoxDataList[static_cast<size_t>(box)].GetReward = true;
    RewardManager::DistributeReward(opening.rewards, Transaction::PlacementType::chapter_box);
    SaveBoxes();  // reaches the disk together with its rewards
    EventDispatcher::DispatchEvent(ExpOrbBoxOpenEvent{});
    return opening;
}
