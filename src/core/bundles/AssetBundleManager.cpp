/*
 * Chooses a catalogue, then loads and counts the bundles that it lists. A load resolves the name,
 * makes a cache entry, loads the dependencies and only then opens the bundle's own file; a load
 * that finds the entry just raises its count. The cache is shared by the immediate and the waiting
 * loads, so either can meet an entry whose bundle isn't there yet. Giving back the last count
 * drops the entry and gives back its dependencies in turn. Init must come first, since the
 * catalogue, the password and the packaged folder are set there.
 */
#include "core/bundles/AssetBundleManager.h"
#include "core/bundles/Xxtea.h"
#include "platform/Device.h"
#include "store/DataFolder.h"

constexpr std::string_view Suffix = ".bytes";

void AssetBundleManager::Init(std::string_view localVersionFilePath, std::string_view password) {
    _localVersionFileRelativePath = localVersionFilePath;
    _password = password;
    LoadLocalVersionFile();
}

// Takes the updated catalogue unless its number is lower than the packaged one's. With 7 against 9
// the packaged one is used and the folder of the updated file is deleted; with 9 against 9 the
// updated one stays. An updated file that can't be parsed is set aside and the packaged one
// serves. The packaged one has to be sound in any case, even when the updated one would be chosen.
void AssetBundleManager::LoadLocalVersionFile() {
    const std::string updatedFile = GetUpdatedVersionFilePath(),
                      packagedFile = Text(_localVersionFileRelativePath, Suffix);
    std::string bytes;
    std::optional<VersionConfig> updated, packaged;
    if (DataFolder::Read(updatedFile, bytes) && !(updated = VersionConfig::ParseJson(bytes, updatedFile)))
        DataFolder::SetAside(updatedFile);
    if (Content::ReadFile(packagedFile, bytes)) packaged = VersionConfig::ParseJson(bytes, packagedFile);
    if (!packaged) throw std::runtime_error(Text("there is no sound catalogue '", packagedFile, "'"));

    // Kept apart from the chosen catalogue, which may name another folder than the one in the
    // application.
    _packagedRelativePath = packaged->BundleRelativePath;
    const bool isOutdated = updated && updated->VersionNum < packaged->VersionNum;
    if (isOutdated) DataFolder::DeleteFolder(updatedFile.substr(0, updatedFile.rfind('/')));
    _localVersionConfig = updated && !isOutdated ? *updated : *packaged;
}

std::string AssetBundleManager::GetUpdatedVersionFilePath() const {
    return Text(Device::Version(), "/", _localVersionFileRelativePath, Suffix);
}
// The folder comes from the given catalogue and not from the one in use, so an update can ask for
// its paths before it is adopted.
std::string AssetBundleManager::GetUpdatedPath(const BundleInfo& info, const VersionConfig& config) const {
    return Text(Device::Version(), "/", config.BundleRelativePath, "/", info.GetUpdatedBundleName(), Suffix);
}
std::string AssetBundleManager::GetInPackagePath(std::string_view bundleName) const {
    return Text(_packagedRelativePath, "/", bundleName, Suffix);
}

void AssetBundleManager::SaveVersionConfig(VersionConfig config) {
    _localVersionConfig = std::move(config);
    DataFolder::Write(GetUpdatedVersionFilePath(), WriteJson(_localVersionConfig));
}

std::vector<std::string> AssetBundleManager::GetAllBundleNames() const {
    std::vector<std::string> names;
    for (const BundleInfo& info : _localVersionConfig.Bundles) names.push_back(info.Name);
    return names;
}
std::vector<std::string> AssetBundleManager::GetAssetBundleDependency(std::string_view bundleName) const {
    const BundleInfo* info = FindInfo(bundleName);
    return info ? info->Dependency : std::vector<std::string>();
}
uint32_t AssetBundleManager::GetAssetBundleSize(std::string_view bundleName) const {
    const BundleInfo* info = FindInfo(bundleName);
    return info ? info->Size : 0;
}

// With the extension "en", "ui" becomes "ui.en" if some bundle starts with "ui.", and stays "ui"
// otherwise. A name with a dot comes back unchanged, so a resolved name can be resolved again.
std::string AssetBundleManager::GetBundleName(std::string_view bundleName) const {
    const std::string start = Text(bundleName, ".");
    const auto isLocalized = [&](const BundleInfo& info) { return info.Name.starts_with(start); };
    const bool isComplete = bundleName.find('.') != std::string_view::npos ||
                            std::ranges::none_of(_localVersionConfig.Bundles, isLocalized);
    return isComplete ? std::string(bundleName) : start + LocalizeExtension;
}

// Once persistent, an entry stays so and its count no longer moves.
void AssetBundleManager::AssetBundleCache::Retain(bool persistent) {
    Persistent |= persistent;
    if (!Persistent) ++_referenceCount;
}

