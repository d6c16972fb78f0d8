#pragma once

#include "engine/core/Promise.h"

/// Binds a coroutine to the loading of the game in which it began. When the game reloads, the coroutine ends
/// at the step that it waits for, and releases its locks. So it can't change anything in the reloaded game.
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

    /// Ends all coroutines that are bound to the present loading.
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
