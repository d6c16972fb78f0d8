#pragma once

#include <cstdint>
#include <unordered_map>

class Counted;

/// While one is taken, it knows every object that was made since and still has its memory, and in which order
/// they came: for tools that look for leaks. There is one at a time; without one, nothing is noted.
class Census {
public:
    /// A moment, as the number of things made before it.
    using Mark = std::uint64_t;

    Census();
    Census(const Census&) = delete;
    ~Census();

    Mark Now() const { return _made; }
    const std::unordered_map<const Counted*, Mark>& Objects() const { return _objects; }

    static void Enter(const Counted* object);
    static void Leave(const Counted* object);

private:
    Mark _made = 0;
    std::unordered_map<const Counted*, Mark> _objects;
};
