#include "battle/run/UIGameEnd.h"
#include "animation/Animator.h"
#include "base/Numbers.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/TimeManager.h"
#include "battle/WaveManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "battle/run/TotalDamageCalculator.h"
#include "battle/run/UITowerDamageCard.h"
#include "battle/shop/GameplayTutorialManager.h"
#include "config/ConfigManager.h"
#include "config/MasterConfig.h"
#include "config/RarityData.h"
#include "config/level/LevelData.h"
#include "config/tables/CampaignTables.h"
#include "core/SceneLoader.h"
#include "core/TimeFetcher.h"
#include "rewards/ExperienceOrbManager.h"
#include "rewards/GameUnitRewadManager.h"
#include "rewards/ResourceManager.h"
#include "rewards/RewardTransferData.h"
#include "roster/ArtifactManager.h"
#include "roster/UnitDataManager.h"
#include "services/AdsSelfManager.h"
#include "services/NoAdGiftBox.h"
#include "toolkit/Texts.h"
#include "toolkit/VNTExtension.h"
#include "ui/Widgets.h"
#include "units/data/UnitData.h"

using Transaction::PlacementType;
constexpr int CardKinds = 5;  // of units, at most

void UIGameEnd::Describe(Description& screen) {
    screen
        .Fields<&UIGameEnd::_animator, &UIGameEnd::_canvasGroup, &UIGameEnd::_chapterStageText,
                &UIGameEnd::_totalDamageText, &UIGameEnd::_progressText, &UIGameEnd::_collectRVText,
                &UIGameEnd::_winHolder, &UIGameEnd::_failHolder, &UIGameEnd::_failLineRoot, &UIGameEnd::_progressFill,
                &UIGameEnd::_damageHolderRect, &UIGameEnd::_uiTowerDamageCardPrefab, &UIGameEnd::_rewardHolderRect,
                &UIGameEnd::_rewardItemHolder, &UIGameEnd::_unitRewardItemHolder, &UIGameEnd::_uiRewardPrefab,
                &UIGameEnd::_collectButton, &UIGameEnd::_collectRVButton, &UIGameEnd::tapToContinueBtn,
                &UIGameEnd::_gameCurrencyHolder, &UIGameEnd::_gameCurrencyAmountTxt, &UIGameEnd::expBorHolder,
                &UIGameEnd::normalRoot, &UIGameEnd::noRewardRoot, &UIGameEnd::expBorImage, &UIGameEnd::expBorCountText,
                &UIGameEnd::refreshTimeText, &UIGameEnd::_rewardSFX, &UIGameEnd::_collectButtonSFX>();
    screen.Operations<&UIGameEnd::ShowWaveProgress, &UIGameEnd::ShowTotalDamage, &UIGameEnd::ShowRewards,
                      &UIGameEnd::ShowReturnButton>();
}

static bool PaysOrbs() { return ExperienceOrbManager::Instance().CheckExperienceOrbOpen(); }
static int Share(int amount, float share) { return static_cast<int>(std::ceil(static_cast<float>(amount) * share)); }

void UIGameEnd::OnStart() {
    const LevelProgressManager& progress = *LevelProgressManager::Instance();
    _playedChapter = progress.CurrentChapterIndex;
    _playedStage = progress.CurrentStageIndex;
    _isFirstStage = progress.IncrementalStageIndex == 0;
    _collectButton->OnClickEvent.Add<&UIGameEnd::OnClickCollect>(this);
    _collectRVButton->OnClickEvent.Add<&UIGameEnd::OnClickCollectRV>(this);
    tapToContinueBtn->OnClickEvent.Add<&UIGameEnd::ReturnToLobby>(this);
    GameManager::OnGameEndEvent.Add<&UIGameEnd::OnGameEnd>(this);
    _animator->Object().SetActive(false);
}

void UIGameEnd::OnGameEnd(bool isWin) {
    const bool paysOrbs = PaysOrbs();
    _isWin = isWin;
    _watchAd = false;
    totalWave = WaveManager::Instance()->TotalWaveCount();
    currentWave = isWin ? totalWave : WaveManager::Instance()->CurrentWaveIndex;
    ShowOutcome(isWin);
    expBorHolder->SetActive(paysOrbs);
    _rewardHolderRect->SetActive(!paysOrbs);
    _collectButton->Object().SetActive(!paysOrbs);
    _collectRVButton->Object().SetActive(!paysOrbs);
    if (paysOrbs) ShowOrbs(isWin);
    else CollectRewards(isWin);

    TimeManager::Instance()->SetGamePauseState(false);
    TimeManager::Instance()->SetDoubleSpeedState(false);
    _animator->Object().SetActive(true);
    _animator->Play("show");
    _failLineRoot->SetActive(false);
    if (paysOrbs) return;
    if (!isWin && _currentRewardInfoList.empty()) AfterReal(1.5f, [this] { _failLineRoot->SetActive(true); });
    GiveReward(1, PlacementType::game_end_reward);
}

