#pragma once
#include "assets/Content.h"

// The game's one T, loaded when it is first asked for. Content without it has a fresh one.
template <class T>
T& SharedAsset(std::string_view path) {
    static Ref<T> held;
    static T fresh;
    if (!held) held = Content::Find<T>(path);
    return held ? *held.Get() : fresh;
}
