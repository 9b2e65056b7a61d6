#include "base/Log.h"
#include "base/BoundedFile.h"
#include <algorithm>
#include <cstdio>
#include <mutex>
#include <optional>
#include <utility>

static std::mutex mutex;  // workers may log too
static Log::Capture* capture = nullptr;

static Log::Level shownFrom = Log::Level::Warning;
static auto& file = *new std::optional<BoundedFile>;  // outlives whoever logs while the program ends

static std::string WithoutStyleTags(std::string line) {
    for (const char* tag : {"<color=", "</color>", "<size=", "</size>", "<b>", "</b>"})
        for (size_t start; (start = line.find(tag)) != std::string::npos;)
            line.erase(start, std::min(line.find('>', start), line.size()) - start + 1);
    return line;
}

// What a server says may hold commands for a terminal.
static std::string WithoutControls(std::string line) {
    for (size_t i = 0; i < line.size(); ++i) {
        const bool isLong = line[i] == '\xC2' && i + 1 < line.size() && static_cast<unsigned char>(line[i + 1]) < 0xA0;
        if (isLong) line.erase(i, 1);
        if (isLong || line[i] == '\x7F' || (line[i] >= 0 && line[i] < ' ' && line[i] != '\n')) line[i] = '?';
    }
    return line;
}

void Log::OpenFile(std::string path, size_t mostBytes) {
    const std::lock_guard lock(mutex);
    file.emplace(std::move(path), mostBytes);
}

void Log::ShowFrom(Level level) {
    const std::lock_guard lock(mutex);
    shownFrom = level;
}

void Log::Write(Level level, std::string line) {
    line = WithoutControls(std::move(line));
    const std::lock_guard lock(mutex);
    if (capture) {
        capture->lines.push_back(std::move(line));
        capture->levels.push_back(level);
        return;
    }
    static constexpr const char* names[] = {"", "warning: ", "error: "};
    line = Text(names[static_cast<int>(level)], WithoutStyleTags(std::move(line)));
    if (level >= shownFrom) std::fprintf(stderr, "%s\n", line.c_str());
    if (file) file->Add(line);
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
