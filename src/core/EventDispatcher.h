#pragma once
#include "scene/Time.h"
#include <typeindex>

// The game's news, by type. Who has some says so: EventDispatcher::DispatchEvent(OnTaskCompleteEvent{id}).
// Who wants to hear them adds itself, and is left out once it is destroyed:
//     EventDispatcher::Of<OnTaskCompleteEvent>().Add<&TaskIcon::OnTaskComplete>(this);
// A sender whose news are not for everybody keeps a dispatcher of its own, with Send and Hearing.
class EventDispatcher {
public:
    template <class TEvent>
    static Event<const TEvent&>& Of() {
        static auto& handlers = *new Event<const TEvent&>;
        return handlers;
    }
    template <class TEvent> static void DispatchEvent(const TEvent& event) { Raise(Of<TEvent>(), event); }
    static int Timestamp() { return _timestamp; }  // of the latest event: real milliseconds, which wrap round

    template <class TEvent> Event<const TEvent&>& Hearing() {
        std::shared_ptr<void>& handlers = _own[typeid(TEvent)];
        if (!handlers) handlers = std::make_shared<Event<const TEvent&>>();
        return *static_cast<Event<const TEvent&>*>(handlers.get());
    }
    template <class TEvent> void Send(const TEvent& event) { Raise(Hearing<TEvent>(), event); }

private:
    template <class TEvent> static void Raise(const Event<const TEvent&>& handlers, const TEvent& event) {
        _timestamp = static_cast<int>(static_cast<long long>(Time::Real() * 1000));
        handlers.Raise(event);
    }

    static inline int _timestamp = 0;
    std::map<std::type_index, std::shared_ptr<void>> _own;
};
