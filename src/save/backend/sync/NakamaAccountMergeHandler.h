#pragma once
#include "save/backend/session/NakamaServer.h"

class DataManager;

// Shows the player what the other account has saved, and keeps that at hand until the server has merged the two.
class NakamaAccountMergeHandler : public INakamaAccountMergeHandler {
public:
    NakamaAccountMergeHandler(DataManager& dataManager, IDataConfigurator& configurator)
        : _dataManager(dataManager), _configurator(configurator) {}

    Task<AccountMergeOption> MergeAccounts(SharedClient newClient) override;
    const NakamaHttp::StorageObjects& OtherStorage() const { return _otherStorage; }

private:
    std::vector<std::unique_ptr<ServerBaseData>> GetServerData() const;
    void OnMergeConflict();

    DataManager& _dataManager;
    IDataConfigurator& _configurator;
    NakamaHttp::StorageObjects _otherStorage;
    std::optional<AccountMergeOption> _selectedOption;
};
