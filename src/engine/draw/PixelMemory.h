#pragma once

#include <cstddef>

/// Allocates the memory of bitmaps. A large bitmap gets all of its memory pages from the system at once,
/// which is faster than one by one. When the bitmap is destroyed, its pages go straight back.
class PixelMemory {
public:
    /// Allocates memory that is filled with zeros. Throws std::bad_alloc if there isn't enough.
    static void* Take(std::size_t bytes);
    static void GiveBack(void* memory, std::size_t bytes);

    /// An allocator for standard containers. New elements aren't initialised, because fresh memory holds
    /// zeros. When a vector shrinks and grows again, its old values can reappear.
    template <class T>
    struct Allocator {
        using value_type = T;
        T* allocate(std::size_t count) { return static_cast<T*>(Take(count * sizeof(T))); }
        void deallocate(T* memory, std::size_t count) { GiveBack(memory, count * sizeof(T)); }
        void construct(T*) {}
        bool operator==(const Allocator&) const = default;
    };
};
