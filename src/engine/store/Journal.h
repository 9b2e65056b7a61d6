#pragma once
#include "base/Description.h"
#include <condition_variable>
#include <mutex>
#include <thread>

// Whole or not at all, by way of "<path>.temp", and for its owner alone. Answers why it failed, or nothing.
std::string WriteWholeFile(const std::string& path, std::string_view bytes);

struct FileChange {
    static void Describe(Description& change);
    std::optional<std::string> bytes;  // none: the file is deleted
};
using FileChanges = std::map<std::string, FileChange>;  // by name within the folder

// Changes the files of a folder on a thread of its own. What is committed together lands together: it is first written
// as one file, from which the next start finishes the work if this one is killed halfway. What the disk refuses is kept
// and tried again.
class Journal {
public:
    static constexpr const char* File = ".journal";

    Journal(std::string folder, FileChanges unfinished);
    ~Journal() { Wait(); }

    void Change(const std::string& name, FileChange change);
    std::optional<FileChange> Find(const std::string& name) const;  // the last change that may not have landed
    bool IsChanging(const std::string& fileOrFolder) const;
    void Commit();
    bool Wait();  // until all that was committed has been tried; answers whether it landed
    void Discard();
    bool IsRefused() const;

private:
    void Work(const std::stop_token& closing);
    std::string Land();

    const std::string _folder;
    mutable std::mutex _mutex;
    std::condition_variable_any _hasChanged;
    FileChanges _open, _committed;
    FileChanges _landing;  // the worker reads it without the lock while it is busy
    bool _isAsked = false, _isBusy = false, _isRefused = false;
    bool _isOnDisk;  // the journal's own file
    std::jthread _worker;
};
