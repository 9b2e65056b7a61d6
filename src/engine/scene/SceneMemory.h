#pragma once
#include <cstddef>
#include <new>
#include <vector>

// Memory for things of whole cache lines: those of one size lie side by side, so that a pass over thousands of them
// goes through few pages. What is given back waits for the next one of its size. Main thread only.
class SceneMemory {
public:
    static constexpr size_t LineBytes = 64, LargestBytes = 2048;

    SceneMemory() = default;
    SceneMemory(const SceneMemory&) = delete;
    ~SceneMemory();

    void* Take(size_t bytes);
    void GiveBack(void* place, size_t bytes);

private:
    struct Stock {  // handed out from its beginning
        std::byte* Take(size_t bytes);
        std::byte* next = nullptr;
        size_t left = 0;
    };
    struct Vacancy {
        Vacancy* next;
    };
    struct Shelf {
        Stock stock;
        Vacancy* vacancies = nullptr;
    };
    void AddBlock();

    Shelf _shelves[LargestBytes / LineBytes + 1];  // by size
    std::vector<void*> _blocks;
    Stock _block;  // the last of them
};

// Objects and components are made there.
struct InSceneMemory {
    static void* operator new(size_t bytes, std::align_val_t line);
    static void operator delete(void* place, size_t bytes, std::align_val_t line);
};
