#include "store/DataFolder.h"
#include "base/Log.h"
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <set>
#include <unistd.h>

namespace files = std::filesystem;
constexpr const char* DataMark = ".data-folder";

static std::string dataFolder;
static int dataOpenings = 0;

static files::path Canonical(const files::path& path) {
    std::error_code error;
    return files::weakly_canonical(path, error);
}

void DataFolder::Open(std::string path) {
    std::error_code error;
    files::create_directories(path, error);
    const files::path whole = Canonical(path);
    const char* home = std::getenv("HOME");
    const bool isOurs = files::exists(whole / DataMark, error);
    const bool isNobodys =
        files::is_empty(whole, error) && !error && whole != whole.root_path() && whole != Canonical(home ? home : "/");
    if (!isOurs && !isNobodys)
        throw std::runtime_error(
            Text("'", path, "' is no folder for saved games: it can't be made, or there are other things in it"));

    dataFolder = whole.string();
    ++dataOpenings;
    if (!isOurs && !Write(DataMark, "Saved games lie here. The game may delete everything in this folder.\n"))
        throw std::runtime_error(Text("nothing can be written to '", path, "'"));
}

const std::string& DataFolder::Path() { return dataFolder; }
int DataFolder::Openings() { return dataOpenings; }

std::string DataFolder::PathOf(std::string_view name) {
    if (dataFolder.empty()) return "";  // tools have none
    bool isInside = !name.empty() && name.find('\0') == std::string_view::npos;
    for (const files::path& part : files::path(name))
        isInside &= part != ".." && part != "." && part != "/" && !part.empty();
    if (!isInside) Log::Error("'", name, "' is no name in the data folder");
    return isInside ? Text(dataFolder, "/", name) : "";
}

// For the log, which must not show the ids that some folders are named after.
static std::string OwnName(std::string_view name) { return files::path(name).filename().string(); }

bool DataFolder::Exists(std::string_view name) {
    std::error_code error;
    const std::string path = PathOf(name);
    return !path.empty() && files::exists(path, error);
}

static bool ReadAll(int file, std::string& bytes) {
    bytes.clear();
    char part[65536];
    ssize_t length = 0;
    while ((length = read(file, part, sizeof part)) > 0) bytes.append(part, static_cast<size_t>(length));
    return length == 0;
}

bool DataFolder::Read(std::string_view name, std::string& bytes) {
    const std::string path = PathOf(name);
    if (path.empty()) return false;
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0 && (errno == ENOENT || errno == ENOTDIR)) return false;
    const bool isRead = file >= 0 && ReadAll(file, bytes);
    if (file >= 0) close(file);
    if (!isRead) SetAside(name);
    return isRead;
}

static bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t length = write(file, bytes.data(), bytes.size());
        if (length < 0) return false;
        bytes.remove_prefix(static_cast<size_t>(length));
    }
    return fsync(file) == 0;
}

bool DataFolder::Write(std::string_view name, std::string_view bytes, bool onlyForOwner) {
    const std::string path = PathOf(name);
    if (path.empty()) return false;
    std::error_code error;
    files::create_directories(files::path(path).parent_path(), error);

    const std::string beside = path + ".temp";
    unlink(beside.c_str());  // a crash may have left one, with other rights
    const int file = open(beside.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, onlyForOwner ? 0600 : 0644);
    bool isWritten = file >= 0 && WriteAll(file, bytes);
    if (file >= 0) isWritten &= close(file) == 0;
    if (isWritten && rename(beside.c_str(), path.c_str()) == 0) return true;
    Log::Error("'", OwnName(name), "' can't be written: ", std::strerror(errno));
    unlink(beside.c_str());
    return false;
}

bool DataFolder::Delete(std::string_view name) {
    std::error_code error;
    const std::string path = PathOf(name);
    return !path.empty() && !files::is_directory(path, error) && files::remove(path, error);
}

bool DataFolder::DeleteFolder(std::string_view name) {
    std::error_code error;
    const std::string path = PathOf(name);
    return !path.empty() && files::remove_all(path, error) > 0 && !error;  // links go, not what they lead to
}

bool DataFolder::Move(std::string_view from, std::string_view to) {
    std::error_code error;
    const std::string source = PathOf(from), target = PathOf(to);
    if (source.empty() || target.empty()) return false;
    files::create_directories(files::path(target).parent_path(), error);
    files::rename(source, target, error);
    return !error;
}

void DataFolder::SetAside(std::string_view name) {
    const bool isMoved = Move(name, Text(name, ".broken"));
    Log::Error("'", OwnName(name), "' can't be read",
               isMoved ? Text(" and was set aside as '", OwnName(name), ".broken'") : "");
}

std::vector<std::string> DataFolder::List(std::string_view name) {
    std::set<std::string> names;
    std::error_code error;
    const std::string path = name.empty() ? dataFolder : PathOf(name);
    if (path.empty()) return {};
    for (const auto& entry : files::recursive_directory_iterator(path, error)) {
        std::string file = entry.path().lexically_relative(dataFolder).generic_string();
        if (entry.is_regular_file(error) && file != DataMark && !file.ends_with(".temp")) names.insert(std::move(file));
    }
    return {names.begin(), names.end()};
}

bool DataFolder::DeleteAll() {
    std::error_code error;
    if (dataFolder.empty() || !files::exists(files::path(dataFolder) / DataMark, error)) return false;
    ++dataOpenings;
    bool isDeleted = true;
    for (const auto& entry : files::directory_iterator(dataFolder, error)) {
        if (entry.path().filename() == DataMark) continue;
        files::remove_all(entry.path(), error);
        isDeleted &= !error;
    }
    return isDeleted;
}
