#include "base/Log.h"
#include <algorithm>
#include <cstdio>
#include <mutex>
#include <utility>

static std::mutex mutex;  // workers may log too
static Log::Capture* capture = nullptr;

static Log::Level shownFrom = Log::Level::Warning;

static struct {
    std::FILE* stream = nullptr;
    std::string* path = new std::string;  // outlives whoever logs while the program ends
    size_t mostBytes = 0;
} file;

static void Reopen() {
    if (file.stream) std::fclose(file.stream);
    file.stream = std::fopen(file.path->c_str(), "ae");
}

static void Keep(const std::string& line) {
    if (!file.stream) return;
    std::fputs(line.c_str(), file.stream);
    std::fflush(file.stream);
    if (std::ftell(file.stream) < static_cast<long>(file.mostBytes)) return;
    std::rename(file.path->c_str(), Text(*file.path, ".old").c_str());
    Reopen();
}

static std::string WithoutStyleTags(std::string line) {
    for (const char* tag : {"<color=", "</color>", "<size=", "</size>", "<b>", "</b>"})
        for (size_t start; (start = line.find(tag)) != std::string::npos;)
            line.erase(start, std::min(line.find('>', start), line.size()) - start + 1);
    return line;
}

void Log::OpenFile(std::string path, size_t mostBytes) {
    const std::lock_guard lock(mutex);
    *file.path = std::move(path);
    file.mostBytes = mostBytes;
    Reopen();
}

void Log::ShowFrom(Level level) {
    const std::lock_guard lock(mutex);
    shownFrom = level;
}

void Log::Write(Level level, std::string line) {
    const std::lock_guard lock(mutex);
    if (capture) {
        capture->lines.push_back(std::move(line));
        capture->levels.push_back(level);
        return;
    }
    static constexpr const char* names[] = {"", "warning: ", "error: "};
    line = Text(names[static_cast<int>(level)], WithoutStyleTags(std::move(line)), "\n");
    if (level >= shownFrom) std::fputs(line.c_str(), stderr);
    Keep(line);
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
