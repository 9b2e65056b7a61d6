#pragma once
#include "base/Description.h"
#include "base/Event.h"

// The one folder on the device that belongs to the game, and is closed to other users. Names are relative to it and
// never leave it. Every write is whole or not at all: a crash leaves the old file. What can't be read is set aside as
// "<name>.broken", logged, and counts as absent.
//
// What a frame saves and deletes can be read at once. It goes to the disk when the frame ends, on another thread, and
// all together or not at all: no crash keeps a price and loses the goods.
class DataFolder {
public:
    // Made and marked as ours when it is new. Throws for a folder with other things in it, and for one that another
    // copy of the game has open.
    static void Open(std::string folder);
    static bool Close();  // before the program ends; answers whether all is on the disk
    static const std::string& Path();
    static int Openings();  // goes up when it is opened or emptied: what was read before is void

    static bool Exists(std::string_view name);
    static bool Read(std::string_view name, std::string& bytes);
    static void Save(std::string_view name, std::string bytes);
    static bool Delete(std::string_view name);  // answers whether it was there

    static inline Event<> OnCommit;  // whoever keeps changes in memory saves them now, so that they go along
    static void CommitSoon();        // at the end of this frame, even if nothing else is saved in it
    static void Commit();            // now, where no change is half made
    static bool Flush();             // commits now and waits for the disk; answers whether all is on it
    static bool IsRefusingWrites();  // full or read-only: what is saved is kept, and lands once it can

    // These wait for the disk, and are part of no commit.
    static bool Write(std::string_view name, std::string_view bytes);
    static bool DeleteFolder(std::string_view name);  // with all that is in it
    static bool Move(std::string_view from, std::string_view to);
    static double WrittenAt(std::string_view name);  // seconds since 1970
    static void SetAside(std::string_view name);
    static std::vector<std::string> List(std::string_view folder);  // names of all files in it and below, sorted
    static bool DeleteAll();                                        // only in a folder that carries our mark

    static std::string PathOf(std::string_view name);  // on the device; empty when the name leaves the folder

    template <class T> static T ReadJson(std::string_view name, T otherwise = {}) {
        std::string json;
        if (!Read(name, json)) return otherwise;
        T value = otherwise;
        if (::ReadJson(value, json, name)) return value;
        SetAside(name);
        return otherwise;
    }
};
