/*
 * Brings the bundles in the data folder up to a remote catalogue. FetchRoutine gets the catalogue,
 * lists what has to be fetched, announces the size and waits for permission; then up to six
 * DownloadRoutines work through the list together, sharing its index and the totals. The new
 * catalogue is taken into use only when the listed bundles are there, so until then loads go by
 * the old one. VerifyLocalBundles checks the files against the last fetched catalogue and marks
 * damaged ones so that the next check fetches them again.
 */
#include "core/bundles/AssetBundleUpdate.h"
#include "net/Http.h"
#include "store/DataFolder.h"

constexpr size_t MaxDownloader = 6;
constexpr float RemoteVersionLoadTimeOut = 5;  // seconds
constexpr float BundleLoadTimeOut = 60;

static const VersionConfig& InUse() { return AssetBundleManager::Instance().LocalVersionConfig(); }

static bool CheckByteMd5(std::string_view bytes, std::string_view md5) { return BundleInfo::EncryptMD5(bytes) == md5; }

static bool VerifyDownloadedFile(const std::string& file, std::string_view md5) {
    std::string bytes;
    return DataFolder::Read(file, bytes) && CheckByteMd5(bytes, md5);
}

// Ends a check that is still running, since both would work on the same list and totals.
void AssetBundleUpdate::CheckUpdate(std::string_view remoteVersionFileUrl) {
    StopUpdate();
    _remoteVersionFileURL = Text(remoteVersionFileUrl, ".bytes");
    _routines.push_back(FetchRoutine());
}

void AssetBundleUpdate::ResetUpdateStatusFields() {
    _updateList.clear();
    _updatingIndex = 0;
    _totalSizeUpdated = _totalSize = 0;
    _numBundlesUpdated = 0;
    // Permission counts for one check, and has to be given after this reset.
    _updatingPermitted = false;
}

Routine AssetBundleUpdate::FetchRoutine() {
    ResetUpdateStatusFields();
    if (!_remoteVersionFileURL.starts_with("https://")) {
        Log::Error("'", _remoteVersionFileURL, "' is no safe address for bundles");
        co_return FinishUpdate(false);
    }

    const HttpReply reply =
        co_await Http::Send({.address = _remoteVersionFileURL, .seconds = RemoteVersionLoadTimeOut});
    auto fetched = reply.IsSuccess() ? VersionConfig::ParseJson(reply.body, _remoteVersionFileURL) : std::nullopt;
    if (!fetched || !fetched->HasAllDigests()) co_return FinishUpdate(false);
    _remoteVersionConfig = std::move(fetched);
    if (!NeedUpdate()) co_return FinishUpdate(true);
    MakeUpdateList();
    // With nothing to fetch, the catalogue is taken over without asking for permission.
    if (_updateList.empty()) co_return UseRemoteVersionConfig();
    OnUpdateNeeded.Raise(_totalSize);
    co_await Until([this] { return _updatingPermitted; });
    // Three bundles get three routines, and twenty get six.
    for (size_t i = 0; i < std::min(_updateList.size(), MaxDownloader); ++i) _routines.push_back(DownloadRoutine());
}

// A higher remote number asks for an update: 8 against 7 does, 7 against 7 doesn't. Once
// VerifyLocalBundles has set NeedFixBundles, the numbers no longer matter.
bool AssetBundleUpdate::NeedUpdate() const {
    return _remoteVersionConfig && (InUse().VersionNum < _remoteVersionConfig->VersionNum || InUse().NeedFixBundles);
}

void AssetBundleUpdate::MakeUpdateList() {
    for (const BundleInfo& info : _remoteVersionConfig->Bundles) {
        if (IsUpToDate(info)) continue;
        _updateList.push_back(info);
        _totalSize += info.Size;
    }
}

bool AssetBundleUpdate::IsUpToDate(const BundleInfo& info) const {
    const AssetBundleManager& manager = AssetBundleManager::Instance();
    // Being there is enough, as DownloadRoutine moves a file to this path only after its digest
    // has matched.
    if (DataFolder::Exists(manager.GetUpdatedPath(info, *_remoteVersionConfig))) return true;
    const BundleInfo* known = InUse().Find(info.Name);
    // An updated copy that the new catalogue looks for in another folder is fetched again.
    return known && known->MD5 == info.MD5 && !DataFolder::Exists(manager.GetUpdatedPath(*known, InUse()));
}

