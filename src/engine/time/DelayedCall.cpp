#include "engine/time/DelayedCall.h"

DelayedCall::DelayedCall(Counted* tiedTo, float seconds, TweenCallback action)
    : _tween(Tween::New(tiedTo, seconds, nullptr).OnComplete(std::move(action))) {}

DelayedCall DelayedCall::Settling(const Promise<>& over, float seconds, Counted* tiedTo) {
    return DelayedCall(tiedTo, seconds, TweenCallback(tiedTo, [over] { over.ResolveOnce(); }));
}

Promise<> DelayedCall::Wait(float seconds, Counted* tiedTo) {
    const Promise<> over = Promise<>::Pending();
    Settling(over, seconds, tiedTo);
    return over;
}

Promise<> DelayedCall::UnscaledWait(float seconds, Counted* tiedTo) {
    const Promise<> over = Promise<>::Pending();
    Settling(over, seconds, tiedTo).Unscaled();
    return over;
}

DelayedCall& DelayedCall::Unscaled() {
    _tween.Unscaled();
    return *this;
}

DelayedCall& DelayedCall::Tie(Counted* object) {
    _tween.Tie(object);
    return *this;
}
