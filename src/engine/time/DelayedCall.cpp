#include "engine/time/DelayedCall.h"

DelayedCall::DelayedCall(Counted* tiedTo, float seconds, TweenCallback action)
    : _tween(Tween::New(tiedTo, seconds, nullptr).OnComplete(std::move(action))) {}

Promise<> DelayedCall::Wait(float seconds, Counted* tiedTo) {
    const Promise<> over = Promise<>::Pending();
    Tied(tiedTo, seconds, [over] { over.ResolveOnce(); });
    return over;
}

Promise<> DelayedCall::UnscaledWait(float seconds, Counted* tiedTo) {
    const Promise<> over = Promise<>::Pending();
    Tied(tiedTo, seconds, [over] { over.ResolveOnce(); }).Unscaled();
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
