#pragma once
#include "skills/collection/CommanderSet.h"
#include "toolkit/Singletons.h"

// The player's commanders: which ones he has, their levels and cards, and who goes into battle. Everybody reads and
// changes their documents through here.
class CommanderDataManager : public SingletonNonpersistent<CommanderDataManager> {
public:
    static const std::vector<Ref<CommanderData>>& CommanderDataList();
    static CommanderData* GetFirstCommanderData();
    static CommanderData* GetCommnaderDataByConfigId(int configId);
    static CommanderData* GetSelectedCommanderData();  // none before the first one is unlocked

    static bool IsCommanderSelected(int commanderId);
    static bool IsCommanderUnlock(int commanderConfigId);
    static bool IsUnlockConditionMet(int commanderId);  // the player has come far enough for him
    static int GetCommanderUnlockCount(const std::vector<Ref<CommanderData>>& commanderDataList);
    static int GetCommanderLevel(int commanderId);  // 1 while he is locked
    static int GetCommanderCardAmount(int commanderId);
    static bool IsUpgradeAvailable(const CommanderData& commander);  // cards and price are there, locked or not

    void OnCommanderUnlock(int commanderId);  // the first one that is unlocked is selected
    void UnlockFirstCommander() { OnCommanderUnlock(1); }
    static void OnCommanderSelect(int commanderId);
    static bool TryUpgrade(const CommanderData& commander);  // pays for his next level, if that can be paid
    static void OnCommanderUpgrade(int commanderId);         // it has been paid
    static void ChangeCommanderCard(int commanderId, int amount);
    static void UpdateStats();

    static inline Event<> OnCommanderCardChangeEvent, OnCommanderUpgradeEvent, OnCommanderSelectedEvent;
    Event<> CommanderUnlockEvent;
};
