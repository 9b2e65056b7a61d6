#include "base/Log.h"
#include <algorithm>
#include <cstdio>
#include <mutex>
#include <utility>

static std::mutex mutex;    // workers may log too
static Log::Capture* capture = nullptr;

void Log::Write(Level level, std::string line) {
    const std::lock_guard lock(mutex);
    if (capture) {
        capture->lines.push_back(std::move(line));
        capture->levels.push_back(level);
        return;
    }
    static constexpr const char* names[] = {"", "warning: ", "error: "};
    std::fprintf(stderr, "%s%s\n", names[static_cast<int>(level)], line.c_str());
}

Log::Capture::Capture() {
    const std::lock_guard lock(mutex);
    _outer = std::exchange(capture, this);
}
Log::Capture::~Capture() {
    const std::lock_guard lock(mutex);
    capture = _outer;
}
bool Log::Capture::Has(std::string_view line) const { return std::ranges::find(lines, line) != lines.end(); }
