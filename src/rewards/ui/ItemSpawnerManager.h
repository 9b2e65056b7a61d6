#pragma once
#include "rewards/RewardEvents.h"
#include "toolkit/rewards/UIItemSpawner.h"

class CommanderData;
class RewardCard;
class Signal;
class UnitData;

// Lets what the player has been given fly from where it was shown to its UIItemDestination. It grants nothing. The end
// of a flight is told exactly once: at once when it can't start, and a little late when it was cut short.
class ItemSpawnerManager : public SingletonNonpersistent<ItemSpawnerManager> {
public:
    static constexpr float PlayerExpFlyStartDelay = 0.08f;  // real seconds
    static void Describe(Description& manager);
    static SpawnItemType GetType(ResourceType resource);

    // So many icons.
    void SpawnItem(ResourceType type, int amount, SceneObject* spawnPoint, const Callback<>& onDone = {});
    void SpawnItem(SpawnItemType type, int amount, SceneObject* spawnPoint, const Callback<>& onDone = {});
    // One card with their number on it.
    void SpawnItem(const UnitData& unit, int amount, SceneObject* spawnPoint, const Callback<>& onDone = {},
                   float delay = 0);
    void SpawnItem(const CommanderData& commander, int amount, SceneObject* spawnPoint, const Callback<>& onDone = {},
                   float delay = 0);
    // Copies of cards that are on show, one after another.
    void SpawnItem(const std::vector<Ref<RewardCard>>& items, SpawnItemType type, const Callback<>& onDone = {});
    // Each of them in its own way: currencies as icons, cards as cards.
    void ShowOfferPackRewardFlyAnimation(const std::vector<Ref<RewardCard>>& cards);

    // For a second, so many flights of experience that name no start of their own begin there.
    void SetNextPlayerExpSpawnPoint(SceneObject* point, int useCount);
    void ClearNextPlayerExpSpawnPoint();

private:
    struct Flight {
        int number;
        double latestEnd;  // real time
        Callback<> onDone;
    };

    void OnStart() override;
    void OnFrame() override;
    void OnFlightWanted(const RewardFlightEvent& wanted);
    Callback<> Watched(float seconds, Callback<> onDone);  // runs once: when it is called, or after so long
    void End(int flight);
    void FlyCard(const RewardItemBase& cards, SceneObject* spawnPoint, const Callback<>& onDone, float delay);
    void FlyCard(RewardCard& card, const SceneObject& from, SpawnItemType type, float delay, const Callback<>& onDone);
    SceneObject* TakeNextPlayerExpSpawnPoint();
    void OnPlayerExpFlyStart();
    void OnPlayerExpFlyComplete();
    void SetExpRootVisible(bool isVisible);

    Ref<SceneObject> _cardHolder;
    Ref<Signal> coinSoundSignal, cardSoundSignal;
    std::vector<Flight> _flights;  // under way
    int _flightCount = 0;          // ever begun
    Ref<SceneObject> _nextPlayerExpSpawnPoint;
    int _nextPlayerExpSpawnCount = 0, _activePlayerExpFlyBatchCount = 0;
    Tween _clearNextPlayerExpSpawnPointTween;
};
