#pragma once
#include "core/bundles/AssetBundleManager.h"

// How far an update or a verification has come.
struct UpdateInfo {
    std::string bundleName;                          // empty when it is about the whole
    uint32_t bundleSizeUpdated = 0, bundleSize = 0;  // bytes
    uint32_t totalSizeUpdated = 0, totalSize = 0;
    int numBundleUpdated = 0, numBundle = 0;  // a verification counts positions, from 1
};

// Fetches bundles that are new or changed from a server, checks them, and has the AssetBundleManager use them from then
// on.
class AssetBundleUpdate : public MonoSingleton<AssetBundleUpdate> {
public:
    // Https only; ".bytes" is added. The bundles lie beside that file.
    void CheckUpdate(std::string_view remoteVersionFileUrl);
    void StartUpdating() { _updatingPermitted = true; }  // once OnUpdateNeeded has told how much there is to fetch
    bool NeedUpdate() const;
    int CountToUpdate() const { return static_cast<int>(_updateList.size()); }

    void CheckHotfixBundles(std::string_view remoteVersionFileUrl);  // verifies, and updates when something is damaged
    bool VerifyLocalBundles();  // against the catalogue that was fetched last; marks the damaged

    Event<uint32_t> OnUpdateNeeded;  // in bytes
    Event<const UpdateInfo&> OnOneUpdateStart, OnOneUpdated, OnAllUpdated, OnUpdateFailed, OnOneVerifying,
        OnOneVerified;

private:
    void ResetUpdateStatusFields();
    Routine FetchRoutine();
    Routine DownloadRoutine();
    void MakeUpdateList();
    bool IsUpToDate(const BundleInfo& info) const;
    void UseRemoteVersionConfig();
    void FinishUpdate(bool succeed);
    void StopUpdate();
    UpdateInfo Progress(const BundleInfo& info, uint32_t bundleSizeUpdated) const;

    std::string _remoteVersionFileURL;
    std::optional<VersionConfig> _remoteVersionConfig;
    std::vector<BundleInfo> _updateList;
    size_t _updatingIndex = 0;  // the next one to fetch
    uint32_t _totalSizeUpdated = 0, _totalSize = 0;
    int _numBundlesUpdated = 0;
    bool _updatingPermitted = false;
    std::vector<Routine> _routines;
};
