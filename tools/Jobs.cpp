#include "Jobs.h"
#include <atomic>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <mutex>
#include <stdexcept>
#include <thread>

namespace fs = std::filesystem;

std::string ReadFile(const std::string& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream) throw std::runtime_error(Text("there is no '", file, "'"));
    return {std::istreambuf_iterator<char>(stream), {}};
}

void EachEntry(const std::string& content, const std::string& output, std::string_view name, const UseEntry& use) {
    for (const auto& found : fs::recursive_directory_iterator(content)) {
        if (found.path().filename() != name) continue;
        const fs::path folder = output / fs::relative(found.path().parent_path(), content);
        for (const Node& entry : ParseJson(ReadFile(found.path()), found.path().string()).items) try {
                use(entry, folder.string());
            } catch (const std::exception& error) {
                Mistake(entry, error.what());
            }
    }
}

static void RunOnAllCores(size_t count, const std::function<void(size_t)>& work) {
    std::atomic<size_t> next = 0;
    const auto loop = [&] {
        for (size_t i; (i = next++) < count;) work(i);
    };
    std::vector<std::jthread> workers;
    for (unsigned i = 1; i < std::thread::hardware_concurrency(); ++i) workers.emplace_back(loop);
    loop();
}

using Record = std::map<std::string, size_t>;  // a hash of what each file was made from; named as seen from the record

static Record ReadRecord(const std::string& recordFile) {
    Record record;
    std::ifstream stream(recordFile);
    std::string file;
    for (size_t hash; stream >> hash && std::getline(stream >> std::ws, file);) record[file] = hash;
    return record;
}

bool MakeAll(const std::string& recordFile, const std::vector<std::vector<Job>>& stages) {
    const std::string program = Text(fs::last_write_time("/proc/self/exe").time_since_epoch().count());
    const fs::path folder = fs::path(recordFile).parent_path();
    const Record before = ReadRecord(recordFile);
    Record now;
    std::mutex mutex;
    std::atomic<bool> isWell = true;
    for (const std::vector<Job>& stage : stages)
        RunOnAllCores(stage.size(), [&](size_t i) {
            const Job& job = stage[i];
            const std::string name = fs::relative(job.file, folder).string();
            const size_t hash = std::hash<std::string>()(program + job.source);
            if (const auto old = before.find(name); old == before.end() || old->second != hash || !fs::exists(job.file))
                try {
                    fs::create_directories(fs::path(job.file).parent_path());
                    job.make(job.file);
                } catch (const std::exception& error) {
                    Mistake(job.entry, error.what());
                    isWell = false;
                    return;
                }
            const std::lock_guard lock(mutex);
            now[name] = hash;
        });

    for (const auto& [file, hash] : before)
        if (!now.contains(file)) fs::remove(folder / file);
    std::ofstream stream(recordFile);
    for (const auto& [file, hash] : now) stream << hash << ' ' << file << '\n';
    return isWell;
}
