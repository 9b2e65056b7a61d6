#include "battle/shop/GameplayTutorialManager.h"
#include "battle/CoinManager.h"
#include "battle/DragGuide.h"
#include "battle/GameManager.h"
#include "battle/PlacementSystem.h"
#include "battle/WallManager.h"
#include "battle/board/Cell.h"
#include "battle/board/GridManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "battle/shop/UIOptionItem.h"
#include "battle/shop/UIOptionPanel.h"
#include "battle/shop/UiBallPurchaseOption.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/CommonStuffs.h"
#include "toolkit/screen/UIFocus.h"
#include "units/PlacableItem.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"

constexpr int BallLessonWave = 1;  // the index of the wave after which it comes

void TutorialDrag::Describe(Description& drag) {
    drag.Fields<&TutorialDrag::row, &TutorialDrag::column, &TutorialDrag::textKey>();
}

void GameplayTutorialManager::Describe(Description& tutorial) {
    using Tutorial = GameplayTutorialManager;
    tutorial.Fields<&Tutorial::_cellPositions, &Tutorial::_spareCoins, &Tutorial::_ballCoins, &Tutorial::_healing,
                    &Tutorial::_plusOneBallFocusSizeDeltaAddition>();
}

bool GameplayTutorialManager::IsTutorialLevel() {
    const auto* place = LevelProgressManager::Instance();
    return Instance() && place && place->CurrentChapterIndex == 0 && place->CurrentStageIndex == 0;
}

bool GameplayTutorialManager::IsAllTutorialComplete() { return !IsTutorialLevel() || Instance()->_isAllComplete; }
bool GameplayTutorialManager::IsLeading() { return Instance() && Instance()->_isLeading; }

bool GameplayTutorialManager::IsLastTower(const PlacableItem& piece) {
    const auto isOtherTower = [&piece](const PlacableItem* unit) {
        return unit != &piece && unit->Get<UnitCommon>()->UnitData->UnitCategory() == UnitCategory::Damage;
    };
    return IsTutorialLevel() && std::ranges::none_of(GridManager::Instance()->Pieces(BlockType::Unit), isOtherTower);
}

void GameplayTutorialManager::OnStart() {
    if (!IsTutorialLevel()) return;
    using Tutorial = GameplayTutorialManager;
    UIOptionPanel::OnShopShowEvent.Add<&Tutorial::OnShopShow>(this);
    GameManager::OnShopHideEvent.Add<&Tutorial::OnClickFightButton>(this);
    GameManager::OnWaveEndEvent.Add<&Tutorial::OnWaveEnd>(this);
    GameManager::OnGameEndEvent.Add<&Tutorial::OnGameEnd>(this);
    WallManager::Instance()->OnTakeDamageEvent.Add<&Tutorial::OnBaseTakeDamage>(this);
    UIOptionPanel::Instance()->ShouldAutoRerollIfEmpty = false;
    PlacementSystem::Instance()->AllowOnly(nullptr, nullptr);
    _isLeading = true;
}

void GameplayTutorialManager::SetLeading(bool isLeading) {
    _isLeading = isLeading;
    UIOptionPanel::Instance()->UpdateButtons();
}

static void SetCoins(int amount) {
    CoinManager& coins = *CoinManager::Instance();
    coins.ReduceCoin(coins.CurrentCoinAmount(), true);
    coins.AddCoin(static_cast<float>(amount));
}

void GameplayTutorialManager::OnShopShow() {
    if (!_isAllComplete) _lesson = StartTutorialSeq();
}

