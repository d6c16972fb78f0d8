#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Color.h"
#include "engine/core/Counted.h"
#include "engine/core/Geometry.h"
#include "engine/core/Promise.h"
#include "engine/time/Easing.h"

#include <concepts>
#include <functional>
#include <limits>
#include <memory>

using TweenCallback = Callback<>;

/// Converts a value to its one to four numbers and back, so that the same code can tween different types.
template <class T>
struct Lanes;
template <>
struct Lanes<float> {
    static constexpr int Count = 1;
    static void Split(float value, float* lanes) { lanes[0] = value; }
    static float Join(const float* lanes) { return lanes[0]; }
};
template <>
struct Lanes<Vector2> {
    static constexpr int Count = 2;
    static void Split(Vector2 v, float* lanes) { lanes[0] = v.x, lanes[1] = v.y; }
    static Vector2 Join(const float* lanes) { return {lanes[0], lanes[1]}; }
};
template <>
struct Lanes<Vector3> {
    static constexpr int Count = 3;
    static void Split(Vector3 v, float* lanes) { lanes[0] = v.x, lanes[1] = v.y, lanes[2] = v.z; }
    static Vector3 Join(const float* lanes) { return {lanes[0], lanes[1], lanes[2]}; }
};
template <>
struct Lanes<Color> {
    static constexpr int Count = 4;
    static void Split(Color c, float* lanes) {
        lanes[0] = c.r, lanes[1] = c.g, lanes[2] = c.b, lanes[3] = c.a;
    }
    static Color Join(const float* lanes) { return {lanes[0], lanes[1], lanes[2], lanes[3]}; }
};

/// Functions by which a tween reads and writes the value that it changes. `Tween::As` converts `access` to
/// the functions that the tween was made with.
struct TweenChannel {
    int lanes;
    void (*read)(void* access, float* lanes); ///< null for a tween made by `Value`
    void (*write)(void* access, const float* lanes);
    void (*drop)(void* access);
};

/// The handle of a tween, which changes a value over time. Tweens are made by functions such as `Value` and
/// those of ObjectTweens.h, and run from the next tween update on:
///
///     MoveTween(object, target, 0.3f).Ease(Easing::OutBack).Delay(0.1f).OnComplete(this, [this] { … });
///
/// A tween is tied to the object it was made for, and is killed when that object ends. When a tween
/// completes, it calls its completion callback. When it is over, also because it was killed, it calls its end
/// callback. A killed tween leaves the value as it is. The handle of a tween that is over does nothing.
class Tween {
public:
    static constexpr int Endless = -1;

    Tween() = default;

    /// Calls `step` in each frame with a value on the way from `from` to `to`. T can also be an integer.
    template <class T, std::invocable<T> Step>
    static Tween Value(OwnerRef owner, T from, std::type_identity_t<T> to, float seconds, Step step) {
        if constexpr (std::is_arithmetic_v<T> && !std::is_same_v<T, float>) {
            return Value(owner, 0.f, 1.f, seconds, [from, to, step](float share) {
                step(share == 1 ? to : static_cast<T>(from + (static_cast<double>(to) - from) * share));
            });
        } else {
            struct Access {
                Step step;
            };
            static constexpr TweenChannel channel{
                Lanes<T>::Count, nullptr,
                [](void* access, const float* lanes) { As<Access>(access).step(Lanes<T>::Join(lanes)); },
                Dropper<Access>()};
            const Tween tween = Make(owner, seconds, channel, Access{std::move(step)});
            Lanes<T>::Split(from, tween.FromLanes());
            Lanes<T>::Split(to, tween.ToLanes());
            return tween;
        }
    }
    /// Changes a value by calling `set` in each frame. The tween starts from what `get` returns when the
    /// tween begins, after its delay.
    template <class T, std::invocable Get, std::invocable<T> Set>
    static Tween To(OwnerRef owner, Get get, Set set, T to, float seconds) {
        struct Access {
            Get get;
            Set set;
        };
        static constexpr TweenChannel channel{
            Lanes<T>::Count,
            [](void* access, float* lanes) { Lanes<T>::Split(As<Access>(access).get(), lanes); },
            [](void* access, const float* lanes) { As<Access>(access).set(Lanes<T>::Join(lanes)); },
            Dropper<Access>()};
        const Tween tween = Make(owner, seconds, channel, Access{std::move(get), std::move(set)});
        Lanes<T>::Split(to, tween.ToLanes());
        return tween;
    }

    // --- Settings, to be made before the tween begins ---

