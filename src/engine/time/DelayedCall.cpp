/*
 * Builds delayed calls and timed promises on a tween that is given no setter and does its work on
 * completion. The two waits create a pending promise, let the tween resolve it, and return only
 * the promise.
 */
#include "engine/time/DelayedCall.h"

DelayedCall::DelayedCall(OwnerRef tiedTo, float seconds, TweenCallback action)
    : _tween(Tween::New(tiedTo, seconds, nullptr).OnComplete(std::move(action))) {}

DelayedCall DelayedCall::Settling(const Promise<>& over, float seconds, OwnerRef tiedTo) {
    return DelayedCall(tiedTo, seconds,
                       TweenCallback(tiedTo, [wait = Settler(over)] { wait->ResolveOnce(); }));
}

Promise<> DelayedCall::Wait(float seconds, OwnerRef tiedTo) {
    const Promise<> over = Promise<>::Pending();
    Settling(over, seconds, tiedTo);
    return over;
}

Promise<> DelayedCall::UnscaledWait(float seconds, OwnerRef tiedTo) {
    const Promise<> over = Promise<>::Pending();
    // The caller never receives the DelayedCall, so the switch to unscaled time has to be made
    // here.
    Settling(over, seconds, tiedTo).Unscaled();
    return over;
}

DelayedCall& DelayedCall::Unscaled() {
    _tween.Unscaled();
    return *this;
}

DelayedCall& DelayedCall::Tie(OwnerRef object) {
    _tween.Tie(object);
    return *this;
}
