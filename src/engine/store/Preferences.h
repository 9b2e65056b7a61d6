#pragma once
#include <string>
#include <string_view>

// Small values by key. The three kinds are not interchangeable: an integer is no text. Changes go to the disk with
// all else that their frame saves.
struct Preferences {
    static bool Has(std::string_view key);
    static int GetInt(std::string_view key, int otherwise = 0);
    static float GetFloat(std::string_view key, float otherwise = 0);
    static std::string GetText(std::string_view key, std::string_view otherwise = "");
    static void SetInt(std::string_view key, int value);
    static void SetFloat(std::string_view key, float value);
    static void SetText(std::string_view key, std::string_view value);
    static void Delete(std::string_view key);
    static int TakeInt(std::string_view key, int otherwise = 0);  // and deletes it
    static void DeleteAll();
    static void Flush();  // hands them to the data folder now; only a change made while it commits needs that
};

// Texts that nobody but the player may read: tokens and the like. Never logged; in a file only its owner can open.
struct Credentials {
    static std::string Get(std::string_view key);  // empty when absent
    static void Set(std::string_view key, std::string_view value);
    static void Delete(std::string_view key);
};
