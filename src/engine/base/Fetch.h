#pragma once
#include <cstdint>

// A pass over thousands of things that lie scattered in memory asks for the next ones while it works on others. Nothing
// is read yet, so any address will do.
inline void Fetch(const void* thing, unsigned lines = 1) {
    for (unsigned line = 0; line < lines; ++line)
        __builtin_prefetch(reinterpret_cast<const void*>(reinterpret_cast<uintptr_t>(thing) + 64 * line));
}
