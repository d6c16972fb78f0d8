#pragma once

#include "engine/time/Tween.h"

/// Plays several tweens, pauses and callbacks as one tween, one after another or at the same time. Its easing
/// is `Linear` by default. Tweens that were added don't run by themselves any more. If the object of one of
/// them ends, the rest of the sequence goes on. If one of them is endless, it is played once.
///
///     TweenSequence(this).Append(grow).Join(fade).AppendPause(0.2f).AppendCall(this, [this] { … });
class TweenSequence : public Tween {
public:
    TweenSequence() = default;
    /// Makes an empty sequence that is killed when `owner` ends. The owner can be null.
    explicit TweenSequence(OwnerRef owner);

    /// Adds a tween that begins after everything that was added before.
    TweenSequence& Append(Tween tween);
    /// Adds a tween that begins together with the tween or pause that was appended last.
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
