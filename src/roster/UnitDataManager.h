#pragma once
#include "assets/Content.h"
#include "roster/UnitRewardData.h"
#include "toolkit/Singletons.h"

class UnitData;
enum class StatEnum;
enum class UnitStatType { Trigger = 1, Damage, Kill };

// All units there are, and the five that the player takes into battle. Until units can be unlocked these are the
// ones that need no unlocking, and all are of level 1.
class UnitDataManager : public SingletonNonpersistent<UnitDataManager> {
public:
    static void Describe(Description& manager);
    void Init() {}

    UnitData* GetUnitData(int configId) const;
    int GetUnitLevelNo([[maybe_unused]] const UnitData& unit) const { return 1; }
    std::vector<int> GetEquipedUnitKeyList() const;  // in slot order
    std::vector<Ref<UnitData>> GetEquipedUnitDataList() const;
    const std::vector<Ref<UnitData>>& GetAllUnitDataList() const { return _allUnitDataList; }
    void AddUnitCard(const UnitData&, [[maybe_unused]] int amount) {}  // nobody collects them yet
    std::vector<UnitRewardData> GetUnlockedUnitsByRarity([[maybe_unused]] int totalAmount,
                                                         [[maybe_unused]] int unitCount) const {
        return {};
    }
    // What counts this for units of its rarity.
    StatEnum GetStatEnmuByConfigIdAndStatType(int configId, UnitStatType type) const;

    Ref<class PlacableDataContainer> UnitTemplateContainer;  // all units

private:
    void OnWake() override;
    std::vector<Ref<UnitData>> _allUnitDataList;
};
