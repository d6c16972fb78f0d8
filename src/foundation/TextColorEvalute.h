#pragma once

#include "engine/scene/Component.h"
#include "foundation/ColorGradient.h"

class Text;

/// Lets a gradient run along the letters of a text, over and over.
class TextColorEvalute : public Component {
    COMPONENT(TextColorEvalute, Component)
public:
    ::ColorGradient ColorGradient;
    float TimeMultiplier = 0.85f; ///< runs a second
    Color ColorBefore;            ///< the text's own, for when the gradient ends

    void OnStart() override;
    void OnLateUpdate() override;
    void OnDestroyed() override;

private:
    Ref<Text> _target; ///< the text beside it when not set
    float _evalute = -0.001f;
};
