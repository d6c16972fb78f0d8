#pragma once

#include "engine/scene/Component.h"
#include "foundation/ColorGradient.h"

class Text;

/// Moves a colour gradient along the letters of a text, again and again.
class TextColorEvalute : public Component {
    COMPONENT(TextColorEvalute, Component)
public:
    ::ColorGradient ColorGradient;
    float TimeMultiplier = 0.85f; ///< how often the gradient repeats in a second
    Color ColorBefore;            ///< the text's colour before the gradient; `TextUtils` restores it

    void OnStart() override;
    void OnLateUpdate() override;
    void OnDestroyed() override;

private:
    Ref<Text> _target; ///< by default the text of the same object
    float _evalute = -0.001f;
};
