#include "base/Event.h"
#include "base/Log.h"
#include <algorithm>

std::vector<HandlerList::Handler>& HandlerList::Writable() {
    if (!_handlers) _handlers = std::make_shared<std::vector<Handler>>();
    // Being raised: leave that list alone.
    else if (_handlers.use_count() > 1) _handlers = std::make_shared<std::vector<Handler>>(*_handlers);
    return *_handlers;
}

void HandlerList::Report(std::string_view handler, const std::exception& error) {
    if (handler.ends_with(']')) {  // a signature: "... [Operation = &Wall::OnHeal]"
        handler.remove_suffix(1);
        handler.remove_prefix(handler.rfind('&') + 1);
    }
    Log::Error("the handler ", handler, " failed: ", error.what());
}

void HandlerList::Add(const Handler& handler) {
    auto& handlers = Writable();
    if (handlers.size() == handlers.capacity())
        std::erase_if(handlers, [](const Handler& old) { return old.IsDead(); });
    handlers.push_back(handler);
}

void HandlerList::Remove(const Handler& handler) {
    if (!_handlers) return;
    auto& handlers = Writable();
    const auto found = std::ranges::find_if(handlers, [&](const Handler& known) { return known.IsSame(handler); });
    if (found != handlers.end()) handlers.erase(found);
}

void HandlerList::RemoveEach(const Handler& handler) {
    if (_handlers) std::erase_if(Writable(), [&](const Handler& known) { return known.IsSame(handler); });
}

size_t HandlerList::Count() const {
    return _handlers ? static_cast<size_t>(
                           std::ranges::count_if(*_handlers, [](const Handler& handler) { return !handler.IsDead(); }))
                     : 0;
}
