#pragma once
#include "base/Text.h"
#include <vector>

// What the game has to say to its developers: Log::Warning("Cell ", row, " has no neighbours").
namespace Log {
enum class Level { Info, Warning, Error };

void Write(Level level, std::string line);

// All lines go there from now on, without their tags. A file that is full takes the place of "<path>.old".
void OpenFile(std::string path, size_t mostBytes = 1 << 20);
void ShowFrom(Level level);  // on the terminal; warnings unless told otherwise

template <class... Parts> void Info(const Parts&... parts) { Write(Level::Info, Text(parts...)); }
template <class... Parts> void Warning(const Parts&... parts) { Write(Level::Warning, Text(parts...)); }
template <class... Parts> void Error(const Parts&... parts) { Write(Level::Error, Text(parts...)); }

// While it lives, lines come here instead of the console.
class Capture {
public:
    Capture();
    ~Capture();
    Capture(const Capture&) = delete;
    Capture& operator=(const Capture&) = delete;

    std::vector<std::string> lines;
    std::vector<Level> levels;  // of each line
    bool Has(std::string_view line) const;

private:
    Capture* _outer;
};
}
