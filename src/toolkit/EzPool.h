#pragma once
#include "scene/WiredEvent.h"
#include "toolkit/Singletons.h"
#include "toolkit/UniqueKey.h"

// On every object that comes from a pool: it knows the way back.
class EzPoolObject : public Component {
public:
    static void Describe(Description& object);
    void ReturnToPool();                 // switched off; tells OnReturnToPool
    void ReturnToPool(bool deactivate);  // destroyed when its pool is gone

    Ref<class EzPool> pool;  // the last one that it was in
    WiredEvent<> OnReturnToPool;

private:
    friend class EzPool;
    bool _isIdle = false;
};

// Keeps copies of templates ready, switched off and below its own object, so that short-lived things are taken and
// given back instead of made and destroyed.
class EzPool : public Component {
public:
    static void Describe(Description& pool);

    // Still switched off: who takes it places it and switches it on. Empty when the limit is reached.
    // Without a parent it comes to the top of the pool's scene.
    template <class T> T* GetPoolObject(SceneObject* parent = nullptr) {
        const EzPoolObject* copy = Take(parent);
        return copy ? copy->Get<T>() : nullptr;
    }
    void AddToPool(EzPoolObject* newPoolObject, bool deactivate = true);  // none: makes a new one
    void SetPoolObject(std::vector<Template<EzPoolObject>> templates) { _poolObject = std::move(templates); }

private:
    void OnStart() override;
    EzPoolObject* Take(SceneObject* parent);
    EzPoolObject& MakeCopy();

    int _maxObjectCount = 0;  // one fewer than this may be out at once; 0: any number
    int _startingPoolSize = 0;
    int _maxIdleCount = 0;                            // what comes back beyond it is destroyed; 0: any number
    std::vector<Template<EzPoolObject>> _poolObject;  // a new copy is of any of them
    int _currentAliveObjectCount = 0;                 // out at the moment; only counted when there is a limit
    std::vector<Ref<EzPoolObject>> _pool;             // the last one is the next to go
};

// The pools of a scene that are found by key.
class EZPoolManager : public SingletonNonpersistent<EZPoolManager> {
public:
    static void Describe(Description& manager);
    static EzPool& GetUniquePool(const UniqueKey& uniqueKey);

private:
    UniqueKeyDictionary<Ref<EzPool>> _uniquePoolsDictionary;
};
