#pragma once
#include "base/Ref.h"
#include <bit>
#include <exception>
#include <memory>
#include <type_traits>

// Who wants to hear of an event. The same for all kinds of them, so that each costs little to compile.
class HandlerList {
public:
    struct Handler {
        void* target;
        Lifetime life;
        void (*call)();       // in truth void(*)(void* target, long long bound, Args...)
        long long bound = 0;  // a value that came with the handler and belongs to its identity
        bool IsDead() const { return target && life.IsOver(); }
        bool IsSame(const Handler& other) const {  // a new object may stand where a dead one was
            return target == other.target && life.Key() == other.life.Key() && call == other.call &&
                   bound == other.bound;
        }
    };

    void Add(const Handler& handler);
    void Remove(const Handler& handler);  // one of them
    void RemoveEach(const Handler& handler);
    void Clear() { _handlers.reset(); }
    size_t Count() const;
    std::shared_ptr<const std::vector<Handler>> Snapshot() const { return _handlers; }
    static void Report(std::string_view handler, const std::exception& error);
    template <auto Operation> static const char* Signature() { return __PRETTY_FUNCTION__; }  // has its name

private:
    std::vector<Handler>& Writable();
    std::shared_ptr<std::vector<Handler>> _handlers;  // shared with the raises that are under way, with nobody else
};

// Tells whoever asked that something happened: OnHealEvent.Add<&Wall::OnHeal>(this).
// Handlers run at once, in the order they were added, over a snapshot: they may add, remove, raise again or
// destroy anything, the event included. Handlers of destroyed targets are skipped and forgotten; one that throws is
// logged and stops neither the others nor whoever raised the event.
// A handler is known by its target, its operation and the value bound to it, if any:
//     button.OnClick.Add<&ShopPanel::OnSlot>(this, 2) calls OnSlot(2).
template <class... Args>
class Event {
public:
    template <auto Operation, class Target> void Add(Target* target) { _handlers.Add(For<Operation>(target)); }
    template <auto Operation, class Target> void Remove(Target* target) { _handlers.Remove(For<Operation>(target)); }
    // However often it was added.
    template <auto Operation, class Target> void RemoveEach(Target* target) {
        _handlers.RemoveEach(For<Operation>(target));
    }
    template <auto Operation, class Target, class Bound> void Add(Target* target, Bound bound) {
        _handlers.Add(For<Operation>(target, bound));
    }
    template <auto Operation, class Target, class Bound> void Remove(Target* target, Bound bound) {
        _handlers.Remove(For<Operation>(target, bound));
    }
    template <auto Function> void Add() { _handlers.Add({nullptr, {}, Caller<Function, void, void>()}); }
    template <auto Function> void Remove() { _handlers.Remove({nullptr, {}, Caller<Function, void, void>()}); }
    void RemoveAll() { _handlers.Clear(); }
    size_t Count() const { return _handlers.Count(); }

    void Raise(Args... args) const {
        const auto snapshot = _handlers.Snapshot();
        if (!snapshot) return;
        for (const auto& handler : *snapshot)
            if (!handler.IsDead()) Run(handler, args...);
    }

private:
    using Call = void(void*, long long, Args...);

    static void Run(const HandlerList::Handler& handler, Args... args) {
        reinterpret_cast<Call*>(handler.call)(handler.target, handler.bound, args...);
    }

    template <auto Operation, class Target>
    static HandlerList::Handler For(Target* target) {
        return {target, target->Life(), Caller<Operation, Target, void>()};
    }
    template <auto Operation, class Target, class Bound>
    static HandlerList::Handler For(Target* target, Bound bound) {
        static_assert(std::is_integral_v<Bound> || std::is_enum_v<Bound>,
                      "a number or an enumeration member can be bound");
        return {target, target->Life(), Caller<Operation, Target, Bound>(), static_cast<long long>(bound)};
    }

    template <auto Operation, class Target, class Bound>
    static auto Caller() {  // a handler may ignore what it is told
        Call* call = [](void* target, [[maybe_unused]] long long bound, Args... args) {
            try {
                if constexpr (std::is_void_v<Target>) {
                    if constexpr (std::is_invocable_v<decltype(Operation), Args...>) Operation(args...);
                    else Operation();
                } else if constexpr (!std::is_void_v<Bound>) {
                    if constexpr (std::is_invocable_v<decltype(Operation), Target*, Args..., Bound>)
                        (static_cast<Target*>(target)->*Operation)(args..., static_cast<Bound>(bound));
                    else (static_cast<Target*>(target)->*Operation)(static_cast<Bound>(bound));
                } else if constexpr (std::is_invocable_v<decltype(Operation), Target*, Args...>)
                    (static_cast<Target*>(target)->*Operation)(args...);
                else (static_cast<Target*>(target)->*Operation)();
            } catch (const std::exception& error) {
                HandlerList::Report(HandlerList::Signature<Operation>(), error);
            }
        };
        return reinterpret_cast<void (*)()>(call);
    }

    HandlerList _handlers;
};
