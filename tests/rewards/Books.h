#pragma once
#include "../TestGame.h"
#include "config/ConfigManager.h"
#include "config/tables/ChestTables.h"
#include "core/EventDispatcher.h"
#include "rewards/ResourceManager.h"
#include "rewards/RewardEvents.h"
#include "rewards/RewardManager.h"
#include "rewards/ui/RewardCard.h"
#include "roster/UnitDataManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudCommanderData.h"
#include "save/documents/CloudUnitData.h"
#include "shop/ShopManager.h"
#include "skills/collection/CommanderData.h"
#include "skills/collection/CommanderDataManager.h"
#include "toolkit/VNTExtension.h"
#include "ui/Graphic.h"
#include "units/data/UnitData.h"

constexpr auto ForTask = Transaction::PlacementType::task;

inline Opening InLobby(int playerLevel = 8) {
    return {.chapter = 4, .save = {{"CloudPlayerLevelData", Text(R"({"pl_lv":)", playerLevel, "}")}}};
}

inline std::string Written(const RewardDicts& rewards) { return RewardManager::GetRewardString(rewards); }

inline int CardsIn(const RewardDicts& rewards) {
    int sum = 0;
    for (const auto& [unit, cards] : rewards.unit) sum += cards;
    return sum;
}

inline void UnlockAllUnits() {
    NakamaManager::GetData<CloudUnitData>().UnlockUnitDataList(UnitDataManager::Instance()->GetAllUnitDataList());
}

// What the cards below an object of the open scene say.
inline RewardDicts ShownOn(std::string_view path) {
    RewardDicts shown;
    const SceneObject* screen = Scenes::Active()->Object().FindChild(path);
    REQUIRE(screen);
    for (const RewardCard* card : screen->GetAllInChildren<RewardCard>()) {
        const IRewardInfo& entry = card->rewardInfo;
        const std::string& amount = card->amountText->text;
        CHECK((amount == Text("x", entry.amount) || amount.ends_with(VNTExtension::ToStringShort(entry.amount))));
        CHECK(card->mainIcon->sprite);
        if (entry.unitData) AddToDict(shown.unit, entry.unitData->ConfigId, entry.amount);
        else if (entry.commanderData) AddToDict(shown.commander, entry.commanderData->CommanderConfigId, entry.amount);
        else AddToDict(shown.normal, static_cast<int>(ShopManager::GetResourceType(entry.type)), entry.amount);
    }
    return shown;
}

// What the player has gained since they were opened, and what analytics was told of it.
class Books : public Tracked {
public:
    Books() { EventDispatcher::Of<ResourceBookedEvent>().Add<&Books::OnBooked>(this); }

    RewardDicts Gained() const {
        const RewardDicts now = Owned();
        RewardDicts gained;
        for (const auto group : {&RewardDicts::normal, &RewardDicts::unit, &RewardDicts::commander})
            for (const auto& [key, amount] : now.*group)
                if (const int more = amount - *(_before.*group).Find(key)) (gained.*group)[key] = more;
        return gained;
    }

    RewardDicts reported;  // only currencies are

private:
    static RewardDicts Owned() {
        RewardDicts owned;
        for (const int currency : {1, 3, 5, 6})
            owned.normal[currency] = ResourceManager::GetRemainingAmount(static_cast<ResourceType>(currency));
        for (const UnitData* unit : UnitDataManager::Instance()->GetAllUnitDataList())
            owned.unit[unit->ConfigId] = UnitDataManager::Instance()->GetCardNumber(unit->ConfigId);
        for (const int id : {1, 2, 3})
            owned.commander[id] = NakamaManager::GetData<CloudCommanderData>().GetCommanderSaveInfo(id).CardNumber;
        return owned;
    }
    void OnBooked(const ResourceBookedEvent& change) {
        if (change.type == ResourceType::Dummy_Card) FAIL("cards are no currency to analytics");
        AddToDict(reported.normal, static_cast<int>(change.type), change.isEarned ? change.amount : -change.amount);
    }

    RewardDicts _before = Owned();
};
