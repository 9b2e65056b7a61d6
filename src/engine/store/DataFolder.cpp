#include "store/DataFolder.h"
#include "base/Log.h"
#include "scene/Routine.h"
#include "scene/World.h"
#include "store/Journal.h"
#include <cerrno>
#include <cstdlib>
#include <fcntl.h>
#include <filesystem>
#include <set>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

namespace files = std::filesystem;
constexpr const char* DataMark = ".data-folder";

static std::string dataFolder;
static int dataOpenings = 0;
static int folderLock = -1;
static std::optional<Journal> journal;  // tools have none
static bool isCommitDue = false;

static files::path Canonical(const files::path& path) {
    std::error_code error;
    return files::weakly_canonical(path, error);
}

static bool IsNobodys(const files::path& folder) {
    const char* home = std::getenv("HOME");
    if (folder == folder.root_path() || folder == Canonical(home ? home : "/")) return false;
    std::error_code error;
    for (const auto& entry : files::directory_iterator(folder, error))
        if (entry.path().filename() != Text(DataMark, ".temp")) return false;  // a first start that was killed left it
    return !error;
}

// The system lets go when the program ends, however it ends.
static int Lock(const std::string& folder) {
    const int lock = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (flock(lock, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return lock;
    close(lock);
    throw std::runtime_error(Text("The game is running already, with its saved progress in '", folder, "'."));
}

// Whoever knows the device's id can play as its player. Older versions let others read it.
static void CloseToOthers(const files::path& folder) {
    constexpr files::perms others = files::perms::group_all | files::perms::others_all;
    constexpr auto remove = files::perm_options::remove;
    std::error_code error;
    if ((files::status(folder, error).permissions() & others) == files::perms::none) return;
    for (const auto& entry : files::recursive_directory_iterator(folder, error))
        if (!entry.is_symlink(error)) files::permissions(entry, others, remove, error);
    files::permissions(folder, others, remove, error);
}

static FileChanges UnfinishedChanges() {
    auto changes = DataFolder::ReadJson<FileChanges>(Journal::File);
    std::erase_if(changes, [](const auto& change) { return DataFolder::PathOf(change.first).empty(); });
    return changes;
}

void DataFolder::Open(std::string path) {
    std::error_code error;
    files::create_directories(path, error);
    const files::path whole = Canonical(path);
    const bool isOpen = whole == dataFolder;
    const int lock = isOpen ? folderLock : Lock(whole);  // before a look: another copy may be making it right now
    const bool isOurs = files::exists(whole / DataMark, error);
    if (!isOurs && !IsNobodys(whole)) {
        if (!isOpen) close(lock);
        throw std::runtime_error(Text("'", path,
                                      "' is no folder for saved games: it can't be made, or there are other things in "
                                      "it. If those are saved games, add an empty file '",
                                      DataMark, "'"));
    }
    journal.reset();
    if (!isOpen) close(std::exchange(folderLock, lock));
    CloseToOthers(whole);

    dataFolder = whole.string();
    ++dataOpenings;
    if (!isOurs && !Write(DataMark, "Saved games lie here. The game may delete everything in this folder.\n"))
        throw std::runtime_error(Text("nothing can be written to '", path, "'"));
    journal.emplace(dataFolder, UnfinishedChanges());
}

void DataFolder::Commit() {
    const bool wasDue = std::exchange(isCommitDue, true);  // what the handlers save asks for no further one
    OnCommit.Raise();
    if (journal) journal->Commit();
    isCommitDue = wasDue;
}

namespace {
struct CommitWhenOver {
    CommitWhenOver() { isCommitDue = true; }
    ~CommitWhenOver() {
        DataFolder::Commit();
        isCommitDue = false;
    }
};
}

static Routine CommitAtFrameEnd() {
    const CommitWhenOver commit;  // also when the world ends before the frame does
    co_await EndOfFrame();
}

void DataFolder::CommitSoon() {
    if (isCommitDue) return;
    if (World::IsPlaying()) CommitAtFrameEnd();
    else Commit();
}

bool DataFolder::Flush() {
    Commit();
    return !journal || journal->Wait();
}

bool DataFolder::Close() {
    const bool isOnDisk = Flush();
    journal.reset();
    dataFolder.clear();
    close(std::exchange(folderLock, -1));
    return isOnDisk;
}

bool DataFolder::IsRefusingWrites() { return journal && journal->IsRefused(); }

static std::optional<FileChange> ChangeUnderWay(std::string_view name) {
    return journal ? journal->Find(std::string(name)) : std::nullopt;
}

// Afterwards the disk has that file or folder as the game sees it.
static void Settle(std::string_view name) {
    if (journal && journal->IsChanging(std::string(name))) DataFolder::Flush();
}

static std::string SettledPath(std::string_view name) {
    Settle(name);
    return DataFolder::PathOf(name);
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
    if (const auto change = ChangeUnderWay(name)) return change->bytes.has_value();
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
    if (auto change = ChangeUnderWay(name)) {
        if (change->bytes) bytes = std::move(*change->bytes);
        return change->bytes.has_value();
    }
    const std::string path = PathOf(name);
    if (path.empty()) return false;
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0 && (errno == ENOENT || errno == ENOTDIR)) return false;
    const bool isRead = file >= 0 && ReadAll(file, bytes);
    if (file >= 0) close(file);
    if (!isRead) SetAside(name);
    return isRead;
}

void DataFolder::Save(std::string_view name, std::string bytes) {
    if (PathOf(name).empty()) return;
    journal->Change(std::string(name), {std::move(bytes)});
    CommitSoon();
}

bool DataFolder::Delete(std::string_view name) {
    std::error_code error;
    if (!Exists(name) || files::is_directory(PathOf(name), error)) return false;
    journal->Change(std::string(name), {});
    CommitSoon();
    return true;
}

bool DataFolder::Write(std::string_view name, std::string_view bytes) {
    const std::string path = SettledPath(name);
    if (path.empty()) return false;
    const std::string trouble = WriteWholeFile(path, bytes);
    if (!trouble.empty()) Log::Error("'", OwnName(name), "' can't be written: ", trouble);
    return trouble.empty();
}

bool DataFolder::DeleteFolder(std::string_view name) {
    std::error_code error;
    const std::string path = SettledPath(name);
    return !path.empty() && files::remove_all(path, error) > 0 && !error;  // links go, not what they lead to
}

bool DataFolder::Move(std::string_view from, std::string_view to) {
    std::error_code error;
    const std::string source = SettledPath(from), target = SettledPath(to);
    if (source.empty() || target.empty()) return false;
    files::create_directories(files::path(target).parent_path(), error);
    files::rename(source, target, error);
    return !error;
}

double DataFolder::WrittenAt(std::string_view name) {
    struct stat facts{};
    stat(SettledPath(name).c_str(), &facts);
    return static_cast<double>(facts.st_mtim.tv_sec) + static_cast<double>(facts.st_mtim.tv_nsec) * 1e-9;
}

void DataFolder::SetAside(std::string_view name) {
    const bool isMoved = Move(name, Text(name, ".broken"));
    Log::Error("'", OwnName(name), "' can't be read",
               isMoved ? Text(" and was set aside as '", OwnName(name), ".broken'") : "");
}

std::vector<std::string> DataFolder::List(std::string_view name) {
    std::set<std::string> names;
    std::error_code error;
    Settle(name);
    const std::string path = name.empty() ? dataFolder : PathOf(name);
    if (path.empty()) return {};
    for (const auto& entry : files::recursive_directory_iterator(path, error)) {
        std::string file = entry.path().lexically_relative(dataFolder).generic_string();
        const bool isOwn = file == DataMark || file == Journal::File || file.ends_with(".temp");
        if (entry.is_regular_file(error) && !isOwn) names.insert(std::move(file));
    }
    return {names.begin(), names.end()};
}

bool DataFolder::DeleteAll() {
    std::error_code error;
    if (dataFolder.empty() || !files::exists(files::path(dataFolder) / DataMark, error)) return false;
    journal->Discard();
    ++dataOpenings;
    bool isDeleted = true;
    for (const auto& entry : files::directory_iterator(dataFolder, error)) {
        if (entry.path().filename() == DataMark) continue;
        files::remove_all(entry.path(), error);
        isDeleted &= !error;
    }
    return isDeleted;
}
