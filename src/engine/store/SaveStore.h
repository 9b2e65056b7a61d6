#pragma once
#include "store/DataFolder.h"

// Whatever has a description, by key: records, lists, numbers, dates. Each key has a file of its own, which goes
// to the disk with the frame.
struct SaveStore {
    static bool Exists(std::string_view key) { return DataFolder::Exists(FileOf(key)); }
    static void Delete(std::string_view key) { DataFolder::Delete(FileOf(key)); }
    template <class T> static void Save(std::string_view key, const T& value) {
        DataFolder::Save(FileOf(key), WriteJson(value));
    }
    template <class T> static T Load(std::string_view key, T otherwise = {}) {
        return DataFolder::ReadJson(FileOf(key), std::move(otherwise));
    }
    static std::string FileOf(std::string_view key);
};
