#pragma once
#include <cstdio>
#include <memory>
#include <string>

// Lines that are kept for whoever wants to look later. A file that is full takes the place of "<path>.old", and a new
// one begins. What can't be written is lost without a word.
class BoundedFile {
public:
    BoundedFile(std::string path, size_t mostBytes) : _path(std::move(path)), _mostBytes(mostBytes) { Open(); }

    void Add(const std::string& line) {
        if (!_stream) return;
        std::fprintf(_stream.get(), "%s\n", line.c_str());
        std::fflush(_stream.get());
        if (std::ftell(_stream.get()) < static_cast<long>(_mostBytes)) return;
        std::rename(_path.c_str(), (_path + ".old").c_str());
        Open();
    }

private:
    void Open() { _stream.reset(std::fopen(_path.c_str(), "ae")); }

    std::string _path;
    size_t _mostBytes;
    std::unique_ptr<std::FILE, int (*)(std::FILE*)> _stream{nullptr, std::fclose};
};
