#pragma once
#include "base/Names.h"
#include <cassert>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <vector>

// The number of one life. It is compared, never counted, so remembering something costs nothing.
class Lifetime {
public:
    bool IsOver() const { return _slot == 0 || (*_current)[_slot] != _number; }
    uint64_t Key() const { return static_cast<uint64_t>(_number) << 32 | _slot; }  // no other life ever has the same

    static Lifetime Begin();
    void End();

private:
    static std::vector<uint32_t>* const _current;  // the number that is alive in each slot
    uint32_t _slot = 0;
    uint32_t _number = 0;
};

// Whatever others may remember: scene objects, components, data assets.
class Tracked {
public:
    Tracked() : _life(Lifetime::Begin()) {}
    Tracked(const Tracked&) = delete;
    Tracked& operator=(const Tracked&) = delete;
    virtual ~Tracked() { _life.End(); }

    const Lifetime& Life() const { return _life; }

protected:
    void EndLife() { _life.End(); }  // every Ref turns empty, though the memory may stay a moment longer

private:
    Lifetime _life;
};

[[noreturn]] void ThrowEmptyRef(std::string_view type);

// Remembers something that may be destroyed meanwhile; it then tests as empty, and using it throws. T needs only be
// declared.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : _target(target) {
        if (target) _life = target->Life();
    }
    Ref(T& target) : Ref(&target) {}
    template <class Other>
        requires std::convertible_to<Other*, T*>
    Ref(const Ref<Other>& other) : Ref(other.Get()) {}

    T* Get() const { return _life.IsOver() ? nullptr : _target; }
    operator T*() const { return Get(); }
    T* operator->() const {
        if (_life.IsOver()) [[unlikely]]
            ThrowEmptyRef(typeName<T>);
        return _target;
    }
    T& operator*() const { return *operator->(); }

private:
    T* _target = nullptr;
    Lifetime _life;
};

// for (Ball& ball : Living(_balls)) leaves out those that are gone. The list may grow or shrink meanwhile.
template <class T>
class Living {
public:
    explicit Living(const std::vector<Ref<T>>& list) : _list(list) {}
    explicit Living(const std::vector<Ref<T>>&& list) = delete;  // a loop would outlive it: name the list first
    struct Iterator {
        const std::vector<Ref<T>>& list;
        size_t at;
        T& operator*() const { return *list[at].Get(); }
        void operator++() { ++at; }
        bool operator!=(std::nullptr_t) {
            while (at < list.size() && !list[at]) ++at;
            return at < list.size();
        }
    };
    Iterator begin() const { return {_list, 0}; }
    std::nullptr_t end() const { return nullptr; }

private:
    const std::vector<Ref<T>>& _list;
};
