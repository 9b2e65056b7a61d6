#include "base/Event.h"
#include "base/Log.h"
#include <algorithm>

std::vector<HandlerList::Handler>& HandlerList::Writable() {
    if (!_handlers) _handlers = std::make_shared<std::vector<Handler>>();
    else if (_handlers.use_count() > 1) _handlers = std::make_shared<std::vector<Handler>>(*_handlers);    // being raised: leave that list alone
    return *_handlers;
}

void HandlerList::Report(const std::exception& error) { Log::Error("a handler failed: ", error.what()); }

void HandlerList::Add(const Handler& handler) {
    auto& handlers = Writable();
    if (handlers.size() == handlers.capacity()) std::erase_if(handlers, [](const Handler& old) { return old.IsDead(); });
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
    return _handlers ? static_cast<size_t>(std::ranges::count_if(*_handlers, [](const Handler& handler) { return !handler.IsDead(); })) : 0;
}
