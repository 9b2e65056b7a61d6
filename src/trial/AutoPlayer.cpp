/*
 * Plays a battle by pressing the pointer and tapping elements of the interface. PlayBattle looks
 * at the game once a round, hands the most urgent matter to one routine and looks again on the
 * next frame. GoShopping buys, rerolls or starts the fight; its moves come from BestMove, which
 * lets Consider try a piece on the cells and Judge score the board that would result. For that,
 * Judge follows the ball with LapWith. The purchases left are counted down over all visits to the
 * shop.
 */
#include "trial/AutoPlayer.h"
#include "battle/CoinManager.h"
#include "battle/DragGuide.h"
#include "battle/GameManager.h"
#include "battle/board/Cell.h"
#include "battle/board/GridManager.h"
#include "battle/shop/ExtraBallPurchaseLogic.h"
#include "battle/shop/GameplayTutorialManager.h"
#include "battle/shop/InGameShopLogic.h"
#include "battle/shop/UIOptionItem.h"
#include "battle/shop/UIOptionPanel.h"
#include "battle/shop/UIRevive.h"
#include "battle/shop/UiBallPurchaseOption.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "input/Pointer.h"
#include "offline/board/OfflineUIOptionPanel.h"
#include "render/Camera.h"
#include "services/sdk/OstrelKit.h"
#include "skills/commanders/GameplayCommanderManager.h"
#include "skills/views/SkillCard.h"
#include "skills/views/SkillChoseBox.h"
#include "skills/views/SkillFace.h"
#include "skills/views/SuperChestShowDialog.h"
#include "ui/Rectangle.h"
#include "ui/Touch.h"
#include "units/MergableItem.h"
#include "units/PlacableItem.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"
#include <set>

constexpr int MostRerolls = 2;  // in one visit to the shop, once something fires
constexpr int SpareCoins = 70;  // from so many on, a bouncer leaves enough for some rerolls and a first tower
constexpr int TowersPerBall = 2;
constexpr float MergeValue = 3;  // a merged piece takes the room of one and grows a tail
// Of each cell that balls run through, as towers may stand beside it; a charge is worth the tower's price.
constexpr float RoomValue = 4;

Routine AutoPlayer::PlayBattle() {
    while (!GameManager::IsInState(GameState::GameEnd)) {
        const GameManager* battle = GameManager::Instance();
        // The order is the priority: a popup or an offered revive is dealt with before the shop.
        // One branch runs per round, because each may change what the others read.
        if (battle && IsAsked()) co_await Answer();
        else if (battle && battle->UIRevive->IsOffered()) co_await GiveUp();
        else if (battle && WantsCommander()) co_await Tap("Release", "commander's ability");
        else if (GameManager::IsInState(GameState::Shop)) co_await GoShopping();
        else if (battle && !battle->isAllInitializeComplete && Interface::FindShown("ResumeRun"))
            co_await Tap("ResumeRun");
        co_await NextFrame();
    }
}

Routine AutoPlayer::ArrangeIdleBoard() {
    for (;;) {
        co_await RealSeconds(1);
        const DragGuide& guide = *DragGuide::Instance();
        // The guide's own hint goes first. When it has none, the offers compete and Consider keeps
        // the one that gains most; when that finds nothing either, the routine ends.
        Move best{guide.TargetItem(), guide.TargetCell()};
        if (!best.piece)
            for (const OfferSlot& slot : Living(Find<OfflineUIOptionPanel>()->Slots()))
                if (slot.PlacableItem() && (watchesAds || !slot.IsPlaceThroughRvPossible()))
                    Consider(best, *slot.PlacableItem(), false);
        if (!best.piece) co_return;
        co_await Drag(best.piece, best.cell);
    }
}

static Vector FingerOn(Vector place) { return Camera::Main()->ToScreen(place); }

Routine AutoPlayer::GiveUp() {
    co_await RealSeconds(4);  // he thinks it over
    if (watchesAds && Interface::FindShown("Watch")) co_await Tap("Watch", "revive");
    else co_await Tap("GiveUp");
}

