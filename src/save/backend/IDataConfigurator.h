#pragma once
#include "save/backend/ServerBaseData.h"
#include "toolkit/Callback.h"

class NakamaManager;

// Whose progress goes on when a sign-in brings a second account.
enum class AccountMergeOption { KeepCurrent, KeepOther, Cancel };

template <class T>
const T* FirstOf(const std::vector<const ServerBaseData*>& documents) {
    for (const ServerBaseData* document : documents)
        if (const T* found = dynamic_cast<const T*>(document)) return found;
    return nullptr;
}

// What a game hands to the backend: its documents, and the two screens that a change of account needs.
class IDataConfigurator {
public:
    virtual ~IDataConfigurator() = default;

    virtual void InstallData(NakamaManager& nakamaManager) = 0;  // a CreateData for each document
    // The other account's documents last only for the call. The callback is called once.
    virtual void OpenCloudSaveSelectAccountPopUp(const std::vector<const ServerBaseData*>& otherData,
                                                 Callback<AccountMergeOption> closeCallback) = 0;
    virtual void ReloadGame() = 0;  // its data were replaced
    virtual void OnDataLoaded(bool isReloading) = 0;
};
