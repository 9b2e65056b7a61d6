#include "battle/run/UIGameEnd.h"
#include "animation/Animator.h"
#include "base/Numbers.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/WaveManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "battle/run/RunPayout.h"
#include "battle/run/TotalDamageCalculator.h"
#include "battle/run/UITowerDamageCard.h"
#include "battle/shop/GameplayTutorialManager.h"
#include "config/MasterConfig.h"
#include "config/RarityData.h"
#include "config/tables/CampaignTables.h"
#include "core/SceneLoader.h"
#include "core/ui/UIEffects.h"
#include "rewards/ExperienceOrbManager.h"
#include "rewards/ui/ChapterBoxPreview.h"
#include "rewards/ui/RewardCard.h"
#include "roster/UnitDataManager.h"
#include "services/AdsSelfManager.h"
#include "services/NoAdGiftBox.h"
#include "toolkit/Texts.h"
#include "toolkit/VNTExtension.h"
#include "toolkit/screen/Countdown.h"
#include "toolkit/screen/Rows.h"
#include "ui/Widgets.h"
#include "units/data/UnitData.h"

void UIGameEnd::Describe(Description& screen) {
    screen.Fields<&UIGameEnd::_animator, &UIGameEnd::_canvasGroup, &UIGameEnd::_chapterStageText,
                  &UIGameEnd::_totalDamageText, &UIGameEnd::_progressText, &UIGameEnd::_collectRVText,
                  &UIGameEnd::_winHolder, &UIGameEnd::_failHolder, &UIGameEnd::_failLineRoot, &UIGameEnd::_progressFill,
                  &UIGameEnd::_damageHolderRect, &UIGameEnd::_uiTowerDamageCardPrefab, &UIGameEnd::_rewardHolderRect,
                  &UIGameEnd::_rewardItemHolder, &UIGameEnd::_unitRewardItemHolder, &UIGameEnd::_collectButton,
                  &UIGameEnd::_collectRVButton, &UIGameEnd::tapToContinueBtn, &UIGameEnd::_gameCurrencyHolder,
                  &UIGameEnd::_gameCurrencyAmountTxt, &UIGameEnd::expBorHolder, &UIGameEnd::expBorImage,
                  &UIGameEnd::normalRoot, &UIGameEnd::noRewardRoot, &UIGameEnd::_boxes, &UIGameEnd::expBorCountText,
                  &UIGameEnd::refreshTimeText, &UIGameEnd::_rewardSFX, &UIGameEnd::_collectButtonSFX>();
    screen.Required<&UIGameEnd::_payout>();
    screen.Operations<&UIGameEnd::ShowWaveProgress, &UIGameEnd::ShowTotalDamage, &UIGameEnd::ShowRewards,
                      &UIGameEnd::ShowReturnButton>();
}

static bool PaysOrbs() { return ExperienceOrbManager::CheckExperienceOrbOpen(); }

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
    _watchAd = false;
    totalWave = WaveManager::Instance()->TotalWaveCount();
    currentWave = isWin ? totalWave : WaveManager::Instance()->CurrentWaveIndex;
    ShowOutcome(isWin);
    expBorHolder->SetActive(paysOrbs);
    _rewardHolderRect->SetActive(!paysOrbs);
    _collectButton->Object().SetActive(!paysOrbs);
    _collectRVButton->Object().SetActive(!paysOrbs);
    if (paysOrbs) ShowOrbs();

    _animator->Object().SetActive(true);
    _animator->Play("show");
    tapToContinueBtn->Rest();  // a moment ago the commander stood there
    _failLineRoot->SetActive(false);
    if (!paysOrbs && !isWin && _payout->Rewards().empty()) AfterReal(1.5f, [this] { _failLineRoot->SetActive(true); });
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
    _totalDamageText->text = Text(Translated("GameEnd.Total.Damage"), " : ",
                                  FormatNumber(TotalDamageCalculator::Instance()->TotalDamageDealt(), "N0"));
    HideButtons();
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
        card.SetName(FormatNumber(share * 100, "N0") + "%");
        card.SetFill(share);
        card.SetDamage(unit->DisplayName(), tower ? tower->Damage : 0);
        card.SetLevel(UnitDataManager::Instance()->GetUnitLevelNo(*unit.Get()));
        PopUp(card, delay, _rewardSFX);
        delay += 0.1f;
    }
}

void UIGameEnd::ShowRewards() {
    if (PaysOrbs()) FillBoxes();
    else SpawnReward();
}

// What gets a card: the stage's rewards but for the number of unit cards, then those cards.
static std::vector<RewardItemBase> ShownOf(const RunPayout& payout) {
    std::vector<RewardItemBase> shown;
    for (const RewardInfo& reward : payout.Rewards())
        if (reward.ResourceType != ResourceType::Dummy_Card) shown.push_back({reward.ResourceType, -1, reward.Amount});
    for (const auto& [unit, amount] : payout.Cards())
        shown.push_back({ResourceType::Unit_Card, unit->ConfigId, amount});
    return shown;
}

