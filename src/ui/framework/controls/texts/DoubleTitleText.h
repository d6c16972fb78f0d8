#pragma once

#include "engine/scene/Component.h"
#include "engine/time/Tween.h"

#include <string>

class Text;

/// A title in two layers, the back one always with the front one's text. It can appear letter by letter.
class DoubleTitleText : public Component {
    COMPONENT(DoubleTitleText, Component)
public:
    float lettersASecond = 24;

    void ShowText(const std::string& txt, bool instant);
    /// Lets the present text appear once more.
    void RepeatShow();

    void OnLateUpdate() override;

private:
    Ref<Text> textFront;
    Ref<Text> textBack;
    Tween _typing;
    float _shown = -1; ///< how many letters are seen; negative: all
};
