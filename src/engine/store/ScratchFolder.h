#pragma once
#include <string>

// A new, empty folder for a tool or a test to open as its data folder. It goes with all that was saved in it.
class ScratchFolder {
public:
    ScratchFolder();
    ~ScratchFolder();
    ScratchFolder(const ScratchFolder&) = delete;
    ScratchFolder& operator=(const ScratchFolder&) = delete;

    const std::string& Path() const { return _path; }

private:
    std::string _path;
};