Routine UIGameEnd::SpawnReward() {
    const std::vector<RewardItemBase> rewards = ShownOf(*_payout);
    for (const RewardItemBase& reward : rewards) {
        const bool isOfUnit = reward.ResourceType == ResourceType::Unit_Card;
        RewardCard& card = RewardCard::Make(isOfUnit ? *_unitRewardItemHolder : *_rewardItemHolder, reward);
        card.SetAmount(reward.Amount);
        card.Show(0, true);
        _shownRewards.emplace_back(card);
        if (reward.ResourceType == ResourceType::Coin_Gold && _gameCurrencyHolder->IsActive())
            ShowLeftoverCoins(card, reward.Amount);
        co_await GameSeconds(0.1f);
    }
}

// The gold's card begins without what the coins have become, and gets that as they fly in.
void UIGameEnd::ShowLeftoverCoins(RewardCard& goldCard, int gold) {
    _gameCurrencyHolder->SetActive(false);
    if (_payout->LeftoverGold() <= 0) return;
    goldCard.SetAmount(gold - _payout->LeftoverGold());
    RebuildLayout(*_rewardHolderRect);
    const auto showAll = [&goldCard] { goldCard.SetAmount(goldCard.rewardInfo.amount); };
    CoinManager::Instance()->FlyGoldCoin(_gameCurrencyHolder, &goldCard.Object(), 10, 80, 0.5f, {&goldCard, showAll});
}

// Buttons

void UIGameEnd::HideButtons() {
    for (Button* button : {_collectButton.Get(), _collectRVButton.Get()}) {
        Tweens::KillAll(button->Object());
        button->Object().scale = {};
    }
}

static Tween GrowIn(Button& button, float delay) {
    return Tween::Scale(button.Object(), 1, 0.2f).Along(OutBack).After(delay).InRealTime();
}

void UIGameEnd::ShowReturnButton() {
    const bool isMultiplied = _payout->CanMultiply();
    _collectButton->label->text = Translated(_payout->Rewards().empty() ? "GameEnd.Return"
                                             : isMultiplied             ? "l.nothanks"
                                                                        : "GameEnd.Collect");
    GrowIn(*_collectButton, isMultiplied ? 1 : 0.5f).Then(this, [this] { UIEffectRefresher::RefreshAllIn(Object()); });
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

void UIGameEnd::Multiply() {
    _watchAd = true;
    _payout->Multiply();
    const std::vector<RewardItemBase> rewards = ShownOf(*_payout);
    for (size_t i = 0; i < _shownRewards.size(); ++i) {
        RewardCard& card = *_shownRewards[i];
        const float delay = static_cast<float>(i) * 0.1f;
        const int before = std::exchange(card.rewardInfo.amount, rewards[i].Amount);
        Tween::PunchScale(card.Object(), {0.2f, 0.2f}, 0.2f).After(delay).InRealTime();
        Tween::Count(card, before, rewards[i].Amount, 0.7f, [&card](int count) { card.SetAmount(count); })
            .After(delay)
            .InRealTime();
    }
    AfterReal(static_cast<float>(_payout->Rewards().size()) * 0.3f + 1, [this] { ReturnToLobby(); });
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

void UIGameEnd::ShowOrbs() {
    const int collected = ExperienceOrbManager::Instance().GetExperienceOrbCount();
    const LevelConfig* stage =
        LevelProgressManager::GetLevelConfigByLevelData(WaveManager::Instance()->currentLevelLevelData);
    const int expected = stage ? stage->FinalWaveExpOrb + stage->EachWaveExpOrb * (totalWave - 1) : 0;
    const float share = expected < 1 ? 0 : static_cast<float>(collected) / static_cast<float>(expected);
    expBorImage->Set(GameManager::Instance()->IsWin ? 1 : std::min(share, 1.f));
    expBorCountText->text = Text("+", collected);
    _boxes->Show<ChapterBoxPreview>(ExperienceOrbManager::Instance().GetExpOrbData().ExpOrbBoxDataList,
                                    [](ChapterBoxPreview& shown, const ExpOrbBoxData& box) { shown.Show(box); });
    const bool isAllClaimed = ExperienceOrbManager::Instance().AreAllBoxesOpened();
    normalRoot->SetActive(!isAllClaimed);
    noRewardRoot->SetActive(isAllClaimed);
    if (isAllClaimed) refreshTimeText->RunFor(ExperienceOrbManager::SecondsToRefresh());
}

// One after another, as the lobby will.
void UIGameEnd::FillBoxes() {
    constexpr float SecondsPerBox = 0.4f;
    for (float delay = 0; const auto [box, count] : ExperienceOrbManager::Instance().PlanPouring()) {
        _boxes->At<ChapterBoxPreview>(static_cast<size_t>(box)).Fill(count, delay);
        delay += SecondsPerBox;
    }
}
