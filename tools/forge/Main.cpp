// forge CONTENT OUTPUT [--pieces]: makes the pictures that each pictures.jsonc below CONTENT describes, as PNG files in the
// same folders below OUTPUT. With --pieces it shows the numbers of each icon's pieces and gaps instead.
#include "Drawing.h"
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

struct Jobs {
    std::vector<Job> icons, drawings;    // drawings may hold finished icons
};

void AddIcon(Jobs& jobs, const Node& entry, const fs::path& file, const fs::path& svgs, bool showsPieces) {
    IconRecipe recipe;
    Reading reading;
    ReadValue(recipe, entry, reading);
    jobs.icons.push_back({entry, file, [=] { return (showsPieces ? ShowPieces : Forge)(recipe, (svgs / (recipe.icon + ".svg")).string()); }});
}

void AddDrawing(Jobs& jobs, const Node& entry, const fs::path& file, const fs::path& output) {
    const auto drawing = std::make_shared<Drawing>();
    Reading reading;
    ReadValue(*drawing, entry, reading);
    const auto add = [&](const std::string& ending, const Drawing::Variant& variant) {
        jobs.drawings.push_back({entry, file.parent_path() / Text(entry.name, ending, ".png"), [=] { return Draw(*drawing, variant, output.string()); }});
    };
    for (const auto& [name, variant] : drawing->variants) add("-" + name, variant);
    if (drawing->variants.empty()) add("", {});
}

Jobs FindJobs(const fs::path& content, const fs::path& output, bool showsPieces) {
    Jobs jobs;
    for (const auto& found : fs::recursive_directory_iterator(content)) {
        if (found.path().filename() != "pictures.jsonc") continue;
        std::ifstream stream(found.path());
        const std::string text(std::istreambuf_iterator<char>(stream), {});
        const fs::path folder = output / fs::relative(found.path().parent_path(), content);
        for (const Node& entry : ParseJson(text, found.path().string()).items) {
            if (entry.Find("icon")) AddIcon(jobs, entry, folder / (entry.name + ".png"), content / "icons", showsPieces);
            else AddDrawing(jobs, entry, folder / (entry.name + ".png"), output);
        }
    }
    return jobs;
}

bool RunAll(const std::vector<Job>& jobs) {
    std::atomic<size_t> next = 0;
    std::atomic<bool> isWell = true;
    const auto work = [&] {
        for (size_t i; (i = next++) < jobs.size();) try {
                fs::create_directories(jobs[i].file.parent_path());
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
void RemoveOthers(const fs::path& output, const Jobs& jobs) {
    std::set<fs::path> wanted;
    for (const auto* some : {&jobs.icons, &jobs.drawings})
        for (const Job& job : *some) wanted.insert(job.file);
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
    const Jobs jobs = FindJobs(content, output, count > 3);
    if (!ReportAll(mistakes)) return 1;
    if (!RunAll(jobs.icons) || !RunAll(jobs.drawings)) return 1;
    RemoveOthers(output, jobs);
}
