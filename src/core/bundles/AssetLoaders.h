#pragma once
#include "core/bundles/AssetRef.h"
#include "scene/WiredEvent.h"

// Makes a template that comes in a bundle, once its own object starts.
class PrefabInstantiator : public Component {
public:
    static void Describe(Description& instantiator);

private:
    void OnStart() override { MakeRoutine(); }
    Routine MakeRoutine();

    std::string _bundleName, _assetName;
    Ref<SceneObject> _root;  // of what is made; none: beside this object
    WiredEvent<> _onFinish;
};

// Shows a picture that comes in a bundle, in the image of its object.
class SpriteLoader : public Component {
public:
    static void Describe(Description& loader);

private:
    void OnStart() override { ShowRoutine(); }
    Routine ShowRoutine();

    std::string _bundleName, _assetName;
};
