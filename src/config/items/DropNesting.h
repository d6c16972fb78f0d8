#pragma once

#include <stdexcept>

/// Held while a drop is opened. Tables also come from the server, and one that contains itself must cost its
/// reward and not the program.
class DropNesting {
public:
    DropNesting() {
        if (_depth == Deepest) throw std::runtime_error("A drop contains itself");
        ++_depth;
    }
    ~DropNesting() { --_depth; }
    DropNesting(const DropNesting&) = delete;

private:
    static constexpr int Deepest = 200; ///< no sound table goes so far, and the stack holds it
    static inline thread_local int _depth = 0;
};
