#pragma once
#include <string>
#include <string_view>
#include <vector>

// The one folder on the device that belongs to the game. Names are relative to it and never leave it. Every write is whole
// or not at all: a crash leaves the old file. What can't be read is set aside as "<name>.broken", logged, and counts as absent.
class DataFolder {
public:
    static void Open(std::string folder);       // made and marked as ours when it is new; a folder with other things in it is refused
    static const std::string& Path();

    static bool Exists(std::string_view name);
    static bool Read(std::string_view name, std::string& bytes);
    static bool Write(std::string_view name, std::string_view bytes, bool onlyForOwner = false);
    static bool Delete(std::string_view name);
    static bool DeleteFolder(std::string_view name);    // with all that is in it
    static bool Move(std::string_view from, std::string_view to);
    static void SetAside(std::string_view name);
    static std::vector<std::string> List(std::string_view folder);
    static bool DeleteAll();                    // only in a folder that carries our mark
};
