#include "scene/SceneMemory.h"
#include <cassert>
#include <sys/mman.h>
#include <utility>

constexpr size_t ShelfBytes = 32 << 10, BlockBytes = 2 << 20;  // a block is one large page

SceneMemory::~SceneMemory() {
    for (void* block : _blocks) ::operator delete(block, std::align_val_t{BlockBytes});
}

void* SceneMemory::Take(size_t bytes) {
    assert(bytes % LineBytes == 0 && bytes <= LargestBytes && "there are shelves only for some whole lines");
    auto& [stock, vacancies] = _shelves[bytes / LineBytes];
    if (vacancies) return std::exchange(vacancies, vacancies->next);
    if (stock.left < bytes) {
        if (_block.left < ShelfBytes) AddBlock();
        stock = {_block.Take(ShelfBytes), ShelfBytes};
    }
    return stock.Take(bytes);
}

void SceneMemory::GiveBack(void* place, size_t bytes) {
    Vacancy*& vacancies = _shelves[bytes / LineBytes].vacancies;
    vacancies = new (place) Vacancy{vacancies};
}

void SceneMemory::AddBlock() {
    void* block = _blocks.emplace_back(::operator new(BlockBytes, std::align_val_t{BlockBytes}));
    madvise(block, BlockBytes, MADV_HUGEPAGE);  // only a wish: small pages will do
    _block = {static_cast<std::byte*>(block), BlockBytes};
}

std::byte* SceneMemory::Stock::Take(size_t bytes) {
    left -= bytes;
    return std::exchange(next, next + bytes);
}

// The sanitizer only watches the ordinary heap.
static bool HasShelf(size_t bytes, std::align_val_t line) {
    return !__has_feature(address_sanitizer) && bytes <= SceneMemory::LargestBytes &&
           line == std::align_val_t{SceneMemory::LineBytes};
}
static SceneMemory& TheSceneMemory() {
    static auto& memory = *new SceneMemory;  // outlives the templates, which hold objects too
    return memory;
}

void* InSceneMemory::operator new(size_t bytes, std::align_val_t line) {
    return HasShelf(bytes, line) ? TheSceneMemory().Take(bytes) : ::operator new(bytes, line);
}
void InSceneMemory::operator delete(void* place, size_t bytes, std::align_val_t line) {
    if (HasShelf(bytes, line)) TheSceneMemory().GiveBack(place, bytes);
    else ::operator delete(place, line);
}
