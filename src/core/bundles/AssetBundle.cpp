/*
 * Packs named files into one string, and puts the files of such a string into the shared content
 * for as long as the bundle lives. Load parses the whole string first, so damaged input gives null
 * before the content is touched. The constructor then stores the files and notes their paths
 * without ending, and the destructor removes what is still noted.
 */
#include "core/bundles/AssetBundle.h"

// After the first line come the files: a line with name and size, then the bytes.
constexpr std::string_view FirstLine = "bundle 1\n";

std::string AssetBundle::Pack(const Files& files) {
    std::string packed(FirstLine);
    for (const auto& [name, bytes] : files) Append(packed, Text(name, " ", bytes.size(), "\n", bytes));
    return packed;
}

static bool Unpack(std::string_view packed, AssetBundle::Files& files) {
    if (!packed.starts_with(FirstLine)) return false;
    packed.remove_prefix(FirstLine.size());
    while (!packed.empty()) {
        // The size follows the last blank of the line, so a name may contain blanks: "my file.txt
        // 2" gives "my file.txt" and 2.
        const size_t end = packed.find('\n'), blank = packed.rfind(' ', end);
        size_t size = 0;
        if (end == std::string_view::npos || blank == std::string_view::npos ||
            !ParseNumber(packed.substr(blank + 1, end - blank - 1), size))
            return false;
        // Compared by subtraction, as end + 1 + size could overflow.
        if (size > packed.size() - end - 1) return false;
        files.emplace(packed.substr(0, blank), packed.substr(end + 1, size));
        packed.remove_prefix(end + 1 + size);
    }
    return true;
}

std::unique_ptr<AssetBundle> AssetBundle::Load(std::string name, std::string_view packed) {
    Files files;
    if (!Unpack(packed, files)) return nullptr;
    return std::unique_ptr<AssetBundle>(new AssetBundle(std::move(name), std::move(files)));
}

AssetBundle::AssetBundle(std::string name, Files files) : _name(std::move(name)) {
    for (auto& [file, bytes] : files) {
        const std::string path = Text(_name, "/", file);
        _paths.insert(path.substr(0, path.rfind('.')));
        Content::Put(path, std::move(bytes));
    }
}

AssetBundle::~AssetBundle() {
    for (const std::string& path : _paths) Content::Remove(path);
}
