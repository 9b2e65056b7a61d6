#pragma once
#include "base/Node.h"
#include <functional>

// What forge and synth have in common: they read descriptions below the content folder, and make one file of each entry in the
// same folder below another one.

struct Job {
    Node entry;
    std::string file;
    std::function<void(const std::string& file)> make;    // throws a reason when it can't
};

// Every entry in files of this name; folder is where its results belong.
void EachEntry(const std::string& content, const std::string& output, std::string_view name, const std::function<void(const Node& entry, const std::string& folder)>& use);

bool RunAll(const std::vector<Job>& jobs);    // on all cores; reports each failure and answers whether there was none

// What was made from an older description would hide that something is missing.
void RemoveOthers(const std::string& output, std::string_view ending, const std::vector<Job>& jobs);