Routine AutoPlayer::FollowTutorial() {
    const DragGuide& guide = *DragGuide::Instance();
    if (guide.TargetItem()) co_await Drag(guide.TargetItem(), guide.TargetCell());
    if (GameplayTutorialManager::Instance()->IsShowingBall()) {
        co_await RealSeconds(1.5f);
        Pointer::Press(FingerOn(UIOptionPanel::Instance()->uiBallPurchaseOption->Get<Rectangle>()->WorldMiddle()));
        Pointer::Release();
    }
    co_await RealSeconds(0.5f);
}

bool AutoPlayer::IsAsked() {
    return SkillChoseBox::Instance()->IsOpen() || SuperChestShowDialog::Instance()->HoldsBattle() ||
           CommanderOnboarding::Instance()->IsShown();
}

// He keeps his commander until somebody has come half the way.
bool AutoPlayer::WantsCommander() {
    const auto isNear = [](const EnemyEntity* enemy) { return enemy && enemy->GetCurrentMovePercentage() > 0.5f; };
    return GameplayCommanderManager::Instance()->CanRelease() &&
           std::ranges::any_of(EnemyManager::Instance()->AliveEnemyList, isNear);
}

// He takes the rarest card, or all of them for an ad.
Routine AutoPlayer::Answer() {
    if (CommanderOnboarding::Instance()->IsShown()) {
        co_await RealSeconds(3);  // he reads it
        co_await Tap("Understood");
    }
    if (SuperChestShowDialog::Instance()->HoldsBattle()) co_await Tap("Continue", "super chest");
    // The box can be open without taking a choice. IsAsked still holds then, so PlayBattle comes
    // back here a frame later.
    if (!SkillChoseBox::Instance()->IsChoosing()) co_return;
    co_await RealSeconds(0.3f);
    if (watchesAds && Interface::FindShown("ClaimAll")) co_return co_await Tap("ClaimAll", "all skills");
    const SkillCard* best = nullptr;
    // Pairs compare their first part first: without ads, a card that needs none beats a rewarded
    // one of any rarity. With ads the first part is true for all, and rarity alone decides. On a
    // tie the earlier card stays.
    const auto worth = [this](const SkillCard& card) {
        return std::pair(watchesAds || !card.IsRewardedSkill(), card.Get<SkillFace>()->Look().rarity);
    };
    for (const SkillCard& card : Living(SkillChoseBox::Instance()->Cards()))
        if (!best || worth(card) > worth(*best)) best = &card;
    if (Interface::Tap(best->Object())) OnUse.Raise("skill");
    co_await Frames(4);
}

static int BallPrice() {
    return ExtraBallPurchaseLogic::GetBallPurchasePrice(
        UIOptionPanel::Instance()->uiBallPurchaseOption->PurchaseCount(), ResourceType::InGameCurrency);
}

static bool CanFight() { return UIOptionPanel::Instance()->HasEnoughDps(); }

// Each ball charges all towers, so it pays once there are some.
static bool WantsBall() {
    const GridManager& board = *GridManager::Instance();
    return GameplayTutorialManager::IsAllTutorialComplete() &&
           std::ssize(board.Pieces(BlockType::Unit)) >= TowersPerBall * board.BallCount && CanFight() &&
           !UIOptionPanel::Instance()->uiBallPurchaseOption->IsBallSpawnCountReachMax();
}

bool AutoPlayer::CanTakeBall() const {
    return CoinManager::Instance()->HasCoins(BallPrice()) || (watchesAds && Interface::FindShown("Ad"));
}

