#include "core/bundles/AssetLoaders.h"
#include "render/Sprite.h"
#include "ui/Graphic.h"

void PrefabInstantiator::Describe(Description& instantiator) {
    instantiator.Fields<&PrefabInstantiator::_bundleName, &PrefabInstantiator::_assetName, &PrefabInstantiator::_root,
                        &PrefabInstantiator::_onFinish>();
}

Routine PrefabInstantiator::MakeRoutine() {
    AssetBundleAutoReleaser::AutoReleaseAssetBundle(Object(), _bundleName);
    const Ref<TemplateFile> file =
        co_await AssetBundleManager::Instance().LoadAssetAsync<TemplateFile>(_bundleName, _assetName);
    if (!file) co_return;
    file->Make(_root ? *_root : *Object().Parent());
    _onFinish.Raise();
}

void SpriteLoader::Describe(Description& loader) {
    loader.Fields<&SpriteLoader::_bundleName, &SpriteLoader::_assetName>();
}

Routine SpriteLoader::ShowRoutine() {
    AssetBundleAutoReleaser::AutoReleaseAssetBundle(Object(), _bundleName);
    const Ref<Sprite> sprite = co_await AssetBundleManager::Instance().LoadAssetAsync<Sprite>(_bundleName, _assetName);
    if (auto* image = Get<Image>(); image && sprite) image->sprite = sprite;
}
