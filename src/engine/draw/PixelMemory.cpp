#include "engine/draw/PixelMemory.h"

#include <sys/mman.h>
#include <unistd.h>

#include <cstdint>
#include <cstring>
#include <new>

namespace {
constexpr std::size_t HugePage = 2 << 20;

bool BelongsOnTheHeap(std::size_t bytes) {
    // AddressSanitizer doesn't check mapped memory.
    return bytes < 16 << 10 || __has_feature(address_sanitizer);
}

std::size_t RoundedUp(std::size_t number, std::size_t step) {
    return (number + step - 1) / step * step;
}

char* Map(std::size_t bytes, int flags) {
    void* memory = mmap(nullptr, bytes, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS | flags, -1, 0);
    if (memory == MAP_FAILED) throw std::bad_alloc();
    return static_cast<char*>(memory);
}
} // namespace

void* PixelMemory::Take(std::size_t bytes) {
    if (BelongsOnTheHeap(bytes)) return std::memset(::operator new(bytes), 0, bytes);
    if (bytes < HugePage) return Map(bytes, MAP_POPULATE);

    // A huge page begins at a multiple of its size. So this maps one more than needed, and unmaps what is
    // left over at both ends.
    bytes = RoundedUp(bytes, static_cast<std::size_t>(getpagesize()));
    char* const wide = Map(bytes + HugePage, 0);
    const auto address = reinterpret_cast<std::uintptr_t>(wide);
    const std::size_t before = RoundedUp(address, HugePage) - address;
    char* const memory = wide + before;
    if (before > 0) munmap(wide, before);
    munmap(memory + bytes, HugePage - before);
    // The system may refuse both calls. The memory can be used all the same.
    madvise(memory, bytes, MADV_HUGEPAGE);
    madvise(memory, bytes, MADV_POPULATE_WRITE);
    return memory;
}

void PixelMemory::GiveBack(void* memory, std::size_t bytes) {
    if (BelongsOnTheHeap(bytes))
        ::operator delete(memory);
    else
        munmap(memory, bytes);
}
