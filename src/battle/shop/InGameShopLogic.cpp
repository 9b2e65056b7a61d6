#include "battle/shop/InGameShopLogic.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/WaveManager.h"
#include "battle/board/Cell.h"
#include "battle/board/CellBlock.h"
#include "battle/board/DPSManager.h"
#include "battle/board/GridManager.h"
#include "battle/campaign/APSManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "combat/enemies/EnemyManager.h"
#include "config/level/LevelDataContainer.h"
#include "config/tables/CampaignTables.h"
#include "roster/UnitDataManager.h"
#include "toolkit/UniqueKey.h"
#include "toolkit/VNTExtension.h"
#include "units/PlacableItem.h"
#include "units/data/PlacableDataContainer.h"
#include "units/data/UnitData.h"

void InGameShopLogic::Describe(Description& logic) {
    logic.Fields<&InGameShopLogic::_bouncerDataContainer, &InGameShopLogic::_specialUnitDataContainer,
                 &InGameShopLogic::_merchantPlacableItem>();
}

void InGameShopLogic::OnStart() {
    _allEquipedUnitDataList = UnitDataManager::Instance()->GetEquipedUnitDataList();
    GameManager::OnWaveStartEvent.Add<&InGameShopLogic::OnWaveStart>(this);
    if (const LevelData* level = LevelProgressManager::Instance()->GetCurrentLevelData())
        _predefinedItemInfoList =
            level->ValueOf(&LevelConfig::PredefinedCellBlockList, &LevelData::PredefinedCellBlockList);
}

void InGameShopLogic::Keep(RunRecord& run) {
    using Shop = InGameShopLogic;
    run.Fields<&Shop::_predefinedOfferCount, &Shop::_previousKinds, &Shop::_previousBouncerOptionList,
               &Shop::_rollCount, &Shop::isRequiredBouncerShown>(*this);
    inGameShopUnitDealManager.Keep(run);
    _bouncers.Keep(run);
}

std::vector<Ref<PlacableItem>> InGameShopLogic::GetOptionsList() {
    _currentOptionList.clear();
    _uniqueBouncerRecursionCount = 0;
    if (_previousBouncerOptionList.size() >= 2) _previousBouncerOptionList.clear();
    _waveIndex = WaveManager::Instance()->CurrentWaveIndex;
    UpdateAvailableList();
    UpdateBallPath();

    const bool hasOrder = HandlePredefinedItems();
    if (_waveIndex == 0 && _rollCount <= 1) HandleFirstWaveOptions();
    else HandleSubsequentWaveOptions();
    ++_rollCount;
    if (!hasOrder) VNTExtension::Shuffle(_currentOptionList);

    _previousKinds.clear();
    for (const PlacableItem& item : Living(_currentOptionList))
        if (item.UniqueKey()) _previousKinds.push_back(item.UniqueKey()->UniqueId());
    return _currentOptionList;
}

void InGameShopLogic::Offer(PlacableItem* item) {
    if (item) _currentOptionList.emplace_back(item);
}

// Units that were offered just now are left out, unless there would be too few. Whoever is too weak for the later waves
// may see somewhat more expensive ones.
void InGameShopLogic::UpdateAvailableList() {
    float budget = CoinManager::Instance()->CurrentCoinAmount();
    const auto& help = *APSManager::Instance();
    const auto lastWave = static_cast<float>(WaveManager::Instance()->TotalWaveCount() - 1);
    if (help.CurrentPower < help.RequiredPower() && static_cast<float>(_waveIndex) / lastWave >= 0.3f) budget += 10;

    const bool canRepeat = _allEquipedUnitDataList.size() < 2;
    const auto isAvailable = [&](const UnitData& unit) {
        return budget >= static_cast<float>(unit.Price()) &&
               (canRepeat || std::ranges::find(_previousKinds, unit.UniqueKey->UniqueId()) == _previousKinds.end());
    };
    std::vector<Ref<UnitData>> others;
    _availableUnits.clear();
    for (UnitData& unit : Living(_allEquipedUnitDataList))
        (isAvailable(unit) ? _availableUnits : others).emplace_back(unit);
    for (size_t i = 0; i < others.size() && _availableUnits.size() < OptionCount; ++i)
        _availableUnits.push_back(others[i]);
}

void InGameShopLogic::UpdateBallPath() {
    _ballPath.clear();
    for (const BallPathInfo& step : DPSManager::Instance()->BallPathInfoList) {
        if (!_ballPath.empty() && step.BallCell && step.BallCell->isBoundingCell) break;
        _ballPath.push_back(step.BallDirection);
    }
    if (_ballPath.empty()) _ballPath.assign(std::begin(SideDirections), std::end(SideDirections));
}