void UIGameEnd::ShowOutcome(bool isWin) {
    const bool isLearned = _isFirstStage && isWin;
    _chapterStageText->text = Translated(isLearned ? "GameEnd.Tutorial.Complete" : "GameEnd.Chapter.Stage",
                                         {_playedChapter, _playedStage + 1});
    _winHolder->SetActive(isWin);
    _failHolder->SetActive(!isWin);
    _gameCurrencyHolder->SetActive(isWin);
    _gameCurrencyAmountTxt->text =
        VNTExtension::ToStringShort(static_cast<int>(CoinManager::Instance()->CurrentCoinAmount()));
    _progressText->text = Text(Translated("l.wave"), " ", currentWave, " /", totalWave);
    _progressFill->Set(0);
    _collectRVText->text = Text(Translated("GameEnd.Collect"), " ", MasterConfig::Instance().RewardMultiplier, "x");
    _totalDamageText->text = Formatted(
        "{0} : {1:N0}", {Translated("GameEnd.Total.Damage"), TotalDamageCalculator::Instance()->TotalDamageDealt()});
    HideButtons();
}

// Rewards

// A lost run pays by the waves that were completed, but something of each.
static int ScaledAmount(int amount, float share) {
    return static_cast<int>(std::ceil(share * static_cast<float>(amount - 1) + 1));
}

void UIGameEnd::CollectRewards(bool isWin) {
    _currentRewardInfoList.clear();
    if (currentWave >= 1 && !GameManager::Instance()->IsUserQutting) {
        const float share = std::min(static_cast<float>(currentWave) / static_cast<float>(totalWave), 1.f);
        for (const RewardInfo& reward : WaveManager::Instance()->currentLevelLevelData->ValueOf(
                 &LevelConfig::RewardList, &LevelData::WinRewardList)) {
            const bool isForWinners = reward.IsOnlyWinReward || (reward.ResourceType == ResourceType::Gem_Purple &&
                                                                 !MasterConfig::Instance().GiveGemOnFail);
            if (isWin || !isForWinners)
                _currentRewardInfoList.push_back({reward.ResourceType, ScaledAmount(reward.Amount, share)});
        }
    }
    unitRewardCardDataList = GetUnitCardRewardList();
}

std::vector<UnitRewardData> UIGameEnd::GetUnitCardRewardList() const {
    const auto cards = std::ranges::find(_currentRewardInfoList, ResourceType::Dummy_Card, &RewardInfo::ResourceType);
    if (cards == _currentRewardInfoList.end()) return {};
    auto drawn = ConfigManager::GetConfig<CommonConst>()->NewChestLogin
                     ? GameUnitRewadManager::GetRewardData(cards->Amount, CardKinds).picked
                     : UnitDataManager::Instance()->GetUnlockedUnitsByRarity(cards->Amount, CardKinds);
    VNTExtension::Shuffle(drawn);
    return drawn;
}

void UIGameEnd::GiveReward(float percentage, PlacementType placement) {
    for (const RewardInfo& reward : _currentRewardInfoList)
        ResourceManager::Instance()->AddResource(reward.ResourceType, Share(reward.Amount, percentage), placement);
    for (const auto& [unit, amount] : unitRewardCardDataList)
        UnitDataManager::Instance()->AddUnitCard(*unit.Get(), Share(amount, percentage));
    RewardTransferData::InItRewardInfos(_currentRewardInfoList);
}

// Stages

void UIGameEnd::ShowWaveProgress() {
    _progressFill->Set(std::max(0.01f, static_cast<float>(currentWave) / static_cast<float>(totalWave)), 1);
}

static void PopUp(UiResourceInfo& card, float delay, const Signal* sound) {
    card.Holder->scale = {};
    Tween::Scale(*card.Holder, 1, 0.3f).Along(OutBack.By(2)).After(delay).InRealTime().OnStart(&card, [sound] {
        Emit(sound);
    });
}

