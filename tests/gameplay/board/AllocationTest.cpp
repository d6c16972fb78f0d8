/*
 * Counts heap allocations and checks that chips in mid-fall make none. In sanitizer builds the
 * count comes from the malloc hook, otherwise from a replaced global operator new.
 */
#include "gameplay/BoardTest.h"

#include "gameplay/chips/ChipBaseView.h"

#include <cstdlib>
#include <new>

// One count for each thread, so work on other threads can't disturb the difference that the test
// takes.
static thread_local std::size_t allocations = 0;

#if __has_feature(address_sanitizer) || __has_feature(thread_sanitizer)
extern "C" void __sanitizer_malloc_hook(const volatile void*, std::size_t) {
    ++allocations;
}
#else
void* operator new(std::size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}
#endif

class AllocationTest : public BoardTest {};

TEST_F(AllocationTest, FallingNeedsNoMemory) {
    Rows rows(11, ".........");
    for (std::size_t i = 0; i < 4; ++i) rows[i] = i % 2 ? "BGRYPBGRY" : "PBGRYPBGR";
    Play({.rows = rows, .goals = {{1, 99}}});
    // Row 3 of 11 lies at y 7, so this wakes the lowest filled row.
    for (int x = 0; x < 9; ++x) At({x, 7})->MoveController()->CheckMove(false);
    Engine::RunFrames(10); // names and lists have their size now
    const std::size_t before = allocations;
    Engine::RunFrames(15);
    EXPECT_TRUE(At({0, 3}) || At({0, 4})) << "still falling";
    EXPECT_EQ(allocations - before, 0u);
}
