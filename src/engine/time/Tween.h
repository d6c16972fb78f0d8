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

/// Which numbers a value is made of, so that one piece of code moves them all.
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

/// How a tween reads and writes what it moves; `access` is the pair of functions it was made with.
struct TweenChannel {
    int lanes;
    void (*read)(void* access, float* lanes); ///< null: it knows its start
    void (*write)(void* access, const float* lanes);
    void (*drop)(void* access);
};

/// The handle of a movement: a value that changes over time. Made by the functions below and by those of
/// ObjectTweens.h, it runs by itself from the next tween update on:
///
///     MoveTween(object, target, 0.3f).Ease(Easing::OutBack).Delay(0.1f).OnComplete(this, [this] { … });
///
/// A tween is tied to the object it was made for, and ends with it. Completing runs the completion callback,
/// then the end callback; a kill runs only the end callback and leaves the value where it is. A handle can be
/// kept for as long as one likes: once the tween is over it does nothing, and Active is false.
class Tween {
public:
    static constexpr int Endless = -1;

    Tween() = default;

    /// From one value to another; `step` gets the present one. For whole numbers too.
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
    /// From what `get` gives when the tween begins.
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

    // --- Its shape; said when it is made ---

    Tween Ease(Easing easing) const;
    Tween Delay(float seconds) const;
    /// For a rotation: the shortest way round.
    Tween ShortestTurn() const;
    /// Starts from this value, which is set at once, also when a delay comes first.
    template <class T>
    Tween From(T value) const {
        float lanes[4];
        Lanes<T>::Split(value, lanes);
        StartFrom(lanes, Lanes<T>::Count);
        return *this;
    }
    /// The target is counted from the start.
    Tween Relative() const;
    /// Changes only one number of a place or scale and leaves the others to others.
    Tween OnlyX() const { return Only(0); }
    Tween OnlyY() const { return Only(1); }
    /// So many runs, each from the start; Endless for ever.
    Tween Loops(int count) const;
    /// So many runs, every second one backwards.
    Tween BackAndForth(int count) const;
    /// Goes on while the game's time is held.
    Tween Unscaled() const;
    /// Stays after its end, to be rewound and played again. It then ends only by a kill.
    Tween KeepAfterEnd() const;
    /// Ends with this object too; up to three beside the one it was made for.
    Tween Tie(OwnerRef object) const;
    /// Ends with no object at all. Their memory stays.
    Tween Untie() const;
    /// What KillAll finds it by, instead of the object it was made for.
    Tween Target(const void* target) const;

    // --- Its callbacks: (owner, action), (owner, &Class::Method), a function without captures, or nullptr.
    // Setting one replaces the earlier one. ---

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

    /// Resolved when it completes, rejected without an error when it is killed before. Callbacks stay.
    Promise<> Ending() const;

    // --- Its life; safe to use anywhere, also inside the tween's own callbacks ---

    void Pause() const;
    void Play() const;
    /// Back to the start, and waits there for Play.
    void Rewind() const;
    void Replay() const;
    /// Jumps to the end, with its callbacks. An endless one has no end: nothing happens.
    void Complete() const;
    void Kill() const;
    /// Kills every tween of this target.
    static void KillAll(const void* target);

    /// Not over yet: running, paused, or kept after its end.
    bool Active() const;
    bool Playing() const;
    float Elapsed() const;  ///< seconds played, without the delay
    float Duration() const; ///< of one run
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
