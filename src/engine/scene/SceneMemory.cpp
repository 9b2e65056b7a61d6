#include "scene/SceneMemory.h"
#include <cassert>
#include <sys/mman.h>
#include <utility>

constexpr size_t ShelfBytes = 32 << 10, PageBytes = 2 << 20;  // a large page
constexpr size_t FirstBlockBytes = 4 * PageBytes;  // enough for a late battle; further blocks are one page each

SceneMemory::~SceneMemory() {
    for (void* block : _blocks) ::operator delete(block, std::align_val_t{PageBytes});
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

// The system may take most of a frame to hand over a large page, so it is asked at once and not in some fight.
void SceneMemory::AddBlock() {
    const size_t bytes = _blocks.empty() ? FirstBlockBytes : PageBytes;
    void* block = _blocks.emplace_back(::operator new(bytes, std::align_val_t{PageBytes}));
    madvise(block, bytes, MADV_HUGEPAGE);  // only wishes: small pages will do, and later ones too
    madvise(block, bytes, MADV_POPULATE_WRITE);
    _block = {static_cast<std::byte*>(block), bytes};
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
