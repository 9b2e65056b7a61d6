#pragma once
#include "base/Node.h"
#include <functional>

// What forge and synth have in common: they read descriptions below the content folder, and make a file of each entry
// in the same folder below another one.

// Every entry in files of this name; folder is where its results belong. What use throws is reported as the entry's
// mistake.
using UseEntry = std::function<void(const Node& entry, const std::string& folder)>;
void EachEntry(const std::string& content, const std::string& output, std::string_view name, const UseEntry& use);

std::string ReadFile(const std::string& file);  // throws when it can't

struct Job {
    Node entry;
    std::string file;
    std::string source;  // all that the file is made from: unless it changed, the old one stays
    std::function<void(const std::string& file)> make;  // throws the reason when it can't
};

// Works on all cores, one stage after the other, since later ones may use what earlier ones made. Files whose entries
// are gone are removed; the record knows them. Reports each failure, and answers whether there was none.
bool MakeAll(const std::string& recordFile, const std::vector<std::vector<Job>>& stages);