// Fetches one after the other, as long as there are any.
Routine AssetBundleUpdate::DownloadRoutine() {
    while (_updatingIndex < _updateList.size()) {
        // The index moves on before the first wait, so that no two routines take the same bundle.
        const BundleInfo info = _updateList[_updatingIndex++];
        // Fetched under a name of its own first, so that a broken or wrong file doesn't appear at
        // the path that IsUpToDate looks at.
        const std::string file = AssetBundleManager::Instance().GetUpdatedPath(info, *_remoteVersionConfig),
                          part = file + ".tmp";
        const std::string folder = _remoteVersionFileURL.substr(0, _remoteVersionFileURL.rfind('/') + 1);
        OnOneUpdateStart.Raise(Progress(info, 0));

        const HttpReply reply = co_await Http::Send({.address = Text(folder, info.GetUpdatedBundleName(), ".bytes"),
                                                     .seconds = BundleLoadTimeOut,
                                                     .mostBytes = info.Size,
                                                     .toFile = part});
        const bool isSound = reply.IsSuccess() && VerifyDownloadedFile(part, info.MD5) && DataFolder::Move(part, file);
        // A successful reply counts even if its file turns out wrong. After a failed request the
        // size is added to the event alone, and the shared total stays as it was.
        if (reply.IsSuccess()) _totalSizeUpdated += info.Size;
        if (!isSound) {
            DataFolder::Delete(part);
            if (reply.IsSuccess()) StopUpdate();  // the server's files don't belong together
            UpdateInfo failure = Progress(info, info.Size);
            if (!reply.IsSuccess()) failure.totalSizeUpdated += info.Size;
            // After a failed request just this routine ends, while the others go on. Bundles that
            // have been moved to their final path stay there, so a later check for the same
            // catalogue skips them.
            co_return OnUpdateFailed.Raise(failure);
        }
        ++_numBundlesUpdated;
        OnOneUpdated.Raise(Progress(info, info.Size));
    }
    // Each routine that runs out of bundles comes here, but the number is complete for the last to
    // finish: of two routines with one bundle each, the first sees 1 and the second 2.
    if (_numBundlesUpdated == CountToUpdate()) UseRemoteVersionConfig();
}

// Merges the remote catalogue into the one in use, so bundles that it doesn't name stay listed. It
// must not run before the listed bundles are fetched, as from then on their paths are worked out
// from the new entries.
void AssetBundleUpdate::UseRemoteVersionConfig() {
    VersionConfig config = InUse();
    config.VersionNum = _remoteVersionConfig->VersionNum;
    config.BundleRelativePath = _remoteVersionConfig->BundleRelativePath;
    config.NeedFixBundles = false;
    for (const BundleInfo& info : _remoteVersionConfig->Bundles) {
        if (BundleInfo* known = config.Find(info.Name)) *known = info;
        else config.Bundles.push_back(info);
    }
    AssetBundleManager::Instance().SaveVersionConfig(std::move(config));
    FinishUpdate(true);
}

void AssetBundleUpdate::FinishUpdate(bool succeed) {
    // The two ones stand where Progress puts the fetched bytes and the size of a bundle, so that
    // share reads as complete.
    const UpdateInfo info{"", 1, 1, _totalSizeUpdated, _totalSize, _numBundlesUpdated, CountToUpdate()};
    (succeed ? OnAllUpdated : OnUpdateFailed).Raise(info);
}

void AssetBundleUpdate::StopUpdate() {
    for (Routine& routine : _routines) routine.Stop();
    _routines.clear();
}

UpdateInfo AssetBundleUpdate::Progress(const BundleInfo& info, uint32_t bundleSizeUpdated) const {
    return {info.Name,  bundleSizeUpdated,  info.Size,      _totalSizeUpdated,
            _totalSize, _numBundlesUpdated, CountToUpdate()};
}

void AssetBundleUpdate::CheckHotfixBundles(std::string_view remoteVersionFileUrl) {
    if (!VerifyLocalBundles()) CheckUpdate(remoteVersionFileUrl);
}

// Without a fetched catalogue there is nothing to compare with, and the answer is true. Otherwise
// it reads the file that a load would take, the updated copy before the packaged one, and compares
// its digest with the remote entry.
bool AssetBundleUpdate::VerifyLocalBundles() {
    if (!_remoteVersionConfig) return true;
    AssetBundleManager& manager = AssetBundleManager::Instance();
    VersionConfig config = InUse();
    bool isAllSound = true;
    UpdateInfo progress{.numBundle = static_cast<int>(_remoteVersionConfig->Bundles.size())};
    for (const BundleInfo& info : _remoteVersionConfig->Bundles) {
        progress.bundleName = info.Name;
        ++progress.numBundleUpdated;
        OnOneVerifying.Raise(progress);
        const std::string updated = manager.GetUpdatedPath(info, config);
        std::string bytes;
        const bool isThere = DataFolder::Exists(updated)
                                 ? DataFolder::Read(updated, bytes)
                                 : Content::ReadFile(manager.GetInPackagePath(info.Name), bytes);
        if (isThere && !CheckByteMd5(bytes, info.MD5)) {
            isAllSound = false;
            DataFolder::Delete(updated);  // or it would count as fetched
            // An emptied digest no longer matches in IsUpToDate, so the bundle is listed again
            // even if the packaged copy was the damaged one.
            if (BundleInfo* known = config.Find(info.Name)) known->MD5.clear();
        }
        OnOneVerified.Raise(progress);
    }
    // Saved with the catalogue, so the need for repair outlasts a restart until
    // UseRemoteVersionConfig clears it.
    config.NeedFixBundles |= !isAllSound;
    if (!isAllSound) manager.SaveVersionConfig(std::move(config));
    return isAllSound;
}
