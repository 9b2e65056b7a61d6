#pragma once

SceneObject& SingletonRoot();  // the active object "SingletonRoot", which outlives all scenes

// A service that is a component. It is made when it is first asked for, or stands in a scene; then it moves below the
// root.
template <class T>
class MonoSingleton : public Component {
public:
    static T& Instance() {
        if (!_instance) _instance = SingletonRoot().AddChild(std::string(TypeName<T>())).template Add<T>();
        return *_instance;
    }
    void Dispose() { Destroy(Object()); }

protected:
    virtual void Init() {}  // once it is the one

private:
    void OnWake() override {
        if (_instance) return Log::Error("Singleton duplicated class:", TypeName<T>());
        _instance = static_cast<T*>(this);
        Object().SetParent(SingletonRoot());
        Init();
    }

    static inline Ref<T> _instance;
};

// A service that is a plain object, made when it is first asked for. It can own handlers and callbacks, and ends with
// the world.
template <class T>
class Singleton : public Tracked {
public:
    static T& Instance() {
        if (!_instance) {
            _instance = new T;
            World::AtEnd([] { delete std::exchange(_instance, nullptr); });
        }
        return *_instance;
    }

private:
    static inline T* _instance = nullptr;
};
