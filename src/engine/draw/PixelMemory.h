#pragma once

#include <cstddef>

/// Allocates the memory of bitmaps. The operating system provides fresh memory page by page, when a page is
/// first written, which is slow for a large bitmap. So a large bitmap requests all of its pages at once, and
/// from 2 MB on as huge pages if there are any. Its memory goes straight back to the system, and leaves no
/// holes in the heap.
class PixelMemory {
public:
    /// Allocates memory that is filled with zeros. Throws std::bad_alloc if there isn't enough.
    static void* Take(std::size_t bytes);
    static void GiveBack(void* memory, std::size_t bytes);

    /// An allocator for standard containers. New elements aren't initialised, because fresh memory holds
    /// zeros: a container that shrinks and grows again would find its old values.
    template <class T>
    struct Allocator {
        using value_type = T;
        T* allocate(std::size_t count) { return static_cast<T*>(Take(count * sizeof(T))); }
        void deallocate(T* memory, std::size_t count) { GiveBack(memory, count * sizeof(T)); }
        void construct(T*) {}
        bool operator==(const Allocator&) const = default;
    };
};
