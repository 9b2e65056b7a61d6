#include "battle/run/RunPayout.h"
#include "base/Numbers.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/WaveManager.h"
#include "config/ConfigManager.h"
#include "config/MasterConfig.h"
#include "config/level/LevelData.h"
#include "config/tables/CampaignTables.h"
#include "rewards/ExperienceOrbManager.h"
#include "rewards/GameUnitRewadManager.h"
#include "rewards/ResourceManager.h"
#include "rewards/RewardTransferData.h"
#include "roster/ArtifactManager.h"
#include "roster/UnitDataManager.h"
#include "save/backend/NakamaManager.h"
#include "toolkit/VNTExtension.h"
#include "units/data/UnitData.h"

using Transaction::PlacementType;
constexpr int CardKinds = 5;  // of units, at most

void RunPayout::Describe(Description& payout) {
    payout.Fields<&RunPayout::_rarityChanceData>();
    payout.startOrder = -1;  // hears of the end before the screen that shows its work
}

static int Share(int amount, float share) { return ToInt(std::ceil(static_cast<float>(amount) * share)); }

void RunPayout::OnStart() { GameManager::OnGameEndEvent.Add<&RunPayout::OnGameEnd>(this); }

void RunPayout::OnGameEnd(bool isWin) {
    if (!ExperienceOrbManager::CheckExperienceOrbOpen()) {
        CollectRewards(isWin);
        unitRewardCardDataList = GetUnitCardRewardList();
        GiveReward(1, PlacementType::game_end_reward);
    }
    if (isWin) ConvertLeftoverCoins();
    Settle();
}

// A lost run pays by the waves that were completed, but something of each.
static int ScaledAmount(int amount, float share) {
    return ToInt(std::ceil(share * static_cast<float>(amount - 1) + 1));
}

void RunPayout::CollectRewards(bool isWin) {
    const WaveManager& waves = *WaveManager::Instance();
    const int completed = isWin ? waves.TotalWaveCount() : waves.CurrentWaveIndex;
    _currentRewardInfoList.clear();
    if (completed < 1 || GameManager::Instance()->IsUserQutting) return;
    const float share = std::min(static_cast<float>(completed) / static_cast<float>(waves.TotalWaveCount()), 1.f);
    for (const RewardInfo& reward :
         waves.currentLevelLevelData->ValueOf(&LevelConfig::RewardList, &LevelData::WinRewardList)) {
        const bool isForWinners = reward.IsOnlyWinReward || (reward.ResourceType == ResourceType::Gem_Purple &&
                                                             !MasterConfig::Instance().GiveGemOnFail);
        if (isWin || !isForWinners)
            _currentRewardInfoList.push_back({reward.ResourceType, ScaledAmount(reward.Amount, share)});
    }
}

std::vector<UnitRewardData> RunPayout::GetUnitCardRewardList() const {
    const auto cards = std::ranges::find(_currentRewardInfoList, ResourceType::Dummy_Card, &RewardInfo::ResourceType);
    if (cards == _currentRewardInfoList.end()) return {};
    RarityChanceData pool = _rarityChanceData;
    pool.totalAmount = cards->Amount;
    auto drawn = ConfigManager::GetConfig<CommonConst>()->NewChestLogin
                     ? GameUnitRewadManager::GetRewardData(cards->Amount, CardKinds)
                     : UnitDataManager::Instance()->GetUnlockedUnitsByRarity(pool, CardKinds);
    std::erase_if(drawn, [](const UnitRewardData& share) { return share.amount <= 0; });
    VNTExtension::Shuffle(drawn);
    return drawn;
}

void RunPayout::GiveReward(float percentage, PlacementType placement) const {
    for (const RewardInfo& reward : _currentRewardInfoList)
        ResourceManager::AddResource(reward.ResourceType, Share(reward.Amount, percentage), placement);
    for (const auto& [unit, amount] : unitRewardCardDataList)
        UnitDataManager::Instance()->AddUnitCard(*unit, Share(amount, percentage));
}

void RunPayout::ConvertLeftoverCoins() {
    const float coins = std::min(CoinManager::Instance()->CurrentCoinAmount(),
                                 static_cast<float>(ConfigManager::GetConfig<CommonConst>()->GoldConversionLimit));
    if (coins <= 0) return;
    const auto percent = static_cast<float>(ArtifactManager::Instance().GetArtifactValue(Artifacts::LeftoverGold));
    const int gold = ExperienceOrbManager::CheckExperienceOrbOpen() ? 0 : ToInt(std::ceil(coins));
    const int bonus = ToInt(std::ceil(coins * percent / 100));
    if (gold + bonus <= 0) return;
    if (gold > 0) ResourceManager::AddResource(ResourceType::Coin_Gold, gold, PlacementType::game_end_reward);
    if (bonus > 0)
        ResourceManager::AddResource(ResourceType::Coin_Gold, bonus, PlacementType::artifact_game_end_reward);

    _leftoverGold = gold + bonus;
    const auto paid = std::ranges::find(_currentRewardInfoList, ResourceType::Coin_Gold, &RewardInfo::ResourceType);
    if (paid == _currentRewardInfoList.end())
        _currentRewardInfoList.push_back({ResourceType::Coin_Gold, _leftoverGold});
    else paid->Amount += _leftoverGold;
}

void RunPayout::Settle() const {
    NakamaManager::Instance()->SavePendingData();
    RewardTransferData::InItRewardInfos(_currentRewardInfoList);
}

bool RunPayout::CanMultiply() const {
    const MasterConfig& config = MasterConfig::Instance();
    return !ExperienceOrbManager::CheckExperienceOrbOpen() && !_isMultiplied && !_currentRewardInfoList.empty() &&
           MasterConfig::IsChapterAndStageConditionMet(config.RewardMultiplierStartChapterIndex,
                                                       config.RewardMultiplierStartStageIndex + 1);
}

// What was granted already is part of the multiplied amount.
void RunPayout::Multiply() {
    if (std::exchange(_isMultiplied, true)) return;
    const float extra = std::abs(1 - MasterConfig::Instance().RewardMultiplier);
    GiveReward(extra, PlacementType::game_end_reward_rv);
    for (RewardInfo& reward : _currentRewardInfoList) reward.Amount += Share(reward.Amount, extra);
    for (UnitRewardData& cards : unitRewardCardDataList) cards.amount += Share(cards.amount, extra);
    Settle();
}
