#pragma once

#include <cstdint>
#include <unordered_map>

class Counted;
struct ListenerBase;

/// For tools that look for leaks. A census knows every object and listener that was made since it began and
/// still has its memory, in the order in which they were made. There is one at a time; without one, nothing
/// is noted.
class Census {
public:
    /// A moment, as the number of things made before it.
    using Mark = std::uint64_t;

    Census();
    Census(const Census&) = delete;
    ~Census();

    Mark Now() const { return _made; }
    const std::unordered_map<const Counted*, Mark>& Objects() const { return _objects; }
    const std::unordered_map<const ListenerBase*, Mark>& Listeners() const { return _listeners; }

    static void Enter(const Counted* object);
    static void Leave(const Counted* object);
    static void Enter(const ListenerBase* listener);
    static void Leave(const ListenerBase* listener);

private:
    Mark _made = 0;
    std::unordered_map<const Counted*, Mark> _objects;
    std::unordered_map<const ListenerBase*, Mark> _listeners;
};