void UIGameEnd::ShowTotalDamage() {
    TotalDamageCalculator& record = *TotalDamageCalculator::Instance();
    record.CalculateDamageProportions();
    float delay = 0;
    for (const Ref<UnitData>& unit : UnitDataManager::Instance()->GetEquipedUnitDataList()) {
        const TowerDamageData* tower = record.GetTowerDamageData(unit->ConfigId);
        const float share = tower ? tower->DamageProportion : 0;
        UITowerDamageCard& card = _uiTowerDamageCardPrefab.Make(*_damageHolderRect);
        card.SetIcon(unit->Icon);
        card.SetBackgroundImage(RarityData::GetSprite(unit->rarityType, true));
        card.SetName(Formatted("{0:N0}%", {share * 100}));
        card.SetFill(share);
        card.SetLevel(UnitDataManager::Instance()->GetUnitLevelNo(*unit.Get()));
        PopUp(card, delay, _rewardSFX);
        delay += 0.1f;
    }
}

void UIGameEnd::ShowRewards() {
    if (!PaysOrbs()) SpawnReward();
}

Routine UIGameEnd::SpawnReward() {
    for (size_t i = 0; i < _currentRewardInfoList.size(); ++i) {
        const RewardInfo reward = _currentRewardInfoList[i];
        if (reward.ResourceType == ResourceType::Dummy_Card) continue;
        SetupRewardCard(*_rewardItemHolder, ResourceManager::GetItemIcon(reward.ResourceType),
                        RarityData::GetSprite(RarityType::Legendary, false), reward.Amount);
        if (reward.ResourceType == ResourceType::Coin_Gold) GoldCoinInfoRef = _shownRewards.back().card;
        co_await GameSeconds(0.1f);
    }
    if (_isWin) ConvertLeftoverCoins();
    for (size_t i = 0; i < unitRewardCardDataList.size(); ++i) {
        const auto& [unit, amount] = unitRewardCardDataList[i];
        SetupRewardCard(*_unitRewardItemHolder, unit->Icon, RarityData::GetSprite(unit->rarityType, false), amount);
        co_await GameSeconds(0.1f);
    }
}

void UIGameEnd::SetupRewardCard(SceneObject& holder, Sprite* icon, Sprite* background, int amount) {
    UiResourceInfo& card = _uiRewardPrefab.Make(holder);
    card.SetIcon(icon);
    card.SetBackgroundImage(background);
    card.SetName(Text("x", amount));
    PopUp(card, 0, _rewardSFX);
    _shownRewards.push_back({card, amount});
}

// Coins that a won run has left become gold, up to a limit. The gold is there at once; the flight only shows it.
void UIGameEnd::ConvertLeftoverCoins() {
    const float coins = std::min(CoinManager::Instance()->CurrentCoinAmount(),
                                 static_cast<float>(ConfigManager::GetConfig<CommonConst>()->GoldConversionLimit));
    _gameCurrencyHolder->SetActive(false);
    if (coins <= 0) return;
    const float bonus =
        coins * static_cast<float>(ArtifactManager::Instance().GetArtifactValue(Artifacts::LeftoverGold)) / 100;
    ResourceManager::Instance()->AddResource(ResourceType::Coin_Gold, Share(1, coins), PlacementType::game_end_reward);
    if (bonus > 0)
        ResourceManager::Instance()->AddResource(ResourceType::Coin_Gold, Share(1, bonus),
                                                 PlacementType::artifact_game_end_reward);

    const auto gold = std::ranges::find(_currentRewardInfoList, ResourceType::Coin_Gold, &RewardInfo::ResourceType);
    if (gold == _currentRewardInfoList.end()) return;
    gold->Amount += static_cast<int>(coins) + static_cast<int>(bonus);
    std::ranges::find(_shownRewards, GoldCoinInfoRef.Get(), [](const ShownReward& shown) {
        return shown.card.Get();
    })->amount = gold->Amount;
    CoinManager::Instance()->FlyGoldCoin(
        _gameCurrencyHolder, &GoldCoinInfoRef->icon->Object(), 10, 80, 0.5f,
        {GoldCoinInfoRef.Get(), [card = GoldCoinInfoRef, amount = gold->Amount] { card->SetName(Text("x", amount)); }});
}

// Buttons

bool UIGameEnd::ShouldShowRVButton() const {
    const MasterConfig& config = MasterConfig::Instance();
    const int firstChapter = config.RewardMultiplierStartChapterIndex,
              firstStage = config.RewardMultiplierStartStageIndex + 1;
    return !_currentRewardInfoList.empty() && MasterConfig::IsChapterAndStageConditionMet(firstChapter, firstStage);
}

void UIGameEnd::HideButtons() {
    for (Button* button : {_collectButton.Get(), _collectRVButton.Get()}) {
        Tweens::KillAll(button->Object());
        button->Object().scale = {};
    }
}

static void GrowIn(Button& button, float delay) {
    Tween::Scale(button.Object(), 1, 0.2f).Along(OutBack).After(delay).InRealTime();
}

