#pragma once
#include "core/bundles/AssetBundleManager.h"

// One asset, named by a text: "ui/icons" is icons in the bundle ui. "ui/icons*" is icons with its sub-assets, in the
// bundle ui/icons. Each load counts as a use; with the last one released the bundle is given back.
class AssetRef : public Tracked {
public:
    static AssetRef* Parse(std::string_view content);  // the same one for the same text; none without a "/"
    static void ReleaseAll();
    void Release(bool force = false);  // one use, or all

    const std::string& AssetBundlePath() const { return _assetBundlePath; }
    const std::string& AssetName() const { return _assetName; }
    int RefCounter() const { return _refCounter; }
    template <class T> T* TryGetCache() const { return dynamic_cast<T*>(_asset.Get()); }

    template <class T> T* Load() {
        ++_refCounter;
        if (T* known = KnownAs<T>()) return known;
        T* loaded = AssetBundleManager::Instance().LoadAsset<T>(_assetBundlePath, _assetName);
        _asset = loaded;
        CountBundleLoad();
        return loaded;
    }
    template <class T> LoadAssetOperation<T> LoadAsync() {
        ++_refCounter;
        if (T* known = KnownAs<T>()) co_return known;
        const Ref<T> loaded = co_await AssetBundleManager::Instance().LoadAssetAsync<T>(_assetBundlePath, _assetName);
        _asset = loaded;
        CountBundleLoad();
        co_return loaded;
    }
    template <class T> std::vector<Ref<T>> LoadAllSubAssets() {
        ++_refCounter;
        const auto loaded = AssetBundleManager::Instance().LoadAssetWithSubAssets<T>(_assetBundlePath, _assetName);
        CountBundleLoad();
        return loaded;
    }
    LoadSceneOperation LoadScene(bool additive);  // its bundle at once
    LoadSceneOperation LoadSceneAsync(bool additive);

private:
    template <class T> T* KnownAs() const {
        T* known = TryGetCache<T>();
        if (_asset && !known)
            Log::Error("AssetRef load type error! Bundle:", _assetBundlePath, ", Asset:", _assetName,
                       ", Type:", TypeName<T>());
        return known;
    }
    void CountBundleLoad();  // if there was one

    std::string _assetBundlePath, _assetName;
    Ref<Asset> _asset;
    int _refCounter = 0;   // uses not yet released
    int _bundleLoads = 0;  // that it made and has to give back
};

// Counts loads of bundles made for somebody, and gives them all back at once.
class AssetBundleRecorder {
public:
    void RecordAssetBundle(std::string_view assetBundleName);
    void UnloadAll();

private:
    std::map<std::string, int> _loadedAssetBundles;
};

// Gives back what was loaded for its object once that is destroyed.
class AssetBundleAutoReleaser : public Component {
public:
    static void AutoReleaseAssetBundle(SceneObject& object, std::string_view assetBundleName);

private:
    void OnDestroy() override { _assetBundleRecorder.UnloadAll(); }
    AssetBundleRecorder _assetBundleRecorder;
};
