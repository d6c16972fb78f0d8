#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

#include <functional>

class Button;
class Image;

/// The rotating spinner that the player sees during a request.
class Loader : public Component {
    COMPONENT(Loader, Component)
public:
    float AlphaBack = 0.4f; ///< the opacity of the background
    float FadeTime = 0.5f;

    /// Shows the spinner. If there is an `onClickAction`, a tap calls it and hides the spinner.
    void Show(Callback<> onClickAction = {});
    void Hide(bool instantly = false);
    bool IsShowing() const;
    ::Button* Button();
    void SetBack(Image* value);

    void OnUpdate() override;

private:
    Ref<Image> image;
    Ref<Image> back;
    Tween fadeTween, _imageTween;
    bool _hiding = false;
};