AssetBundleManager::AssetBundleCache* AssetBundleManager::FindCache(std::string_view name) const {
    const auto found = _assetBundleCache.find(name);
    return found == _assetBundleCache.end() ? nullptr : found->second.get();
}

// Expects no entry of this name, as an existing one would be replaced. The new entry counts its
// first user before the bundle is there.
AssetBundleManager::AssetBundleCache& AssetBundleManager::CacheAssetBundle(const std::string& name, bool persistent) {
    AssetBundleCache& cache = *(_assetBundleCache[name] = std::make_unique<AssetBundleCache>());
    cache.Name = name;
    cache.Retain(persistent);
    return cache;
}

// Reads, decrypts and opens the file. What can't be opened leaves the cache again.
bool AssetBundleManager::Open(AssetBundleCache& cache) {
    const BundleInfo* info = _localVersionConfig.Find(cache.Name);
    const std::string updated = info ? GetUpdatedPath(*info, _localVersionConfig) : "",
                      packaged = GetInPackagePath(cache.Name);
    std::string bytes;
    // An updated copy that exists but can't be read isn't replaced by the packaged one.
    const bool isRead =
        info && (DataFolder::Exists(updated) ? DataFolder::Read(updated, bytes) : Content::ReadFile(packaged, bytes));
    if (isRead && info->Encrypted) bytes = XXTEA::Decrypt(bytes, _password).value_or("");
    if (isRead) cache.Bundle = AssetBundle::Load(cache.Name, bytes);
    if (cache.Bundle) return true;
    Log::Error("the bundle '", cache.Name, "' ", isRead ? "is damaged, or its key is another one" : "can't be read");
    // This destroys the entry, so a caller must not touch it after a false answer.
    Drop(cache.Name);
    return false;
}

// The name must be in the cache; it may belong to the entry itself, which lives until the end of
// this method. The entry leaves the map before its dependencies are given back, so when one of
// them depends on this bundle, the way back finds no entry and ends.
void AssetBundleManager::Drop(const std::string& name) {
    const auto dropped = std::move(_assetBundleCache.extract(name).mapped());
    for (const std::string& dependency : dropped->Dependencies) UnloadAssetBundle(dependency);
}

AssetBundle* AssetBundleManager::LoadAssetBundle(std::string_view bundleName, bool persistent) {
    const std::string name = GetBundleName(bundleName);
    Ref<AssetBundleCache> cache = FindCache(name);
    if (cache) {
        cache->Retain(persistent);
    } else {
        const BundleInfo* info = FindInfo(name);
        if (!info) {
            Log::Warning("Asset bundle loading error! Bundle info not found for name:", name);
            return nullptr;
        }
        if (info->Encrypted && !DataFolder::Exists(GetUpdatedPath(*info, _localVersionConfig))) {
            Log::Error("In package asset bundle cannot be loaded synchronously. Bundle name: ", name);
            return nullptr;
        }
        // Cached before the dependencies load, so that a circle of them ends at this entry.
        // Loading them can also drop the entry, which is why the cache is checked again
        // afterwards.
        cache = CacheAssetBundle(name, persistent);
        for (const std::string& dependency : info->Dependency)
            if (LoadAssetBundle(dependency, persistent) && cache) cache->Dependencies.push_back(dependency);
    }
    // Also opens at once a bundle that LoadAssetBundleAsync has cached but not opened yet.
    return cache && (cache->Bundle || Open(*cache)) ? cache->Bundle.get() : nullptr;
}

LoadAssetBundleOperation AssetBundleManager::LoadAssetBundleAsync(std::string bundleName, bool persistent) {
    const std::string name = GetBundleName(bundleName);
    Ref<AssetBundleCache> cache = FindCache(name);  // empty again when all give it back before it is there
    if (cache) {
        cache->Retain(persistent);
        while (cache && !cache->Bundle) co_await NextFrame();
        co_return cache ? cache->Bundle.get() : nullptr;
    }
    if (!FindInfo(name)) {
        Log::Error("Asset bundle loading asynchronous error! Bundle info not found by name: ", name);
        co_return nullptr;
    }

    cache = CacheAssetBundle(name, persistent);
    // A copy, since the catalogue may be replaced during the waits below.
    const std::vector<std::string> dependencies = GetAssetBundleDependency(name);
    for (const std::string& dependency : dependencies) {
        // Noted before the wait, so that dropping this entry meanwhile gives the dependency back
        // too.
        cache->Dependencies.push_back(dependency);
        if (AssetBundleCache* known = FindCache(GetBundleName(dependency))) {
            // Counted but not waited for, or two bundles that depend on each other would wait
            // forever. It may therefore still be loading when this one opens.
            known->Retain(false);
            continue;
        }
        const Ref<AssetBundle> loaded = co_await LoadAssetBundleAsync(dependency, persistent);
        if (!cache) co_return nullptr;
        // A load that failed holds no count, so there is nothing to give back later.
        if (!loaded) cache->Dependencies.pop_back();
    }
    co_await NextFrame();
    co_return cache && (cache->Bundle || Open(*cache)) ? cache->Bundle.get() : nullptr;
}

