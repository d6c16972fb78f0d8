#pragma once

#include "engine/core/Counted.h"
#include "engine/core/Promise.h"

#include <coroutine>
#include <functional>
#include <utility>

/// A condition that a routine waits for. `over` is called once a frame, and returns true when the routine can
/// go on.
struct RoutineWait {
    std::function<bool()> over;
    bool atEndOfFrame = false;
};

/// A coroutine that runs frame by frame, and belongs to a component (see Component::StartRoutine). It waits
/// by `co_await` for one of the conditions below.
class Routine {
public:
    struct promise_type {
        Keep<Counted> self;
        RoutineWait wait;

        promise_type() = default;
        template <class Self, class... Args>
        explicit promise_type(Self& object, Args&&...) {
            if constexpr (std::is_base_of_v<Counted, Self>) self = &object;
        }
        Routine get_return_object() {
            return Routine(std::coroutine_handle<promise_type>::from_promise(*this));
        }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { throw; }

        struct Wait {
            RoutineWait wait;
            bool await_ready() const { return false; }
            void await_suspend(std::coroutine_handle<promise_type> routine) {
                routine.promise().wait = std::move(wait);
            }
            void await_resume() const {}
        };
        Wait await_transform(RoutineWait wait) { return {std::move(wait)}; }
    };

    explicit Routine(std::coroutine_handle<promise_type> handle)
        : _handle(handle) {}
    Routine(Routine&& other) noexcept
        : _handle(std::exchange(other._handle, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(_handle, other._handle);
        return *this;
    }
    ~Routine() {
        if (_handle) _handle.destroy();
    }

    /// Resumes the routine if its wait is over. False if the routine has ended.
    bool Step();

private:
    std::coroutine_handle<promise_type> _handle;
};

template <class Self, class... Args>
struct std::coroutine_traits<Routine, Self, Args...> {
    static_assert(OutlivesCoroutine<Self>, "A lambda cannot be a routine: make it a function");
    using promise_type = Routine::promise_type;
};

/// Conditions that a routine can wait for: the next frame, the end of this frame, a number of scaled seconds,
/// or a promise that is settled.
RoutineWait NextFrameWait();
RoutineWait EndOfFrameWait();
RoutineWait SecondsWait(double seconds);
template <class T>
RoutineWait EndingOf(Promise<T> promise) {
    return {[promise] { return !promise.IsPending(); }};
}

/// Holds all running routines. `Run` and `RunEndOfFrame` are called once a frame each, and resume the
/// routines whose wait is over.
class Routines {
public:
    static void Start(Counted& host, Routine routine);
    static void Stop(const Counted& host);
    static void Run();
    static void RunEndOfFrame();
    static void Reset();
};
