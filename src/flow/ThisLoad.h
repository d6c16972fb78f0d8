#pragma once

#include "engine/core/Promise.h"

/// Binds a chain to the load of the game in which it began. When the game is loaded anew, the chain ends at
/// the step it waits for, and lets go of its locks; nothing of it reaches the next player.
///
///     const ThisLoad load;
///     co_await load.Step(ShowSomething());
class ThisLoad {
public:
    bool IsOver() const { return _number != _current; }

    template <class T>
    Promise<T> Step(const Promise<T>& step,
                    std::source_location place = std::source_location::current()) const {
        const auto bound = Promise<T>::Pending();
        Follow(step, bound.Shared(), place);
        if (IsOver()) return Abandoned<T>();
        if (bound.IsPending()) Note(bound.Shared());
        return bound;
    }

    /// Ends all chains of the present load.
    static void End();

private:
    template <class T>
    static Promise<T> Abandoned() {
        const auto never = Promise<T>::Pending();
        never.Abandon();
        return never;
    }
    static void Note(std::weak_ptr<PromiseState> wait);

    static inline int _current = 0;
    int _number = _current;
};
