#pragma once
#include "core/Singletons.h"
#include "core/bundles/AssetBundle.h"
#include "core/bundles/VersionConfig.h"
#include "scene/Scenes.h"

// Results of loads that take their time: wait with co_await, or ask IsRunning and Answer. A load that fails has an
// empty one.
using LoadAssetBundleOperation = Task<Ref<AssetBundle>>;
template <class T> using LoadAssetOperation = Task<Ref<T>>;
template <class T> using LoadMultiAssetsOperation = Task<std::vector<Ref<T>>>;
using LoadSceneOperation = Task<Ref<Scene>>;

// Loads the bundles of the catalogue, with those that they depend on. Each load counts once and is given back with
// UnloadAssetBundle; with the last one the bundle goes, and all assets that came from it. Persistent bundles stay.
// The bundles lie in the application; a newer copy in the data folder, brought by a remote update, comes first.
class AssetBundleManager : public MonoSingleton<AssetBundleManager> {
public:
    using MonoSingleton::Init;
    // "assetpack/vc"; throws when there is no sound catalogue.
    void Init(std::string_view localVersionFilePath, std::string_view password);

    int VersionNumber() const { return _localVersionConfig.VersionNum; }
    std::vector<std::string> GetAllBundleNames() const;
    bool AssetBundleExists(std::string_view bundleName) const { return FindInfo(bundleName); }
    std::vector<std::string> GetAssetBundleDependency(std::string_view bundleName) const;
    uint32_t GetAssetBundleSize(std::string_view bundleName) const;

    AssetBundle* LoadAssetBundle(std::string_view bundleName, bool persistent = false);
    LoadAssetBundleOperation LoadAssetBundleAsync(std::string bundleName, bool persistent = false);
    // Or being loaded.
    bool IsLoaded(std::string_view bundleName) const { return FindCache(GetBundleName(bundleName)); }
    bool Holds(const std::string& path) const;  // whether a loaded one has brought this asset
    void UnloadAssetBundle(std::string_view bundleName, int refCount = 1);
    void UnloadAllAssetBundles(bool unloadAllLoadedObjects, bool includePersistent);

    template <class T> T* LoadAsset(std::string_view bundleName, std::string_view assetName) {
        const AssetBundle* bundle = LoadAssetBundle(bundleName);
        T* asset = bundle ? bundle->LoadAsset<T>(assetName) : nullptr;
        if (bundle && !asset) Log::Warning("Asset loading failed bundle:", bundleName, ", asset:", assetName);
        return asset;
    }
    template <class T> std::vector<Ref<T>> LoadAllAssets(std::string_view bundleName, bool persistent = false) {
        const AssetBundle* bundle = LoadExisting(bundleName, persistent);
        return bundle ? bundle->LoadAllAssets<T>() : std::vector<Ref<T>>();
    }
    template <class T> std::vector<Ref<T>> LoadAssetWithSubAssets(std::string_view bundleName,
                                                                  std::string_view assetName) {
        const AssetBundle* bundle = LoadExisting(bundleName, false);
        return bundle ? bundle->LoadAssetWithSubAssets<T>(assetName) : std::vector<Ref<T>>();
    }

    template <class T> LoadAssetOperation<T> LoadAssetAsync(std::string bundleName, std::string assetName) {
        const Ref<AssetBundle> bundle = co_await LoadAssetBundleAsync(bundleName);
        T* asset = bundle ? bundle->LoadAsset<T>(assetName) : nullptr;
        if (!asset) Log::Error("Asset loading failed bundle:", bundleName, ", asset:", assetName);
        co_return asset;
    }
    template <class T> LoadMultiAssetsOperation<T> LoadAllAssetsAsync(std::string bundleName) {
        const Ref<AssetBundle> bundle = co_await LoadAssetBundleAsync(bundleName);
        co_return bundle ? bundle->LoadAllAssets<T>() : std::vector<Ref<T>>();
    }
    template <class T> LoadMultiAssetsOperation<T> LoadAssetWithSubAssetsAsync(std::string bundleName,
                                                                               std::string assetName) {
        const Ref<AssetBundle> bundle = co_await LoadAssetBundleAsync(bundleName);
        auto assets = bundle ? bundle->LoadAssetWithSubAssets<T>(assetName) : std::vector<Ref<T>>();
        if (assets.empty()) Log::Error("Asset loading failed bundle:", bundleName, ", asset:", assetName);
        co_return assets;
    }
    // From a bundle below "scenes"
    LoadSceneOperation LoadSceneAsync(std::string bundleName, std::string levelName, bool additive);
    LoadSceneOperation LoadScene(std::string bundleName, std::string levelName, bool additive);  // its bundle at once
    void UnloadUnusedAssets();  // those that have stayed behind when their bundles went
    // Of the data folder, or a text of the content by its path without ending. Empty when there is none.
    static std::string LoadFile(std::string_view path, bool fromResourcesPath);

    // For the remote update.
    void UpdateLocalVersionConfig(const BundleInfo& downloadedBundle);
    const VersionConfig& LocalVersionConfig() const { return _localVersionConfig; }
    void SaveVersionConfig(VersionConfig config);  // to be used from now on, and at the next start
    std::string GetUpdatedPath(const BundleInfo& info, const VersionConfig& config) const;  // in the data folder
    std::string GetInPackagePath(std::string_view bundleName) const;                        // in the content

    // Players have the tables in bundles alone. Tests and tools read the files that those are packed from.
    static inline bool bringsTables = false;

    // "en": whoever asks for "ui" gets "ui.en", when there are such bundles.
    static inline std::string LocalizeExtension;

private:
    // A bundle that is loaded or being loaded.
    struct AssetBundleCache : Tracked {
        void Retain(bool persistent);
        bool InUse() const { return _referenceCount > 0 || Persistent; }

        std::string Name;
        std::unique_ptr<AssetBundle> Bundle;    // empty until it is there
        std::vector<std::string> Dependencies;  // that were loaded for it, once each
        bool Persistent = false;
        int _referenceCount = 0;
    };

    void LoadLocalVersionFile();
    std::string GetUpdatedVersionFilePath() const;
    std::string GetBundleName(std::string_view bundleName) const;
    const BundleInfo* FindInfo(std::string_view bundleName) const {
        return _localVersionConfig.Find(GetBundleName(bundleName));
    }

    AssetBundleCache* FindCache(std::string_view name) const;
    AssetBundleCache& CacheAssetBundle(const std::string& name, bool persistent);
    bool Open(AssetBundleCache& cache);
    void Drop(const std::string& name);
    AssetBundle* LoadExisting(std::string_view bundleName, bool persistent);

    std::string _localVersionFileRelativePath, _password;
    VersionConfig _localVersionConfig;
    std::string _packagedRelativePath;  // the folder of the bundles in the application
    std::map<std::string, std::unique_ptr<AssetBundleCache>, std::less<>> _assetBundleCache;  // by resolved name
    std::set<std::string> _keptAssets;                                                        // paths
};

struct AssetBundleUtils {
    // Split at the last "/"
    static bool ResolveAssetPath(std::string_view path, std::string& bundle, std::string& asset);
};
