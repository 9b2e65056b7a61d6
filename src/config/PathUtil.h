#pragma once
#include <string_view>

// Paths of the content: "config/tables/WaveConfig" has the root "config/tables" and the file name "WaveConfig".
namespace PathUtil {
inline std::string_view GetFileName(std::string_view path) { return path.substr(path.rfind('/') + 1); }
inline std::string_view GetRoot(std::string_view path) { return path.substr(0, path.find('/', path.find('/') + 1)); }
inline std::string ReplaceRoot(std::string_view path, std::string_view targetRoot) {
    if (path.empty() || targetRoot.empty()) return std::string(path);
    const std::string_view rest = path.substr(GetRoot(path).size());  // with its "/"
    return std::string(targetRoot).append(rest == "/" ? "" : rest);
}
}
