#pragma once

#include <stdexcept>

/// Throws if too many boxes and tables of random rewards are being opened inside each other. Otherwise, a box
/// that contains itself would overflow the stack.
class DropNesting {
public:
    DropNesting() {
        if (_depth == Deepest) throw std::runtime_error("A drop contains itself");
        ++_depth;
    }
    ~DropNesting() { --_depth; }
    DropNesting(const DropNesting&) = delete;

private:
    static constexpr int Deepest = 200; ///< more than any valid table needs
    static inline thread_local int _depth = 0;
};