// They keep their order. Answers whether there are any.
bool InGameShopLogic::HandlePredefinedItems() {
    const size_t first = std::min(_predefinedOfferCount, _predefinedItemInfoList.size());
    _predefinedOfferCount = std::min(first + OptionCount, _predefinedItemInfoList.size());
    for (size_t i = first; i < _predefinedOfferCount; ++i) {
        const PredefinedCellblockInfo& info = _predefinedItemInfoList[i];
        if (info.CellBlock && info.CellBlock->Sample().Get<PlacableItem>())
            Offer(&SpawnPlaceableItem(info.CellBlock, info.TailDirectionList));
    }
    return _predefinedOfferCount > first;
}

int InGameShopLogic::DetermineUnitOptionCount() const {
    const auto placed = std::ssize(GridManager::Instance()->Pieces(BlockType::Unit));
    const bool isTooManyUnitsPlaced =
        LevelDataContainer::Instance().TooManyUnitsCheck && placed > _waveIndex + 3 && Random::Value() <= 0.3f;
    if (isTooManyUnitsPlaced) return Random::Value() <= 0.7f ? 1 : 0;
    return Random::Between(1, 2);
}

static Direction EntryFlow() {
    const Cell* entry = GridManager::Instance()->BallSpawnCell();
    return entry && entry->CellBlock ? entry->CellBlock->FlowDirection : Direction::None;
}

// Where the entry pipe lets balls in, a bouncer turns them into the longer part of the board.
static Direction GetRequiredBouncerDirection() {
    const Cell* entry = GridManager::Instance()->BallSpawnCell();
    const bool isFirst = entry && entry->Column == 1, isTop = entry && entry->Row == 1;
    switch (EntryFlow()) {
    case Direction::Up: return isFirst ? Direction::RightDown : Direction::LeftDown;
    case Direction::Right: return isTop ? Direction::LeftDown : Direction::LeftUp;
    case Direction::Down: return isFirst ? Direction::RightUp : Direction::LeftUp;
    case Direction::Left: return isTop ? Direction::RightDown : Direction::RightUp;
    default: return Direction::None;
    }
}

void InGameShopLogic::HandleFirstWaveOptions() {
    const int unitCount = std::min(DetermineUnitOptionCount(), RemainingOptions());
    for (int count = RemainingOptions() - unitCount; count > 0; --count) {
        if (std::exchange(isRequiredBouncerShown, true)) SpawnBouncerFromRandomBallPathDirection();
        else SpawnBouncerOfDirection(GetRequiredBouncerDirection());
    }
    for (int i = 0; i < unitCount; ++i) SpawnUnitForFirstWave();
}

void InGameShopLogic::HandleSubsequentWaveOptions() {
    int unitCount = RemainingOptions();
    if (unitCount == OptionCount) {
        unitCount = DetermineUnitOptionCount();
        for (int i = unitCount; i < OptionCount; ++i) SpawnBouncerFromRandomBallPathDirection();
    }
    for (int i = 0; i < unitCount; ++i) Offer(inGameShopUnitDealManager.SpawnUnit());
}

// The fewer balls a unit needs to fire, the likelier it is.
static UnitData& SelectUnitWithWeightedChance(const std::vector<Ref<UnitData>>& units) {
    const auto weight = [](const UnitData& unit) {
        return 1 / static_cast<float>(unit.FillCount() * unit.FillCount());
    };
    float sum = 0;
    for (const UnitData& unit : Living(units)) sum += weight(unit);
    float draw = Random::Between(0.f, sum);
    for (UnitData& unit : Living(units))
        if ((draw -= weight(unit)) < 0) return unit;
    return *units.back();
}

// Until something fires, a tower that soon will comes first.
void InGameShopLogic::SpawnUnitForFirstWave() {
    if (_availableUnits.empty() || DPSManager::Instance()->TotalDPS > 0)
        return Offer(inGameShopUnitDealManager.SpawnUnit());
    std::vector<Ref<UnitData>> fighters = _availableUnits;
    std::erase_if(fighters, [](const Ref<UnitData>& unit) { return unit->UnitCategory() != UnitCategory::Damage; });
    Offer(&SpawnUnitWithTail(
        fighters.empty() ? *VNTExtension::GetRandom(_availableUnits) : SelectUnitWithWeightedChance(fighters),
        GetFirstWaveTailDirection()));
}

