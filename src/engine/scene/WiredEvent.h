#pragma once
#include "base/Event.h"
#include "base/Log.h"
#include "scene/SceneObject.h"

struct Binding {
    Ref<Component> target;
    const Operation* operation = nullptr;
};
// "@Holder/Bell.Ring": a path from the template's root, and an operation that one of the components there describes.
Binding FindBinding(const Node& node, Reading& reading, const std::type_info& signature);

// An event that templates bind: "OnPlaceEvent": ["@.ShowTails"].
// Bound operations run first, on inactive objects too, and stay when all other handlers are removed.
template <class... Args>
class WiredEvent : public Event<Args...> {
public:
    void Raise(Args... args) const {
        const auto bound = _bound;  // an operation may destroy whoever holds this event
        const Event<Args...> others = *this;
        for (const auto& [target, operation] : bound) {
            if (!target) continue;
            try {
                if (*operation->signature == typeid(void()))
                    reinterpret_cast<void (*)(void*)>(operation->call)(target.Get());
                else reinterpret_cast<void (*)(void*, Args...)>(operation->call)(target.Get(), args...);
            } catch (const std::exception& error) {
                HandlerList::Report(Text(target->Type().name, ".", operation->name), error);
            }
        }
        others.Raise(args...);
    }

    friend void ReadValue(WiredEvent& event, const Node& node, Reading& reading) {
        event._bound.clear();
        for (const Node& item : node.items)
            if (const Binding binding = FindBinding(item, reading, typeid(void(Args...))); binding.operation)
                event._bound.push_back(binding);
    }
    friend void WriteValue(const WiredEvent& event, Node& node, const Writing&) {
        WriteLiteral(node, Text(event._bound.size()));
    }

private:
    std::vector<Binding> _bound;
};