Routine AutoPlayer::GoShopping() {
    co_await RealSeconds(1.2f);  // until all offers are there
    for (int rerolls = 0; GameManager::IsInState(GameState::Shop) && !IsAsked();) {
        if (GameplayTutorialManager::IsLeading()) {
            co_await FollowTutorial();
            continue;
        }
        while (!OstrelKit::IsRewardedVideoAvailable()) co_await NextFrame();  // one is being shown
        // WantsBall holds only if he can fight, so while he saves he neither looks for a move nor
        // rerolls. If he can't take the ball now, he taps Fight and keeps his coins.
        const bool savesForBall = _purchasesLeft > 0 && WantsBall();
        const bool looksAround = !CanFight() || (_purchasesLeft > 0 && !savesForBall);
        const Move move = looksAround ? BestMove() : Move{};
        if (savesForBall && CanTakeBall()) {
            co_await Tap("Ball", "ball");
        } else if (move.piece) {
            if (!move.piece->IsPurchased) --_purchasesLeft;
            co_await Drag(move.piece, move.cell);
        } else if (looksAround && (rerolls < MostRerolls || !CanFight()) &&
                   UIOptionPanel::Instance()->HasEnoughCoinForReRoll()) {
            ++rerolls;
            co_await Tap("Reroll", "reroll");
        } else {
            co_await Tap("Fight");
        }
    }
}

// The best one that he can pay; none when nothing makes the board better. No fight begins while nothing fires: then he
// first tries his own towers elsewhere, and keeps his last purchase and his last coins for a piece that changes that.
AutoPlayer::Move AutoPlayer::BestMove() const {
    Move best;
    const auto towers = GridManager::Instance()->Pieces(BlockType::Unit);
    if (!CanFight())
        for (PlacableItem& tower : Living(towers)) Consider(best, tower, true);
    if (best.piece) return best;

    // With one purchase left, or fewer coins than SpareCoins, a piece has to charge something to
    // be bought. At 60 coins this holds even with many purchases left, as long as nothing fires.
    const bool mustFire = !CanFight() && (_purchasesLeft <= 1 || !CoinManager::Instance()->HasCoins(SpareCoins));
    for (const UIOptionItem& slot : Living(UIOptionPanel::Instance()->GetUIOptionItems())) {
        PlacableItem* piece = slot.PlacableItem();
        const bool isPayable = CoinManager::Instance()->HasCoins(slot.CurrentPrice());
        const bool isRefused = slot.IsPlaceThroughGemPossible() || (slot.IsPlaceThroughRvPossible() && !watchesAds);
        if (piece && isPayable && !isRefused) Consider(best, *piece, mustFire);
    }
    return best;
}

void AutoPlayer::Consider(Move& best, PlacableItem& piece, bool mustFire) {
    const float now = Judge(nullptr, nullptr).Total();
    for (Cell& cell : Living(GridManager::Instance()->AllCells)) {
        const PlacableItem* there = dynamic_cast<PlacableItem*>(cell.CellBlock.Get());
        const bool merges = there && !piece.IsPurchased && there->MergableItem && piece.MergableItem &&
                            there->MergableItem->IsMergable(*piece.MergableItem);
        if (!cell.IsPlacable || (cell.CellBlock && !merges)) continue;
        // A merge is judged as the tower already there, counted three times. If it gets 40 charges
        // now, it would get 120, and as path and room stay the same, the gain is 80.
        const Worth then = Judge(&cell, merges ? there : &piece, merges ? MergeValue : 1);
        const float gain = then.Total() - now;
        // When something must fire, the first place with charges is taken even at a loss, and
        // later ones have to beat its gain. Otherwise the gain has to exceed best.gain, which
        // starts at 0, so a move that changes nothing isn't made.
        const bool isBetter = mustFire ? then.charges > 0 && (!best.piece || gain > best.gain) : gain > best.gain;
        if (isBetter) best = {piece, cell, gain};
    }
}

