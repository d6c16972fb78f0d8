#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class Slider;
class Text;

/// Shows how much of a location is rebuilt, as a bar and in percent. At the end of the bar stands the chest
/// that the player gets for the whole location.
class LocationProgressBar : public Component {
    COMPONENT(LocationProgressBar, Component)
public:
    /// Moves the bar from its present value to `progress`, where 1 is a finished location. Resolved at the
    /// end of the movement.
    Promise<> GlideTo(float progress);
    Object* Chest() const { return _chest; }

    void OnCreated() override;

private:
    void Show(float progress);

    Ref<Text> _progressTitle;
    Ref<Slider> _progressSlider;
    Ref<Text> _progressText;
    Ref<Object> _chest;
};
