#pragma once
#include "base/Description.h"
#include "base/Name.h"
#include "base/Ref.h"
#include "base/Vector.h"
#include "scene/SceneMemory.h"
#include <functional>

class SceneObject;
class Tween;
template <class T> class Task;
using Routine = Task<void>;

// One ability of an object in the scene. A game's class derives from it and declares the steps it needs.
// Its first fields share a cache line with what stands here: what thousands are asked for in every frame belongs there.
class alignas(64) Component : public Tracked, public InSceneMemory {
public:
    SceneObject& Object() const { return *_object; }
    const Description& Type() const { return *_type; }
    template <class T> T* Get() const;  // another component of the same object
    template <class T> T& GetOrAdd() const;
    Vector WorldPosition() const;

    void SetEnabled(bool isEnabled);
    bool IsEnabled() const { return _isEnabled; }  // its own switch
    bool IsRunning() const { return _turn != 0; }  // enabled, on an active object

protected:
    Tween After(float seconds, std::function<void()> action);  // game time; forgotten when this component is gone
    Tween AfterReal(float seconds, std::function<void()> action);

private:
    // The steps of its life, in this order. Only the most derived one runs. What a base class wants to share with
    // its heirs it declares again as protected.
    virtual void OnWake() {}  // once, inside the call that makes it or first activates its object
    virtual void OnEnable() {}
    virtual void OnStart() {}  // once, before its first frame and before the next fixed step
    virtual void OnFixedStep();
    virtual void OnFrame();
    virtual void OnLateFrame();  // after routines and tweens
    virtual void OnDisable() {}
    virtual void OnDestroy() {}  // only if it ever woke
    virtual void OnQuit() {}     // the game closes; everything still stands

    virtual void OnShow(class Sight&) const {}  // whenever a picture is made, parents first: what is to be seen of it

    friend class SceneObject;
    friend class Sight;
    friend class World;
    friend void Destroy(Component&);
    SceneObject* _object = nullptr;
    const Description* _type = nullptr;
    uint32_t _turn = 0;  // its place among the running ones; 0 while it rests
    bool _isEnabled = true, _isAwake = false, _isStarted = false, _isDying = false;
    bool _hasFixedStep = true, _hasFrame = true, _hasLateFrame = true;  // until the empty ones above say otherwise
};

// A thing in the scene: a place, a name, components, and children that it owns.
class SceneObject final : public Tracked, public InSceneMemory {
public:
    static void Describe(Description& object);

    std::string name;
    Name layer, tag;  // whom a pick or a touch may find
    // What thousands are asked for in every frame lies on one cache line, down to _isActiveInScene.
    alignas(64) Vector position;  // within the parent, like the next two
    Vector scale{1, 1, 1};
    Rotation rotation;

    Vector WorldPosition() const;
    Rotation WorldRotation() const;
    Vector WorldScale() const;  // along its own axes
    void SetWorldPosition(Vector place);
    void SetWorldRotation(Rotation turned);
    Vector ToWorld(Vector place) const;       // of a place within this object
    Vector ToLocal(Vector worldPlace) const;  // as a child of this object would name that place
    Vector Right() const { return WorldRotation().Turn({1, 0, 0}); }
    Vector Up() const { return WorldRotation().Turn({0, 1, 0}); }
    Vector Forward() const { return WorldRotation().Turn({0, 0, 1}); }

    SceneObject* Parent() const { return _parent; }
    size_t SiblingIndex() const;
    void SetSiblingIndex(size_t index);              // what is too large means the last one
    bool IsChildOf(const SceneObject& other) const;  // at any depth, or the same
    const std::vector<std::unique_ptr<SceneObject>>& Children() const { return _children; }
    const std::vector<std::unique_ptr<Component>>& Components() const { return _components; }
    SceneObject& AddChild(std::string name);
    void SetParent(SceneObject& parent);              // keeps position, rotation and scale within the parent
    void SetParentKeepingPlace(SceneObject& parent);  // keeps its place, turn and size in the world

    void SetActive(bool isActive);
    bool IsActive() const { return _isActive; }                // its own flag
    bool IsActiveInScene() const { return _isActiveInScene; }  // and that of all its parents
    bool IsDying() const;                 // destroyed, itself or a parent, though its last frame still runs
    int Rests() const { return _rests; }  // how often it was switched off; its routines end with that

    template <class T> T& Add() { return static_cast<T&>(Add(DescriptionOf<T>(), std::make_unique<T>())); }
    Component& Add(const Description& type, std::unique_ptr<Component> component);

    template <class T> T* Get() const {
        for (const auto& component : _components)
            if (auto* found = dynamic_cast<T*>(component.get())) return found;
        return nullptr;
    }
    template <class T> T* GetInParents() const {
        for (const SceneObject* object = this; object; object = object->_parent)
            if (T* found = object->Get<T>()) return found;
        return nullptr;
    }
    template <class T> T* GetInChildren(bool onlyActive = true) const {  // itself first
        if (onlyActive && !_isActiveInScene) return nullptr;
        if (T* found = Get<T>()) return found;
        for (const auto& child : _children)
            if (T* found = child->GetInChildren<T>(onlyActive)) return found;
        return nullptr;
    }
    template <class T> std::vector<Ref<T>> GetAllInChildren(bool onlyActive = true) const {
        std::vector<Ref<T>> all;
        AddAllInChildren(all, onlyActive);
        return all;
    }
    SceneObject* FindChild(std::string_view path) const;  // "Holder/Fight"; an empty path is itself
    void DestroyChildren();

private:
    friend class Component;
    friend class World;
    friend class TemplateFile;
    friend void Destroy(SceneObject&);
    friend void Destroy(Component&);
    friend void DestroyNow(SceneObject&);
    void Attach(std::unique_ptr<SceneObject> child);
    std::unique_ptr<SceneObject> Detach();
    // Its last steps run: there is no way back.
    bool IsEnding() const { return _isEnding || (_parent && _parent->IsEnding()); }
    void ApplyActivity();  // wakes, enables and disables whatever the flags now ask for
    void Collect(std::vector<Ref<Component>>& changed);
    void EndLives();
    template <class T> void AddAllInChildren(std::vector<Ref<T>>& all, bool onlyActive) const {
        if (onlyActive && !_isActiveInScene) return;
        for (const auto& component : _components)
            if (auto* found = dynamic_cast<T*>(component.get())) all.emplace_back(found);
        for (const auto& child : _children) child->AddAllInChildren(all, onlyActive);
    }

    Ref<SceneObject> _parent;
    bool _isActive = true, _isActiveInScene = false, _isDying = false, _isEnding = false;
    int _rests = 0;
    std::vector<std::unique_ptr<SceneObject>> _children;
    std::vector<std::unique_ptr<Component>> _components;
};

template <class T> T* Component::Get() const { return _object->Get<T>(); }
template <class T> T& Component::GetOrAdd() const {
    T* known = Get<T>();
    return known ? *known : _object->Add<T>();
}
inline Vector Component::WorldPosition() const { return _object->WorldPosition(); }

// Out of its parent's children at once; its last steps run, and every Ref turns empty, at the end of the frame.
void Destroy(SceneObject& object);
void Destroy(Component& component);  // only this one; it rests at once
void DestroyAfter(SceneObject& object, float gameSeconds);
// Last steps and empty Refs at once. Its memory still stays until the end of the frame.
void DestroyNow(SceneObject& object);
