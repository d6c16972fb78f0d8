#pragma once

#include "engine/scene/Component.h"
#include "engine/time/Tween.h"

#include <string>

class Text;

/// Shows a title as two equal texts, one in front of the other. The title can appear letter by letter.
class DoubleTitleText : public Component {
    COMPONENT(DoubleTitleText, Component)
public:
    float lettersASecond = 24;

    void ShowText(const std::string& txt, bool instant);
    /// Makes the present title appear letter by letter.
    void RepeatShow();

    void OnLateUpdate() override;

private:
    Ref<Text> textFront;
    Ref<Text> textBack;
    Tween _typing;
    float _shown = -1; ///< how many letters are visible; negative if all are
};
