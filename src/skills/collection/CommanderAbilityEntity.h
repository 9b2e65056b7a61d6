#pragma once
#include "skills/collection/CommanderAbilityInfo.h"
#include "toolkit/Callback.h"

// What a commander does in a battle, and the steps by which it grows. The lobby computes its stats on the template,
// which never changes; a battle makes one of its own, which takes them over.
//
// An heir's SetupStat enters its own values, calls this one, and reads them back while IsInBattle. Its Release begins
// the effect, and calls onFinished once when that is over.
class CommanderAbilityEntity : public Component {
public:
    static void Describe(Description& ability);
    virtual void SetupStat(CommanderStatList& statList);
    void UseAbility(Callback<> onFinished);
    bool IsInBattle() const { return Object().IsActiveInScene(); }
    std::vector<const CommanderAbilityInfoBase*> Infos() const;

    Ref<class CommanderData> CommanderData;
    Event<> OnUseAbilityEvent, OnFinishedAbilityEvent;

protected:
    static float ShareOfDeckDamage(float percent);  // of what the deck's units deal on average; 0 without any

private:
    virtual void Release(Callback<> onFinished) = 0;
    void FinishAbility(int release, const Callback<>& onFinished);

    std::vector<std::unique_ptr<CommanderAbilityInfoBase>> CommanderAbilityInfoDataList;
    int _releaseCount = 0;
};
