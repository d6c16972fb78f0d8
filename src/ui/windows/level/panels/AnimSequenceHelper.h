#pragma once

#include "engine/scene/ClassInfo.h"
#include "engine/scene/Object.h"
#include "engine/time/TweenSequence.h"

/// Collects tweens in one sequence. After `Done`, the sequence plays from its start each time the object is
/// activated.
class AnimSequenceHelper final : public Component {
    COMPONENT(AnimSequenceHelper, Component)

public:
    AnimSequenceHelper* InsertTween(float position, Tween tween);
    AnimSequenceHelper* InsertCallback(float position, Callback<> callback);
    AnimSequenceHelper* Append(Tween tween);
    AnimSequenceHelper* AppendCallback(Callback<> callback);
    AnimSequenceHelper* Join(Tween tween);
    AnimSequenceHelper* Done();

    TweenSequence& Seq();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    TweenSequence _seq; ///< created by the first call of `Seq`
    bool _setupDone = false;
};