// One shop: a drag for each of its slots, then the way into the fight.
Routine GameplayTutorialManager::StartTutorialSeq() {
    co_await NextFrame();  // the slots hear of coins once the shop stands open
    const auto slots = UIOptionPanel::Instance()->GetUIOptionItems();
    const size_t count = std::min(slots.size(), _cellPositions.size() - _stepIndex);
    const bool isLastShop = _stepIndex + count == _cellPositions.size();
    int budget = isLastShop ? _spareCoins : 0, cost = 0;
    for (size_t slot = 0; slot < count; ++slot) {
        budget += slots[slot]->PlacableItem()->Price;
        cost += slots[slot]->CurrentPrice();
    }
    SetCoins(std::max(budget, cost));  // a second copy costs more than its price
    co_await GameSeconds(0.6f);

    const Ref<DragGuide> guide = DragGuide::Instance();
    for (size_t slot = 0; slot < count; ++slot) {
        const TutorialDrag drag = _cellPositions[_stepIndex++];
        guide->Say(drag.textKey);
        co_await guide->ShowDragDropItemOnCellTut(slots[slot]->PlacableItem(),
                                                  GridManager::Instance()->At(drag.row, drag.column));
    }
    guide->Say(isLastShop ? TextKey("Tutorial.FightAgain") : TextKey("Tutorial.Fight"));
    guide->PointAt(UIOptionPanel::Instance()->FightButton());
    if (isLastShop) Complete();
    SetLeading(false);
}

void GameplayTutorialManager::Complete() {
    _isAllComplete = true;
    UIOptionPanel::Instance()->ShouldAutoRerollIfEmpty = true;
    PlacementSystem::Instance()->AllowAll();
    OnAllCompleteEvent.Raise();
}

static void ShowWhatMerges(bool isShown) {
    for (const BlockType type : {BlockType::Unit, BlockType::Bouncer})
        for (PlacableItem* piece : GridManager::Instance()->Pieces(type)) piece->SetMergableVFXState(isShown);
}

void GameplayTutorialManager::OnClickFightButton() {
    DragGuide::Instance()->Hide();
    ShowWhatMerges(false);
}

// A board that fires no more can't win: its wall may fall, so that the stage begins anew.
void GameplayTutorialManager::OnBaseTakeDamage() {
    WallManager& wall = *WallManager::Instance();
    const bool isLow = wall.CurrentHealth() > 0 && wall.CurrentHealth() < wall.MaxHealth() / 2;
    if (isLow && UIOptionPanel::Instance()->HasEnoughDps()) wall.AddHealth(_healing);
}

void GameplayTutorialManager::OnWaveEnd(int waveIndex) {
    WallManager::Instance()->AddHealth(_healing);
    if (waveIndex <= BallLessonWave) ShowWhatMerges(true);
    if (!_isAllComplete) SetLeading(true);
    else if (waveIndex == BallLessonWave) _lesson = ShowPlusOneBallFocus();
}

Routine GameplayTutorialManager::ShowPlusOneBallFocus() {
    const Ref<UiBallPurchaseOption> option = UIOptionPanel::Instance()->uiBallPurchaseOption;
    SetCoins(_ballCoins);
    SetLeading(true);
    PlacementSystem::Instance()->AllowOnly(nullptr, nullptr);
    option->OnBallPurchaseEvent.Add<&GameplayTutorialManager::OnClickPlusOneBall>(this);
    co_await GameSeconds(1.75f);

    auto& target = option->GetOrAdd<UIFocusTarget>();
    target.Reset();
    if (!CommonStuffs::Instance() || !target.targetButton->IsInteractable()) co_return OnClickPlusOneBall();
    DragGuide::Instance()->SayAboveSpotlight(TextKey("Tutorial.Ball"));
    _uifocus = CommonStuffs::Instance()->UIFocus;
    _uifocus->OnClickUIFocusTargetEvent = {this, [this] { OnClickPlusOneBall(); }};
    _uifocus->ShowUIFocus(*option->Get<Rectangle>(),
                          {.sizeDeltaAddition = _plusOneBallFocusSizeDeltaAddition, .updateForTime = 5});
    _uifocus->ShowArrow(AlignmentType::TOP, -30);
}

// Also when the player was faster than the spotlight.
void GameplayTutorialManager::OnClickPlusOneBall() {
    _lesson.Stop();
    HideSpotlight();
    DragGuide::Instance()->Hide();
    PlacementSystem::Instance()->AllowAll();
    SetLeading(false);
}

void GameplayTutorialManager::HideSpotlight() {
    if (const Ref<UIFocus> spotlight = std::exchange(_uifocus, nullptr)) spotlight->HideUIFocus();
}

void GameplayTutorialManager::OnGameEnd() {
    _lesson.Stop();
    HideSpotlight();
    DragGuide::Instance()->Hide();
}
