#include "toolkit/EzPool.h"
#include "base/Random.h"

void EzPoolObject::Describe(Description& object) {
    object.Fields<&EzPoolObject::OnReturnToPool>();
    object.Operations<static_cast<void (EzPoolObject::*)()>(&EzPoolObject::ReturnToPool)>();
}

void EzPoolObject::ReturnToPool() {
    ReturnToPool(true);
    OnReturnToPool.Raise();
}

void EzPoolObject::ReturnToPool(bool deactivate) {
    if (pool) pool->AddToPool(this, deactivate);
    else Destroy(Object());
}

void EzPool::Describe(Description& pool) {
    pool.Fields<&EzPool::_maxObjectCount, &EzPool::_startingPoolSize, &EzPool::_maxIdleCount, &EzPool::_poolObject>();
}

static void PutBelow(SceneObject& parent, SceneObject& object) {
    if (object.Parent() != &parent) object.SetParentKeepingPlace(parent);
}

void EzPool::OnStart() {
    for (int i = 0; i < _startingPoolSize; ++i) AddToPool(nullptr);
}

EzPoolObject* EzPool::Take(SceneObject* parent) {
    if (_maxObjectCount > 0 && _currentAliveObjectCount + 1 >= _maxObjectCount) return nullptr;
    while (!_pool.empty() && !_pool.back()) _pool.pop_back();  // somebody destroyed it
    if (_pool.empty()) AddToPool(nullptr);
    EzPoolObject& copy = *_pool.back();
    _pool.pop_back();
    copy._isIdle = false;
    if (_maxObjectCount > 0) ++_currentAliveObjectCount;
    const Scene* scene = parent ? nullptr : Object().GetInParents<Scene>();
    PutBelow(parent ? *parent : scene ? scene->Object() : World::Current().Root(), copy.Object());
    return &copy;
}

void EzPool::AddToPool(EzPoolObject* newPoolObject, bool deactivate) {
    EzPoolObject& copy = newPoolObject ? *newPoolObject : MakeCopy();
    if (copy._isIdle) return;  // given back twice
    if (newPoolObject && _maxObjectCount > 0) --_currentAliveObjectCount;
    copy._isIdle = true;
    copy.pool = this;
    copy.Object().SetActive(!deactivate);
    if (_maxIdleCount > 0 && std::ssize(_pool) >= _maxIdleCount) return Destroy(copy.Object());
    if (newPoolObject) PutBelow(Object(), copy.Object());
    _pool.emplace_back(copy);
}

EzPoolObject& EzPool::MakeCopy() {
    if (_poolObject.empty()) throw std::runtime_error(Text("the pool '", Object().name, "' has no template"));
    const int count = static_cast<int>(_poolObject.size());
    return _poolObject[count < 2 ? 0 : static_cast<size_t>(Random::Below(count))].Make(Object());
}

void EZPoolManager::Describe(Description& manager) { manager.Fields<&EZPoolManager::_uniquePoolsDictionary>(); }
EzPool& EZPoolManager::GetUniquePool(const UniqueKey& uniqueKey) {
    return *Instance()->_uniquePoolsDictionary.GetValue(uniqueKey);
}
