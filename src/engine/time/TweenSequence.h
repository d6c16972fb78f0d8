#pragma once

#include "engine/time/Tween.h"

/// Tweens, pauses and calls one after another or side by side, played as one tween: it can be delayed, eased
/// as a whole (evenly unless said otherwise), repeated, kept and rewound like any other. What was added no
/// longer runs by itself. A tween whose object is gone drops out and the rest goes on;
/// endless ones run once.
///
///     TweenSequence(this).Append(grow).Join(fade).AppendPause(0.2f).AppendCall(this, [this] { … });
class TweenSequence : public Tween {
public:
    TweenSequence() = default;
    /// Ends with this object; with null only by itself.
    explicit TweenSequence(OwnerRef owner);

    /// After everything added so far.
    TweenSequence& Append(Tween tween);
    /// Begins together with the one appended last.
    TweenSequence& Join(Tween tween);
    TweenSequence& Insert(float at, Tween tween) { return Put(at, tween); }
    TweenSequence& AppendPause(float seconds);

    template <class... Args>
    TweenSequence& AppendCall(Args&&... args) {
        return InsertCall(Duration(), std::forward<Args>(args)...);
    }
    template <class... Args>
    TweenSequence& InsertCall(float at, Args&&... args) {
        return AddCall(at, TweenCallback(std::forward<Args>(args)...));
    }

private:
    TweenSequence& Put(double at, Tween tween);
    TweenSequence& AddCall(float at, TweenCallback callback);
};
