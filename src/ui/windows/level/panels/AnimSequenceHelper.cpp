/*
 * Builds one tween sequence through chained calls and replays it on activation. The building
 * methods reach the sequence through `Seq`, which makes it on demand; `Done` then lets activation
 * replay it and deactivation rewind it.
 */
#include "ui/windows/level/panels/AnimSequenceHelper.h"

#include "engine/core/Log.h"

COMPONENT_FIELDS(AnimSequenceHelper);

TweenSequence& AnimSequenceHelper::Seq() {
    if (!_seq.Active()) {
        _seq = TweenSequence(this);
        // A sequence kept after its end is still active at the next activation, which `OnEnabled`
        // requires before it replays.
        _seq.KeepAfterEnd();
    }
    return _seq;
}

AnimSequenceHelper* AnimSequenceHelper::InsertTween(float position, Tween tween) {
    Seq().Insert(position, tween);
    return this;
}

AnimSequenceHelper* AnimSequenceHelper::InsertCallback(float position, Callback<> callback) {
    Seq().InsertCall(position, std::move(callback));
    return this;
}

AnimSequenceHelper* AnimSequenceHelper::Append(Tween tween) {
    Seq().Append(tween);
    return this;
}

AnimSequenceHelper* AnimSequenceHelper::AppendCallback(Callback<> callback) {
    Seq().AppendCall(std::move(callback));
    return this;
}

AnimSequenceHelper* AnimSequenceHelper::Join(Tween tween) {
    Seq().Join(tween);
    return this;
}

AnimSequenceHelper* AnimSequenceHelper::Done() {
    // Until this is set, switching the object on or off leaves a half-built sequence alone.
    _setupDone = true;
    return this;
}

void AnimSequenceHelper::OnEnabled() {
    if (!_setupDone || !_seq.Active()) return;
    LogMessage("SeqRestart");
    _seq.Replay();
}

void AnimSequenceHelper::OnDisabled() {
    if (_setupDone) _seq.Rewind();
}