// First for a place beside the road; should the player want another choice, for one at the end of the way in.
Direction InGameShopLogic::GetFirstWaveTailDirection() const {
    if (_rollCount == 0)
        return InGameShopUnitDealManager::GetUnitTailDirectionForBallDirection(VNTExtension::GetRandom(_ballPath));
    const Direction flow = EntryFlow();
    return InGameShopUnitDealManager::GetUnitTailDirectionForBallDirection(
        flow == Direction::Up || flow == Direction::Down ? Direction::Right : Direction::Up);
}

void InGameShopLogic::SpawnBouncerOfDirection(Direction direction) {
    if (const auto* bouncer = _bouncerDataContainer->GetPlacableItemInDirection(direction))
        Offer(&SpawnPlaceableItem(*bouncer));
}

// Of those that were offered lately, up to three in a roll are exchanged for others.
void InGameShopLogic::SpawnBouncerFromRandomBallPathDirection() {
    const auto cameLately = [this](Direction bouncer) {
        return std::ranges::find(_previousBouncerOptionList, bouncer) != _previousBouncerOptionList.end();
    };
    Direction bouncer;
    for (;;) {
        bouncer = GetBouncerFromBallDirection(VNTExtension::GetRandom(_ballPath));
        if (_uniqueBouncerRecursionCount >= 3 || !cameLately(bouncer)) break;
        bouncer = GetBouncerFromBallDirection(SideDirections[Random::Below(4)]);
        if (cameLately(bouncer)) continue;
        ++_uniqueBouncerRecursionCount;
        break;
    }
    _previousBouncerOptionList.push_back(bouncer);
    SpawnBouncerOfDirection(bouncer);
}

// In the first wave it turns a ball that moves so; later the road has too many turns for that to matter.
Direction InGameShopLogic::GetBouncerFromBallDirection(Direction ballDirection) {
    if (_waveIndex > 0) return _bouncers.GetBounceForSpawning();
    const bool isFirst = Random::Value() > 0.5f;
    switch (ballDirection) {
    case Direction::Up: return isFirst ? Direction::LeftDown : Direction::RightDown;
    case Direction::Right: return isFirst ? Direction::LeftUp : Direction::LeftDown;
    case Direction::Down: return isFirst ? Direction::LeftUp : Direction::RightUp;
    case Direction::Left: return isFirst ? Direction::RightUp : Direction::RightDown;
    default: return Direction::None;
    }
}

PlacableItem& InGameShopLogic::SpawnPlaceableItem(const Template<PlacableItem>& piece,
                                                  const std::vector<Direction>& tails, int mergeLevel) {
    PlacableItem& item = piece.Make(Object());
    item.Object().SetActive(false);
    if (item.blockType == BlockType::Unit) item.DiscountPercent = 0;
    item.Equip(tails, mergeLevel, false);
    return item;
}

PlacableItem& InGameShopLogic::SpawnUnitWithTail(const UnitData& unit, Direction tail, int mergeLevel) {
    return SpawnPlaceableItem(unit.UnitPrefab.As<PlacableItem>(), {tail}, mergeLevel);
}

// In the last two waves a merchant would come too late to pay.
PlacableItem& InGameShopLogic::SpawnSpecialUnit() {
    const WaveManager& waves = *WaveManager::Instance();
    std::vector<Template<PlacableItem>> kinds = _specialUnitDataContainer->PlacableItemList;
    const auto isMerchant = [this](const auto& kind) {
        return kind->UniqueKey() == _merchantPlacableItem->UniqueKey();
    };
    if (waves.CurrentWaveIndex >= waves.TotalWaveCount() - 2) std::erase_if(kinds, isMerchant);
    return SpawnPlaceableItem(VNTExtension::GetRandom(kinds), {std::begin(SideDirections), std::end(SideDirections)});
}

void InGameShopLogic::OnPlaceItem(const PlacableItem& item) {
    if (item.IsBouncer()) _bouncers.OnPlaceItem(item.ReferenceDirection);
    if (item.blockType == BlockType::Unit) inGameShopUnitDealManager.OnUnitPlaceOnGrid(item.UniqueKey()->UniqueId());
}

UnitData* InGameShopLogic::GetUnit(int id) const {
    for (UnitData& unit : Living(_allEquipedUnitDataList))
        if (unit.UniqueKey->UniqueId() == id) return &unit;
    return nullptr;
}

const Template<PlacableItem>* InGameShopLogic::GetBouncer(int id) const {
    for (const Template<PlacableItem>& bouncer : _bouncerDataContainer->PlacableItemList)
        if (bouncer && bouncer->UniqueKey() && bouncer->UniqueKey()->UniqueId() == id) return &bouncer;
    return nullptr;
}