AssetBundle* AssetBundleManager::LoadExisting(std::string_view bundleName, bool persistent) {
    AssetBundle* bundle = LoadAssetBundle(bundleName, persistent);
    if (!bundle) Log::Error("Asset bundle not exist with name ", GetBundleName(bundleName));
    return bundle;
}

LoadSceneOperation AssetBundleManager::LoadSceneAsync(std::string bundleName, std::string levelName, bool additive) {
    const std::string path = Text(GetBundleName(bundleName), "/", levelName);
    // Listed before the new scene loads, so that the new one isn't among those unloaded.
    const auto others = additive ? std::vector<Ref<Scene>>() : Scenes::All();
    co_await LoadAssetBundleAsync(bundleName);
    // The scene's path goes without its first folder: "scenes/city" and "Main" give "city/Main".
    const Ref<Scene> scene = co_await Scenes::Load(path.substr(path.find('/') + 1));
    for (const Ref<Scene>& other : others) co_await Scenes::Unload(other);
    co_return scene;
}

void AssetBundleManager::UnloadAssetBundle(std::string_view bundleName, int refCount) {
    AssetBundleCache* cache = FindCache(GetBundleName(bundleName));
    if (!cache || cache->Persistent) return;
    // After two loads the count goes from 2 to 1 to 0, and at 0 the bundle is dropped.
    cache->_referenceCount -= refCount;
    if (!cache->InUse()) Drop(cache->Name);
}

// Removes entries whatever their count. They don't go through Drop, which would change the map
// while erase_if walks it. KeepAssets empties a bundle's list of paths, so its destructor leaves
// the assets in the content, and UnloadUnusedAssets can remove them later.
void AssetBundleManager::UnloadAllAssetBundles(bool unloadAllLoadedObjects, bool includePersistent) {
    std::erase_if(_assetBundleCache, [&](const auto& entry) {
        const AssetBundleCache& cache = *entry.second;
        if (cache.Persistent && !includePersistent) return false;
        if (cache.Bundle && !unloadAllLoadedObjects) _keptAssets.merge(cache.Bundle->KeepAssets());
        return true;
    });
}

// Splits "config/tables/ActivityConfig" into "config/tables" and "ActivityConfig". Without a
// slash, or with the only one in front, it answers false and leaves both empty. The path must not
// be a view of either output string, as these are cleared before it is read.
bool AssetBundleUtils::ResolveAssetPath(std::string_view path, std::string& bundle, std::string& asset) {
    bundle.clear();
    asset.clear();
    const size_t slash = path.rfind('/');
    if (slash == std::string_view::npos || slash == 0) return false;
    bundle = path.substr(0, slash);
    asset = path.substr(slash + 1);
    return true;
}

LoadSceneOperation AssetBundleManager::LoadScene(std::string bundleName, std::string levelName, bool additive) {
    const bool isHeld = LoadAssetBundle(bundleName);
    const LoadSceneOperation loading = LoadSceneAsync(bundleName, std::move(levelName), additive);
    // Given back only after the scene load has begun: the count goes from 1 to 2 in there and back
    // to 1 here. In the other order it would reach 0 and the bundle would be dropped in between.
    if (isHeld) UnloadAssetBundle(bundleName);  // the scene holds it now
    return loading;
}

bool AssetBundleManager::Holds(const std::string& path) const {
    return std::ranges::any_of(_assetBundleCache, [&path](const auto& entry) {
        return entry.second->Bundle && entry.second->Bundle->Holds(path);
    });
}

void AssetBundleManager::UnloadUnusedAssets() {
    for (const std::string& path : std::exchange(_keptAssets, {}))
        if (!Holds(path)) Content::Remove(path);  // unless it is loaded again
}

std::string AssetBundleManager::LoadFile(std::string_view path, bool fromResourcesPath) {
    std::string bytes;
    if (!fromResourcesPath) DataFolder::Read(path, bytes);
    else if (const auto* text = Content::Find<TextAsset>(path)) bytes = text->text;
    return bytes;
}

// For a known bundle only digest, size and encryption are taken over; its dependencies and the
// catalogue's version number stay as they are.
void AssetBundleManager::UpdateLocalVersionConfig(const BundleInfo& downloadedBundle) {
    VersionConfig config = _localVersionConfig;
    if (BundleInfo* known = config.Find(downloadedBundle.Name)) {
        known->MD5 = downloadedBundle.MD5;
        known->Size = downloadedBundle.Size;
        known->Encrypted = downloadedBundle.Encrypted;
    } else {
        config.Bundles.push_back(downloadedBundle);
    }
    SaveVersionConfig(std::move(config));
}
