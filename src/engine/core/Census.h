#pragma once

#include <cstdint>
#include <unordered_map>

class Counted;
struct ListenerBase;

/// Lists the objects (`Counted`) and event listeners that were constructed since the census began and are
/// still in memory. Only one census can exist at a time.
class Census {
public:
    /// A point in time, given as the number of objects and listeners that were constructed since the census
    /// began.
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
