#pragma once
#include <string>
#include <string_view>

// The files of the save documents, by the documents' names. They lie in a folder that belongs to the player whom this
// install signs in as, so another player's are never mixed with them.
struct NakamaStorage {
    static bool WriteToLocal(std::string_view dataKey, std::string_view data);
    // Empty when there is none; what can't be read is set aside.
    static std::string ReadFromLocal(std::string_view dataKey);
    static void SetAside(std::string_view dataKey);
};
