#include "core/bundles/AssetRef.h"

namespace {
struct AssetRefCache : Singleton<AssetRefCache> {
    std::map<std::string, AssetRef, std::less<>> byText;
};
}

static auto& References() { return AssetRefCache::Instance().byText; }

AssetRef* AssetRef::Parse(std::string_view content) {
    if (const auto known = References().find(content); known != References().end()) return &known->second;
    const size_t slash = content.rfind('/');
    if (slash == std::string_view::npos) return nullptr;

    const bool hasSubAssets = content.ends_with('*');
    AssetRef& made = References()[std::string(content)];
    made._assetName = content.substr(slash + 1, content.size() - slash - 1 - hasSubAssets);
    made._assetBundlePath = content.substr(0, hasSubAssets ? content.size() - 1 : slash);
    return &made;
}

void AssetRef::CountBundleLoad() { _bundleLoads += AssetBundleManager::Instance().IsLoaded(_assetBundlePath); }

LoadSceneOperation AssetRef::LoadScene(bool additive) {
    ++_refCounter;
    const LoadSceneOperation loading = AssetBundleManager::Instance().LoadScene(_assetBundlePath, _assetName, additive);
    CountBundleLoad();
    return loading;
}

LoadSceneOperation AssetRef::LoadSceneAsync(bool additive) {
    ++_refCounter;
    const Ref<Scene> scene =
        co_await AssetBundleManager::Instance().LoadSceneAsync(_assetBundlePath, _assetName, additive);
    CountBundleLoad();
    co_return scene;
}

void AssetRef::Release(bool force) {
    _refCounter = force ? 0 : std::max(_refCounter - 1, 0);
    if (_refCounter > 0) return;
    _asset = nullptr;
    if (const int loads = std::exchange(_bundleLoads, 0))
        AssetBundleManager::Instance().UnloadAssetBundle(_assetBundlePath, loads);
}

void AssetRef::ReleaseAll() {
    for (auto& [content, reference] : References()) reference.Release(true);
}

void AssetBundleRecorder::RecordAssetBundle(std::string_view assetBundleName) {
    ++_loadedAssetBundles[std::string(assetBundleName)];
}
void AssetBundleRecorder::UnloadAll() {
    for (const auto& [name, count] : std::exchange(_loadedAssetBundles, {}))
        if (World::IsPlaying()) AssetBundleManager::Instance().UnloadAssetBundle(name, count);
}

void AssetBundleAutoReleaser::AutoReleaseAssetBundle(SceneObject& object, std::string_view assetBundleName) {
    auto* releaser = object.Get<AssetBundleAutoReleaser>();
    (releaser ? *releaser : object.Add<AssetBundleAutoReleaser>())
        ._assetBundleRecorder.RecordAssetBundle(assetBundleName);
}
