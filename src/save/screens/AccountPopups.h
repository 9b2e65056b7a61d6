#pragma once
#include "battle/TimeManager.h"
#include "save/documents/CloudDataManager.h"
#include "toolkit/Singletons.h"

class Label;
class Popup;
class Toggle;

// The four documents by which a player knows an account again. One that it lacks is none.
struct AccountDocuments {
    const class CloudChapterData* chapterData;
    const class CloudResourcesData* resourcesData;
    const class CloudUnitData* unitData;
    const class CloudUnitEquipData* unitEquipData;
};

// How far one account has come.
class CloudSaveAccountItem : public Component {
public:
    static void Describe(Description& item);
    void SetInfo(const AccountDocuments& account);

private:
    Ref<Label> _chapterInfo, _levelStage, _gemCount, _coinsCount, _powerNumber;
};

// Asks which progress goes on, when a sign-in has led to a second account. It has no way out but an answer.
class CloudAccountResolutionPopup : public SingletonNonpersistent<CloudAccountResolutionPopup> {
public:
    static void Describe(Description& popup);
    void Show(const AccountDocuments& other, Callback<AccountMergeOption> onCloseCallback);

private:
    void OnStart() override;
    void OnChoiceWanted(const AccountChoiceWantedEvent& wanted);
    void Confirm();

    Ref<Popup> _popup;
    Ref<CloudSaveAccountItem> _currentInfo, _onlineInfo;
    Ref<Toggle> _toggleSelf, _toggleOther;
    Callback<AccountMergeOption> _onCloseCallback;
};

// Shows once the game's data are another account's. Its button starts the game on them.
class CloudSaveRestartGamePopup : public SingletonNonpersistent<CloudSaveRestartGamePopup> {
public:
    static void Describe(Description& popup);
    void ShowPanel();

private:
    void OnStart() override;
    void Resatrt();
    Routine Restart();
    void OnDataLoaded();

    Ref<Popup> _popup;
    BattlePause _pause;  // ends with the battle
};

// Tells the player, once, that the disk takes nothing, and brings the lobby up to date when another device's progress
// has arrived.
class ProgressWatch : public Component {
private:
    void OnStart() override;
    void OnFrame() override;
    void WatchDisk();
    void ReopenStaleLobby();  // a battle is played to its end first
    void OnDataReplaced() { _isStale = true; }

    bool _wasRefusing = false, _isStale = false;
};
