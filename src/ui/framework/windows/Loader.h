#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

#include <functional>

class Button;
class Image;

/// The spinner over everything while a request runs. Its object is active exactly as long as it shows.
class Loader : public Component {
    COMPONENT(Loader, Component)
public:
    float AlphaBack = 0.4f; ///< how dark the screen becomes behind it
    float FadeTime = 0.5f;

    /// With an action a tap runs it and hides the spinner: for requests that can be given up.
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
