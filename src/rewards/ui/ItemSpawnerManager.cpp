#include "rewards/ui/ItemSpawnerManager.h"
#include "core/EventDispatcher.h"
#include "rewards/RewardManager.h"
#include "rewards/ui/RewardCard.h"
#include "skills/collection/CommanderData.h"
#include "toolkit/rewards/UIItemDestination.h"
#include "ui/Canvas.h"
#include "units/data/UnitData.h"

constexpr float ScatterRadius = 200, IconSeconds = 0.6f, CardSeconds = 0.3f, SecondsBetweenFlyingCards = 0.1f;
constexpr int MostIcons = 50;
constexpr float LongestFlight = 4;  // seconds after its delay; that of the most icons takes under three

void ItemSpawnerManager::Describe(Description& manager) {
    manager.Required<&ItemSpawnerManager::_cardHolder>();
    manager.Fields<&ItemSpawnerManager::coinSoundSignal, &ItemSpawnerManager::cardSoundSignal>();
}

SpawnItemType ItemSpawnerManager::GetType(ResourceType resource) {
    switch (resource) {
    case ResourceType::Coin_Gold: return SpawnItemType::Coin_Gold;
    case ResourceType::Coin_Silver: return SpawnItemType::Coin_Silver;
    case ResourceType::Gem_Purple: return SpawnItemType::Gem_Purple;
    case ResourceType::InGameCurrency: return SpawnItemType::InGameCurrency;
    case ResourceType::Key_Small: return SpawnItemType::Key_Small;
    case ResourceType::Key_Large: return SpawnItemType::Key_Large;
    case ResourceType::Dummy_Card: return SpawnItemType::UnitCard;
    default: return SpawnItemType::None;
    }
}

void ItemSpawnerManager::OnStart() {
    EventDispatcher::Of<RewardFlightEvent>().Add<&ItemSpawnerManager::OnFlightWanted>(this);
}

void ItemSpawnerManager::OnFlightWanted(const RewardFlightEvent& wanted) {
    const ResourceType kind = wanted.reward.ResourceType;
    if (kind == ResourceType::Unit_Card || kind == ResourceType::Commander_Card)
        FlyCard(wanted.reward, wanted.from, {}, wanted.delay);
    else SpawnItem(kind, wanted.reward.Amount, wanted.from);
}

// Ends

Callback<> ItemSpawnerManager::Watched(float seconds, Callback<> onDone) {
    const int flight = ++_flightCount;
    _flights.push_back({flight, Time::Real() + seconds, std::move(onDone)});
    return {this, [this, flight] { End(flight); }};
}

void ItemSpawnerManager::End(int flight) {
    const auto found = std::ranges::find(_flights, flight, &Flight::number);
    if (found == _flights.end()) return;
    const Callback<> onDone = std::move(found->onDone);
    _flights.erase(found);
    onDone();
}

void ItemSpawnerManager::OnFrame() {
    const auto overdue =
        std::ranges::find_if(_flights, [](const Flight& flight) { return flight.latestEnd <= Time::Real(); });
    if (overdue != _flights.end()) End(overdue->number);
}

// Icons

void ItemSpawnerManager::SpawnItem(ResourceType type, int amount, SceneObject* spawnPoint, const Callback<>& onDone) {
    SpawnItem(GetType(type), amount, spawnPoint, onDone);
}

void ItemSpawnerManager::SpawnItem(SpawnItemType type, int amount, SceneObject* spawnPoint, const Callback<>& onDone) {
    if (type == SpawnItemType::None || amount <= 0 || !UIItemSpawner::Instance()) return onDone();
    const bool isExperience = type == SpawnItemType::PlayerExp;
    if (!spawnPoint && isExperience) spawnPoint = TakeNextPlayerExpSpawnPoint();
    const Ref<UIItemDestination> destination = UIItemDestination::GetDestination(type);
    if (!destination) return onDone();
    if (!spawnPoint) {
        const UIItemDestination* start = UIItemDestination::GetSpawnData(type);
        spawnPoint = &(start ? start : destination.Get())->Object();
    }

    if (isExperience) OnPlayerExpFlyStart();
    const Callback<> onEachArrival{this, [this, destination] {
                                       Emit(coinSoundSignal);
                                       if (destination) destination->Pop();
                                   }};
    const Callback<> onLastArrival{this, [this, onDone, isExperience] {
                                       onDone();
                                       if (isExperience) OnPlayerExpFlyComplete();
                                   }};
    UIItemSpawner::Instance()->SpawnStuffV2(spawnPoint, &destination->Object(),
                                            {.type = type,
                                             .amount = std::min(amount, MostIcons),
                                             .radius = ScatterRadius,
                                             .delay = isExperience ? PlayerExpFlyStartDelay : 0,
                                             .moveTimeMultiplier = IconSeconds,
                                             .moveType = MoveType::Path,
                                             .onEachMoveComplete = onEachArrival,
                                             .onComplete = Watched(LongestFlight, onLastArrival)});
}

// Cards