    Tween Ease(Easing easing) const;
    Tween Delay(float seconds) const;
    /// Makes the tween of an angle turn in the shorter direction.
    Tween ShortestTurn() const;
    /// Makes the tween start from this value. A tween that wasn't made by `Value` also sets the value at
    /// once, before any delay.
    template <class T>
    Tween From(T value) const {
        float lanes[4];
        Lanes<T>::Split(value, lanes);
        StartFrom(lanes, Lanes<T>::Count);
        return *this;
    }
    /// Adds the target value to the start value, instead of going to the target value itself.
    Tween Relative() const;
    /// Changes only x, and leaves the other coordinates to other code.
    Tween OnlyX() const { return Only(0); }
    Tween OnlyY() const { return Only(1); }
    /// Plays the tween this many times, each time from the start value. `Endless` repeats it for ever.
    Tween Loops(int count) const;
    /// Plays the tween this many times, every second time backwards. `Endless` repeats it for ever.
    Tween BackAndForth(int count) const;
    /// Runs the tween by unscaled time, which also passes while the time scale is 0.
    Tween Unscaled() const;
    /// Keeps the tween after it has completed, so that it can be rewound and played again.
    Tween KeepAfterEnd() const;
    /// Kills the tween when this object ends, too. A tween can be tied to four objects at most, including the
    /// one it was made for.
    Tween Tie(OwnerRef object) const;
    /// Lets the tween go on after its objects have ended. Their memory stays until the tween is over.
    Tween Untie() const;
    /// Sets the pointer by which `KillAll` finds the tween. By default, that is the object the tween was made
    /// for.
    Tween Target(const void* target) const;

    // --- Callbacks. Arguments are those of a `Callback`, such as (owner, action) or (owner, &Class::Method).
    // Each call replaces the callback that was set before. ---

    template <class... Args>
    Tween OnStep(Args&&... args) const {
        return SetOnStep(TweenCallback(std::forward<Args>(args)...));
    }
    template <class... Args>
    Tween OnComplete(Args&&... args) const {
        return SetOnComplete(TweenCallback(std::forward<Args>(args)...));
    }
    template <class... Args>
    Tween OnEnd(Args&&... args) const {
        return SetOnEnd(TweenCallback(std::forward<Args>(args)...));
    }
    TweenCallback CompleteCallback() const;
    TweenCallback EndCallback() const;

    /// A promise that is resolved when the tween completes. It is rejected without an error if the tween is
    /// killed before, or is over already.
    Promise<> Ending() const;

    // --- Control of a running tween. These functions can be called anywhere, even in the tween's own
    // callbacks. ---

    void Pause() const;
    void Play() const;
    /// Sets the value back to its start, and pauses the tween until `Play` is called.
    void Rewind() const;
    void Replay() const;
    /// Jumps to the end and calls the completion callback. Does nothing to an endless tween.
    void Complete() const;
    void Kill() const;
    /// Kills all tweens with this target. By default, a tween's target is the object that the tween was made
    /// for.
    static void KillAll(const void* target);

    /// True while the tween isn't over: it runs, is paused, or was kept after its end.
    bool Active() const;
    bool Playing() const;
    float Elapsed() const;  ///< seconds played, without the delay; for an endless tween at most `Duration`
    float Duration() const; ///< seconds of one run
    bool operator==(const Tween&) const = default;

protected:
    friend struct TweenNode;
    friend class TweenSequence;
    friend class DelayedCall;

    template <class A>
    static A& As(void* access) {
        if constexpr (FitsInside<A>)
            return *static_cast<A*>(access);
        else
            return **static_cast<A**>(access);
    }
    template <class A>
    static constexpr auto Dropper() -> void (*)(void*) {
        if constexpr (!FitsInside<A>)
            return [](void* access) { delete *static_cast<A**>(access); };
        else if constexpr (!std::is_trivially_destructible_v<A>)
            return [](void* access) { static_cast<A*>(access)->~A(); };
        else
            return nullptr;
    }
    template <class A>
    static Tween Make(OwnerRef owner, float seconds, const TweenChannel& channel, A access) {
        const Tween tween = New(owner, seconds, static_cast<Counted*>(owner));
        if constexpr (FitsInside<A>)
            new (tween.Access()) A(std::move(access));
        else
            *static_cast<A**>(tween.Access()) = new A(std::move(access));
        tween.SetChannel(channel);
        return tween;
    }
    static Tween New(OwnerRef owner, float seconds, const void* target);

private:
    static constexpr std::size_t RoomInside = 32;
    template <class A>
    static constexpr bool FitsInside = sizeof(A) <= RoomInside && alignof(A) <= alignof(void*);

    void SetChannel(const TweenChannel& channel) const;
    void* Access() const;
    float* FromLanes() const;
    float* ToLanes() const;
    void StartFrom(const float* lanes, int count) const;
    Tween Only(int lane) const;
    Tween SetOnStep(TweenCallback callback) const;
    Tween SetOnComplete(TweenCallback callback) const;
    Tween SetOnEnd(TweenCallback callback) const;

    std::uint32_t _slot = std::numeric_limits<std::uint32_t>::max();
    std::uint32_t _age = 0;
};
