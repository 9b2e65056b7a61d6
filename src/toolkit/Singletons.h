#pragma once
#include "scene/Scenes.h"

// A component that can be found by its type at once: all that exist are listed, so nobody has to search the scenes.
template <class T>
class ListedComponent : public Component {
protected:
    ListedComponent() { All().push_back(this); }
    ~ListedComponent() override { std::erase(All(), this); }

    static T* FindActive() {
        for (Component* component : All())
            if (component->Object().IsActiveInScene() && !component->Object().IsDying())
                return static_cast<T*>(component);
        return nullptr;
    }

private:
    static std::vector<Component*>& All() {
        static auto& all = *new std::vector<Component*>;  // outlives the templates, which hold components too
        return all;
    }
};

// A component of which a scene has one: GridManager::Instance(). It is empty while no such scene is loaded, and never
// that of a dying scene when the next one's is there. A second one in the same scene lives on unnoticed.
template <class T>
class SingletonNonpersistent : public ListedComponent<T> {
public:
    static T* Instance() {
        if (_instance && !_instance->Object().IsDying()) return _instance;
        if (T* living = ListedComponent<T>::FindActive()) _instance = living;
        return _instance;
    }

protected:
    // Heirs with a wake of their own call it first.
    void OnWake() override {
        if (!_instance) _instance = static_cast<T*>(this);
    }

private:
    static inline Ref<T> _instance;
};

// A component that the game makes when it is first asked for, and keeps through all scenes. Only while the game closes
// is it empty. One that stands in a scene is kept when it wakes; later ones are destroyed.
template <class T>
class SingletonPersistent : public ListedComponent<T> {
public:
    static T* Instance() {
        if (!World::IsPlaying()) return nullptr;
        if (!_instance) _instance = ListedComponent<T>::FindActive();
        if (!_instance) _instance = Scenes::Kept().AddChild(std::string(TypeName<T>())).template Add<T>();
        return _instance;
    }

private:
    void OnWake() override {  // an heir's own wake replaces it: that one is only found, not kept
        if (!_instance) {
            _instance = static_cast<T*>(this);
            Scenes::Keep(this->Object());
        } else if (_instance != this) {
            Destroy(this->Object());
        }
    }

    static inline Ref<T> _instance;
};

namespace Utilities {

// The last one that woke. It goes when the game closes.
template <class T>
class StaticInstance : public Component {
public:
    static T* Instance() { return _instance; }

protected:
    void OnWake() override { _instance = static_cast<T*>(this); }
    void OnQuit() override {
        _instance = nullptr;
        Destroy(Object());
    }

private:
    static inline Ref<T> _instance;
};

// The first one that woke; later ones are destroyed.
template <class T>
class Singleton : public StaticInstance<T> {
protected:
    void OnWake() override {
        if (this->Instance()) Destroy(this->Object());
        else StaticInstance<T>::OnWake();
    }
};

template <class T>
class PersistentSingleton : public Singleton<T> {
protected:
    void OnWake() override {
        Singleton<T>::OnWake();
        if (this->Instance() == this) Scenes::Keep(this->Object());
    }
};

}