void UIGameEnd::ShowReturnButton() {
    const bool isMultiplied = ShouldShowRVButton();
    _collectButton->label->text = Translated(_currentRewardInfoList.empty() ? "GameEnd.Return"
                                             : isMultiplied                 ? "l.nothanks"
                                                                            : "GameEnd.Collect");
    GrowIn(*_collectButton, isMultiplied ? 1 : 0.5f);
    _collectRVButton->Object().SetActive(isMultiplied);
    if (!isMultiplied) return;
    GrowIn(*_collectRVButton, 0.5f);
    StudioHelper::OnRewardedVideoButtonShownEvent(GameEventManager::_win_reward_multiply);
}

void UIGameEnd::OnClickCollect() {
    HideButtons();
    Emit(_collectButtonSFX);
    ReturnToLobby();
}

void UIGameEnd::OnClickCollectRV() {
    HideButtons();
    Emit(_collectButtonSFX);
    AdsSelfManager::Instance().ShowAds(AdType::REWARDED,
                                       {this, [this](bool isSuccess) { isSuccess ? Multiply() : ReturnToLobby(); }},
                                       GameEventManager::_win_reward_multiply);
}

// What was granted already is part of the multiplied amount.
void UIGameEnd::Multiply() {
    const float multiplier = MasterConfig::Instance().RewardMultiplier;
    _watchAd = true;
    GiveReward(std::abs(1 - multiplier), PlacementType::game_end_reward_rv);
    float delay = 0;
    for (const auto& [card, amount] : _shownRewards) {
        Tween::PunchScale(*card->Holder, {0.2f, 0.2f}, 0.2f).After(delay).InRealTime();
        Tween::Count(*card.Get(), amount, Share(amount, multiplier), 0.7f,
                     [card](int count) { card->SetName(Text("x", count)); })
            .After(delay)
            .InRealTime();
        delay += 0.1f;
    }
    AfterReal(static_cast<float>(_currentRewardInfoList.size()) * 0.3f + 1, [this] { ReturnToLobby(); });
}

void UIGameEnd::ReturnToLobby() {
    if (_watchAd || !AdInterstitialConfig::CanShowAdInterstitial(AdInterstitialPlacement::LevelEndClose)) Leave();
    else NoAdGiftBox::Show(AdInterstitialPlacement::LevelEndClose, {this, [this] { Leave(); }});
}

void UIGameEnd::Leave() {
    SceneLoader* loader = SceneLoader::Instance();
    if (!loader) return;
    loader->LoadScene(GameplayTutorialManager::IsTutorialLevel() ? loader->GameplayKey() : loader->LobbyKey());
    _canvasGroup->isInteractable = false;
}

// Experience orbs

void UIGameEnd::ShowOrbs(bool isWin) {
    const LevelData* level = isWin ? WaveManager::Instance()->currentLevelLevelData.Get()
                                   : LevelProgressManager::Instance()->GetCurrentLevelData();
    const LevelConfig* config = LevelProgressManager::GetLevelConfigByLevelData(level);
    const int expected = config ? config->FinalWaveExpOrb + config->EachWaveExpOrb * (totalWave - 1) : 0;
    const int collected = ExperienceOrbManager::Instance().GetExperienceOrbCount();
    expBorImage->Set(isWin ? 1 : expected < 1 ? 0 : static_cast<float>(collected) / static_cast<float>(expected));
    expBorCountText->text = Text("+", collected);
    const bool isAllClaimed = AreAllExpOrbBoxesClaimed();
    normalRoot->SetActive(!isAllClaimed);
    noRewardRoot->SetActive(isAllClaimed);
    if (isAllClaimed) StartRefreshTimeCountdown();
}

bool UIGameEnd::AreAllExpOrbBoxesClaimed() const {
    const auto& boxes = ExperienceOrbManager::Instance().GetExpOrbData().ExpOrbBoxDataList;
    return !boxes.empty() && std::ranges::all_of(boxes, &ExpOrbBoxData::GetReward);
}

void UIGameEnd::StartRefreshTimeCountdown() {
    constexpr long long DaySeconds = 24 * 60 * 60;
    const auto secondsLeft = static_cast<int>(DaySeconds - 1 - TimeFetcher::UnixTimeSeconds() % DaySeconds) + 10;
    Tween::Count(*refreshTimeText, secondsLeft, 0, static_cast<float>(secondsLeft),
                 [text = refreshTimeText](int seconds) {
                     text->text =
                         Formatted("{0:D2}:{1:D2}:{2:D2}", {seconds / 3600, seconds % 3600 / 60, seconds % 60});
                 })
        .Along(Linear)
        .InRealTime();
}
