#pragma once

#include <cstddef>

/// Where bitmaps get their memory. The system hands out fresh memory page by page as it is first touched,
/// which for a backdrop takes longer than drawing it; so large bitmaps ask for all of theirs at once, in huge
/// pages where there are some. It goes straight back to the system, too, and leaves no holes in the heap.
class PixelMemory {
public:
    /// Filled with zeros.
    static void* Take(std::size_t bytes);
    static void GiveBack(void* memory, std::size_t bytes);

    /// For containers that never grow again after shrinking: new elements are left as they come.
    template <class T>
    struct Allocator {
        using value_type = T;
        T* allocate(std::size_t count) { return static_cast<T*>(Take(count * sizeof(T))); }
        void deallocate(T* memory, std::size_t count) { GiveBack(memory, count * sizeof(T)); }
        void construct(T*) {}
        bool operator==(const Allocator&) const = default;
    };
};
