#pragma once
#include "base/Ref.h"

// Something to be done later for somebody, and forgotten with him: {this, [this] { Close(); }}. An empty one does
// nothing.
template <class... Args>
class Callback {
public:
    Callback() = default;
    Callback(Tracked* owner, std::function<void(Args...)> action) : _owner(owner), _action(std::move(action)) {}
    explicit operator bool() const { return _owner && _action; }
    void operator()(Args... args) const {
        if (!*this) return;
        const auto action = _action;  // it may replace itself
        action(args...);
    }

private:
    Ref<Tracked> _owner;
    std::function<void(Args...)> _action;
};