// How often a lap of a ball comes through each cell where tails feel it, with a piece on that cell and nowhere else.
using Lap = std::map<const Cell*, int>;
static Lap LapWith(const Cell* cell, const PlacableItem* piece) {
    Lap lap;
    const Cell* const entry = GridManager::Instance()->BallSpawnCell();
    const Cell* current = entry;
    Direction direction = entry->CellBlock->FlowDirection;
    // A cell may be crossed twice in different directions, but the same cell and direction again
    // would go round forever without meeting the entry, so the walk ends there.
    std::set<std::pair<const Cell*, Direction>> walked;
    while (walked.emplace(current, direction).second) {
        current = current->GetCellInDirection(direction);
        if (!current || current == entry) break;
        // The board is read as if the piece had already moved: it stands on the chosen cell, and
        // the cell it came from is empty.
        const CellBlock* block = current == cell                     ? piece
                                 : current->CellBlock.Get() == piece ? nullptr
                                                                     : current->CellBlock.Get();
        // Passes are counted on empty cells and on the border. A cell that the path crosses twice
        // gets 2.
        if (!block || current->isBoundingCell) ++lap[current];
        if (!block) continue;
        // Bounces are stored by the side that is hit, the one facing the ball: moving right, it
        // hits the left side. A bounce goes before a flow, and with neither the ball keeps its
        // direction.
        const Direction bounced = block->BounceDirection[static_cast<size_t>(SideIndex(OppositeSide(direction)))];
        if (bounced != Direction::None) direction = bounced;
        else if (block->FlowDirection != Direction::None) direction = block->FlowDirection;
    }
    return lap;
}

// What one unit makes of a lap at some place, by its price. Each level is worth two units of the one below.
static float Charges(const Lap& lap, const Cell& cell, const PlacableItem& piece) {
    const UnitCommon* unit = piece.Get<UnitCommon>();
    if (!unit) return 0;
    int passes = 0;
    for (const Direction tail : unit->GetTailDirections())
        if (const auto found = lap.find(cell.GetCellInDirection(tail)); found != lap.end()) passes += found->second;
    // 3 passes, a price of 20 and level 2 make 3 * 20 * 2 = 120; level 1 leaves the product as it
    // is.
    return static_cast<float>(passes * unit->UnitData->Price()) *
           std::pow(2.f, static_cast<float>(unit->MergeLevel() - 1));
}

AutoPlayer::Worth AutoPlayer::Judge(const Cell* cell, const PlacableItem* piece, float count) {
    const Lap lap = LapWith(cell, piece);
    float charges = piece ? count * Charges(lap, *cell, *piece) : 0;
    // The piece on trial is left out here, as it was counted above at its new cell; otherwise a
    // moved tower would count in both places.
    for (const Cell& other : Living(GridManager::Instance()->AllCells))
        if (const auto* unit = dynamic_cast<PlacableItem*>(other.CellBlock.Get()); unit && unit != piece)
            charges += Charges(lap, other, *unit);
    // The lap has one entry per cell, so a cell crossed twice still gives room once. 10 such cells
    // inside the border are worth 4 * 10 = 40.
    const auto inner = std::ranges::count_if(lap, [](const auto& passed) { return !passed.first->isBoundingCell; });
    return {charges, RoomValue * static_cast<float>(inner)};
}

// The piece hangs above the finger, so he first looks how far.
Routine AutoPlayer::Drag(Ref<PlacableItem> piece, Ref<Cell> cell) {
    Pointer::Press(FingerOn(piece->WorldPosition()));
    co_await Frames(2);
    Pointer::MoveTo(FingerOn(cell->WorldPosition()));
    co_await Frames(30);
    // Either may have gone during the 30 frames, so both are tested before they are used again.
    if (piece && cell) {
        const Vector above = piece->WorldPosition() - cell->WorldPosition();
        // If the piece hangs 2 units above the cell, the finger goes 2 units below it, which
        // brings the piece onto the cell.
        Pointer::MoveTo(FingerOn(cell->WorldPosition() - above));
        co_await Frames(30);
    }
    Pointer::Release();
    co_await RealSeconds(0.6f);
}

Routine AutoPlayer::Tap(std::string what, std::string feature) {
    SceneObject* element = Interface::FindShown(what);
    // A use is reported only when the element was found, took the tap and has a feature named for
    // it. The wait follows in any case, so a caller in a loop doesn't tap again at once.
    if (element && Interface::Tap(*element) && !feature.empty()) OnUse.Raise(feature);
    co_await RealSeconds(0.8f);
}
