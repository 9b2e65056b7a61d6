#pragma once
#include "core/Singletons.h"

class UnitData;
struct PackageConfig;
enum class ResourceType;

// Where the game reports what may bring up a package, and where a package's conditions are judged.
class PackageTriggerSystem : public Singleton<PackageTriggerSystem> {
public:
    void OnConsecutiveDefeat(int failCount);
    void OnHeroLevelUp(const UnitData& unitData);
    void OnResourceShortage(ResourceType resourceType);  // only gold and gems matter
    void OnWinBattle();

    // The event's number is the count of defeats, the unit's id, or the balance that was too small.
    static bool AreAllTriggersMet(const PackageConfig& package, int eventParam);
};
