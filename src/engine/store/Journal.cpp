#include "store/Journal.h"
#include "base/Log.h"
#include <cerrno>
#include <fcntl.h>
#include <filesystem>
#include <set>
#include <unistd.h>

constexpr auto RetryPause = std::chrono::seconds(2);

static std::string LastError() { return std::generic_category().message(errno); }
static std::string FolderOf(const std::string& path) { return path.substr(0, path.rfind('/')); }

static bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t length = write(file, bytes.data(), bytes.size());
        if (length < 0) return false;
        bytes.remove_prefix(static_cast<size_t>(length));
    }
    return fsync(file) == 0;
}

std::string WriteWholeFile(const std::string& path, std::string_view bytes) {
    std::error_code ignored;
    std::filesystem::create_directories(FolderOf(path), ignored);

    const std::string beside = path + ".temp";
    unlink(beside.c_str());  // a crash may have left one, with other rights
    const int file = open(beside.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
    bool isWritten = file >= 0 && WriteAll(file, bytes);
    if (file >= 0) isWritten &= close(file) == 0;
    if (isWritten && rename(beside.c_str(), path.c_str()) == 0) return {};
    const std::string reason = LastError();
    unlink(beside.c_str());
    return reason;
}

// The names in it outlast a loss of power.
static void SyncFolder(const std::string& path) {
    const int folder = open(path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (folder < 0) return;
    fsync(folder);
    close(folder);
}

static std::string DeleteFile(const std::string& path) {
    return unlink(path.c_str()) == 0 || errno == ENOENT || errno == ENOTDIR ? "" : LastError();
}

static void Overlay(FileChanges& older, FileChanges& newer) {
    newer.merge(older);
    older = std::exchange(newer, {});
}

void FileChange::Describe(Description& change) { change.Fields<&FileChange::bytes>(); }

Journal::Journal(std::string folder, FileChanges unfinished)
    : _folder(std::move(folder)),
      _committed(std::move(unfinished)),
      _isAsked(!_committed.empty()),
      _isOnDisk(_isAsked),
      _worker([this](const std::stop_token& closing) { Work(closing); }) {}

void Journal::Change(const std::string& name, FileChange change) {
    const std::lock_guard lock(_mutex);
    _open[name] = std::move(change);
}

std::optional<FileChange> Journal::Find(const std::string& name) const {
    const std::lock_guard lock(_mutex);
    for (const FileChanges* changes : {&_open, &_committed, &_landing})
        if (const auto found = changes->find(name); found != changes->end()) return found->second;
    return std::nullopt;
}

bool Journal::IsChanging(const std::string& fileOrFolder) const {
    const std::lock_guard lock(_mutex);
    for (const FileChanges* changes : {&_open, &_committed, &_landing})
        if (const auto next = changes->lower_bound(fileOrFolder);
            next != changes->end() && next->first.starts_with(fileOrFolder))
            return true;
    return false;
}

void Journal::Commit() {
    const std::lock_guard lock(_mutex);
    if (_open.empty()) return;
    Overlay(_committed, _open);
    _isAsked |= !_isRefused;
    _hasChanged.notify_all();
}

bool Journal::Wait() {
    std::unique_lock lock(_mutex);
    _isAsked = true;
    _hasChanged.notify_all();
    _hasChanged.wait(lock, [this] { return !_isAsked && !_isBusy; });
    return !_isRefused;
}

void Journal::Discard() {
    std::unique_lock lock(_mutex);
    _open.clear();
    _committed.clear();
    _hasChanged.wait(lock, [this] { return !_isBusy; });
    _landing.clear();
    _isRefused = false;
}

bool Journal::IsRefused() const {
    const std::lock_guard lock(_mutex);
    return _isRefused;
}

void Journal::Work(const std::stop_token& closing) {
    const auto isAsked = [this] { return _isAsked; };
    std::unique_lock lock(_mutex);
    while (true) {
        if (_isRefused) _hasChanged.wait_for(lock, closing, RetryPause, isAsked);
        else _hasChanged.wait(lock, closing, isAsked);
        if (closing.stop_requested()) return;

        Overlay(_landing, _committed);
        _isAsked = false;
        _isBusy = true;
        lock.unlock();
        const std::string trouble = Land();
        lock.lock();
        if (trouble.empty()) _landing.clear();
        else if (!_isRefused) Log::Error("Progress can't be saved for now: ", trouble);
        _isRefused = !trouble.empty();
        _isAsked |= !_isRefused && !_committed.empty();
        _isBusy = false;
        _hasChanged.notify_all();
    }
}

std::string Journal::Land() {
    if (_landing.empty()) return {};
    const std::string journal = Text(_folder, "/", File);
    if (_landing.size() > 1 || _isOnDisk) {
        if (std::string trouble = WriteWholeFile(journal, WriteJson(_landing)); !trouble.empty()) return trouble;
        _isOnDisk = true;
        SyncFolder(_folder);
    }
    std::set<std::string> folders;
    for (const auto& [name, change] : _landing) {
        const std::string path = Text(_folder, "/", name);
        std::string trouble = change.bytes ? WriteWholeFile(path, *change.bytes) : DeleteFile(path);
        if (!trouble.empty()) return trouble;
        folders.insert(FolderOf(path));
    }
    for (const std::string& folder : folders) SyncFolder(folder);
    if (!_isOnDisk) return {};
    if (std::string trouble = DeleteFile(journal); !trouble.empty()) return trouble;
    _isOnDisk = false;
    SyncFolder(_folder);
    return {};
}
