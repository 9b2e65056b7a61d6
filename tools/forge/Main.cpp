// forge CONTENT OUTPUT [--pieces]: makes the pictures that each pictures.jsonc below CONTENT describes, as PNG files in the
// same folders below OUTPUT. With --pieces it shows the numbers of each icon's pieces and gaps instead.
#include "Icon.h"
#include "base/Log.h"
#include <atomic>
#include <filesystem>
#include <fstream>
#include <functional>
#include <iterator>
#include <malloc.h>
#include <set>
#include <thread>

namespace fs = std::filesystem;

namespace {
struct Job {
    Node entry;
    fs::path file;
    std::function<Picture()> make;
};

std::vector<Job> FindJobs(const fs::path& content, const fs::path& output, bool showsPieces) {
    std::vector<Job> jobs;
    for (const auto& found : fs::recursive_directory_iterator(content)) {
        if (found.path().filename() != "pictures.jsonc") continue;
        std::ifstream stream(found.path());
        const std::string text(std::istreambuf_iterator<char>(stream), {});
        for (const Node& entry : ParseJson(text, found.path().string()).items) {
            IconRecipe recipe;
            Reading reading;
            ReadValue(recipe, entry, reading);
            const fs::path file = output / fs::relative(found.path().parent_path(), content) / (entry.name + ".png");
            jobs.push_back({entry, file, [=] { return (showsPieces ? ShowPieces : Forge)(recipe, (content / "icons" / (recipe.icon + ".svg")).string()); }});
        }
    }
    return jobs;
}

bool RunAll(const std::vector<Job>& jobs) {
    std::atomic<size_t> next = 0;
    std::atomic<bool> isWell = true;
    const auto work = [&] {
        for (size_t i; (i = next++) < jobs.size();) try {
                SavePng(jobs[i].make(), jobs[i].file.string());
            } catch (const std::exception& error) {
                Mistake(jobs[i].entry, error.what());
                isWell = false;
            }
    };
    std::vector<std::jthread> workers;
    for (unsigned i = 1; i < std::thread::hardware_concurrency(); ++i) workers.emplace_back(work);
    work();
    workers.clear();
    return isWell;
}

// What was made from an older description would hide that a picture is missing.
void RemoveOthers(const fs::path& output, const std::vector<Job>& jobs) {
    std::set<fs::path> wanted;
    for (const Job& job : jobs) wanted.insert(job.file);
    std::vector<fs::path> old;
    for (const auto& found : fs::recursive_directory_iterator(output))
        if (found.path().extension() == ".png" && !wanted.contains(found.path())) old.push_back(found.path());
    for (const fs::path& file : old) fs::remove(file);
}
}

int main(int count, char** arguments) {
    mallopt(M_MMAP_MAX, 0), mallopt(M_TRIM_THRESHOLD, 1 << 30);    // large pictures come and go: keep their memory
    if (count < 3) return Log::Error("usage: forge CONTENT OUTPUT [--pieces]"), 2;
    const fs::path content = arguments[1], output = arguments[2];
    Mistakes mistakes;
    const std::vector<Job> jobs = FindJobs(content, output, count > 3);
    if (!ReportAll(mistakes)) return 1;
    for (const Job& job : jobs) fs::create_directories(job.file.parent_path());
    if (!RunAll(jobs)) return 1;
    RemoveOthers(output, jobs);
}
