#pragma once

#include "engine/scene/ClassInfo.h"
#include "engine/scene/Object.h"
#include "engine/time/TweenSequence.h"

/// Collects movements into one sequence. Once that is Done, it plays from its start each time the object is
/// switched on.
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
    TweenSequence _seq; ///< none until something is added
    bool _setupDone = false;
};