void ItemSpawnerManager::SpawnItem(const UnitData& unit, int amount, SceneObject* spawnPoint, const Callback<>& onDone,
                                   float delay) {
    FlyCard({ResourceType::Unit_Card, unit.ConfigId, amount}, spawnPoint, onDone, delay);
}

void ItemSpawnerManager::SpawnItem(const CommanderData& commander, int amount, SceneObject* spawnPoint,
                                   const Callback<>& onDone, float delay) {
    FlyCard({ResourceType::Commander_Card, commander.CommanderConfigId, amount}, spawnPoint, onDone, delay);
}

void ItemSpawnerManager::FlyCard(const RewardItemBase& cards, SceneObject* spawnPoint, const Callback<>& onDone,
                                 float delay) {
    if (!spawnPoint) return onDone();
    const bool isOfUnit = cards.ResourceType == ResourceType::Unit_Card;
    FlyCard(RewardCard::Make(*_cardHolder, cards), *spawnPoint,
            isOfUnit ? SpawnItemType::UnitCard : SpawnItemType::CommanderCard, delay, onDone);
}

// Commanders' cards go where the units' do while they have no place of their own on the screen.
static UIItemDestination* DestinationOfCards(SpawnItemType type) {
    UIItemDestination* own = UIItemDestination::GetDestination(type);
    return own ? own : UIItemDestination::GetDestination(SpawnItemType::UnitCard);
}

void ItemSpawnerManager::FlyCard(RewardCard& card, const SceneObject& from, SpawnItemType type, float delay,
                                 const Callback<>& onDone) {
    const Ref<UIItemDestination> destination = DestinationOfCards(type);
    if (!destination || !UIItemSpawner::Instance()) {
        Destroy(card.Object());
        return onDone();
    }
    const Callback<> onGone{this, [this, flying = Ref<RewardCard>(card), destination, onDone] {
                                if (flying) Destroy(flying->Object());
                                if (destination) destination->Pop();
                                Emit(cardSoundSignal);
                                onDone();
                            }};
    UIItemSpawner::Instance()->ItemSpawn(card.Object(), Canvas::ScreenPlaceOf(from),
                                         Canvas::ScreenPlaceOf(destination->Object()), 1, CardSeconds, delay, {},
                                         Watched(delay + LongestFlight, onGone));
}

void ItemSpawnerManager::SpawnItem(const std::vector<Ref<RewardCard>>& items, SpawnItemType type,
                                   const Callback<>& onDone) {
    if (items.empty()) return onDone();
    const Callback<> onEachGone{this, [left = std::make_shared<size_t>(items.size()), onDone] {
                                    if (--*left == 0) onDone();
                                }};
    float delay = 0;
    for (const RewardCard* shown : items) {
        FlyCard(RewardCard::Make(*_cardHolder, *shown), shown->Object(), type, delay, onEachGone);
        delay += SecondsBetweenFlyingCards;
    }
}

void ItemSpawnerManager::ShowOfferPackRewardFlyAnimation(const std::vector<Ref<RewardCard>>& cards) {
    std::vector<Ref<RewardCard>> ofUnits, ofCommanders;
    for (RewardCard* card : cards) {
        if (card->rewardInfo.IsUniCard()) ofUnits.emplace_back(card);
        else if (card->rewardInfo.IsCommanderCard()) ofCommanders.emplace_back(card);
        else RewardManager::AddRewardOnlyVisual(card->rewardInfo, &card->Object());
    }
    SpawnItem(ofUnits, SpawnItemType::UnitCard);
    SpawnItem(ofCommanders, SpawnItemType::CommanderCard);
}

// The player's experience

void ItemSpawnerManager::SetNextPlayerExpSpawnPoint(SceneObject* point, int useCount) {
    if (!point || useCount <= 0) return;
    _nextPlayerExpSpawnPoint = point;
    _nextPlayerExpSpawnCount = useCount;
    _clearNextPlayerExpSpawnPointTween.Kill();
    _clearNextPlayerExpSpawnPointTween = After(1, [this] { ClearNextPlayerExpSpawnPoint(); });
}

void ItemSpawnerManager::ClearNextPlayerExpSpawnPoint() {
    _clearNextPlayerExpSpawnPointTween.Kill();
    _nextPlayerExpSpawnPoint = nullptr;
    _nextPlayerExpSpawnCount = 0;
}

SceneObject* ItemSpawnerManager::TakeNextPlayerExpSpawnPoint() {
    SceneObject* point = _nextPlayerExpSpawnPoint;
    if (--_nextPlayerExpSpawnCount <= 0) ClearNextPlayerExpSpawnPoint();
    return point;
}

void ItemSpawnerManager::OnPlayerExpFlyStart() {
    ++_activePlayerExpFlyBatchCount;
    SetExpRootVisible(true);
}

void ItemSpawnerManager::OnPlayerExpFlyComplete() {
    if (--_activePlayerExpFlyBatchCount == 0) SetExpRootVisible(false);
}

void ItemSpawnerManager::SetExpRootVisible(bool isVisible) {
    const UIItemDestination* counter = UIItemDestination::GetDestination(SpawnItemType::PlayerExp);
    if (counter && counter->expRoot) counter->expRoot->SetActive(isVisible);
}
