#pragma once
#include "base/Event.h"

// The game's news, by type. Who has some says so: EventDispatcher::DispatchEvent(OnTaskCompleteEvent{id}).
// Who wants to hear them adds itself, and is left out once it is destroyed:
//     EventDispatcher::Of<OnTaskCompleteEvent>().Add<&TaskIcon::OnTaskComplete>(this);
struct EventDispatcher {
    template <class TEvent>
    static Event<const TEvent&>& Of() {
        static auto& handlers = *new Event<const TEvent&>;
        return handlers;
    }
    template <class TEvent> static void DispatchEvent(const TEvent& event) { Of<TEvent>().Raise(event); }
};
