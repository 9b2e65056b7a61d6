#pragma once
#include "base/Mention.h"
#include "lobby/FeatureUnlockConditionData.h"
#include "scene/WiredEvent.h"
#include "toolkit/Callback.h"

// A feature that opens along the way, with what the lobby shows of it.
struct UnlockData {
    static void Describe(Description& data);

    bool IsUnlocked() const;  // it has been announced on this device
    void SetAsUnlocked() const;
    bool IsDue() const;  // it may open
    void SetLockState(bool isLocked) const;

    FeatureUnlockType FeatureType = FeatureUnlockType::Fund;
    TextName MessageID;         // its title
    TextName ConditionMessage;  // what its padlock says
    Ref<FeatureUnlockConditionData> Condition;
    Ref<SceneObject> Holder;
    Ref<class Rectangle> IconRect;  // what the announcement lifts up
    bool ActivateIconIfUnlocked = true, KeepVisibleWhenLocked = false;
    Ref<class UILock> Lock;
    WiredEvent<> OnCompleteEvent;  // the player has confirmed its announcement
};

// Shows each such feature locked or open, and announces those that have just opened, one at a time.
class FeatureUnlockManager : public Component {
public:
    static void Describe(Description& manager);

    bool IsUnlocked(FeatureUnlockType type) const;  // announced, or not gated at all
    FeatureUnlockConditionData* GetConditionData(FeatureUnlockType type) const;
    void Initialize(Callback<> onComplete = {});  // looks again; answers once nothing is left to announce
    bool IsBusy() const { return !_queuedOnComplete.empty(); }

    void UnlockAll();          // without announcements
    static void DeleteData();  // each is locked again, or announced again if it is due

private:
    void OnStart() override { ShowLockStates(); }
    const UnlockData* Find(FeatureUnlockType type) const;
    const UnlockData* ShowLockStates();  // answers the first one that is still to be announced
    void RunInitialize();
    void Confirm(FeatureUnlockType type);

    std::vector<UnlockData> unlockDataList;  // in the order of their announcements
    Tween _initializeTween;
    bool _isUnlockAnimationPlaying = false;
    std::vector<Callback<>> _queuedOnComplete;
};
