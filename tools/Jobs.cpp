#include "Jobs.h"
#include <atomic>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <set>
#include <thread>

namespace fs = std::filesystem;

void EachEntry(const std::string& content, const std::string& output, std::string_view name, const std::function<void(const Node& entry, const std::string& folder)>& use) {
    for (const auto& found : fs::recursive_directory_iterator(content)) {
        if (found.path().filename() != name) continue;
        std::ifstream stream(found.path());
        const std::string text(std::istreambuf_iterator<char>(stream), {});
        const fs::path folder = output / fs::relative(found.path().parent_path(), content);
        for (const Node& entry : ParseJson(text, found.path().string()).items) use(entry, folder.string());
    }
}

bool RunAll(const std::vector<Job>& jobs) {
    std::atomic<size_t> next = 0;
    std::atomic<bool> isWell = true;
    const auto work = [&] {
        for (size_t i; (i = next++) < jobs.size();) try {
                fs::create_directories(fs::path(jobs[i].file).parent_path());
                jobs[i].make(jobs[i].file);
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

void RemoveOthers(const std::string& output, std::string_view ending, const std::vector<Job>& jobs) {
    std::set<fs::path> wanted;
    for (const Job& job : jobs) wanted.insert(job.file);
    std::vector<fs::path> old;
    for (const auto& found : fs::recursive_directory_iterator(output))
        if (found.path().extension() == ending && !wanted.contains(found.path())) old.push_back(found.path());
    for (const fs::path& file : old) fs::remove(file);
}
