#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class Slider;
class Text;

/// How much of a location is rebuilt, as a bar and in percent, with the chest that waits at its end.
class LocationProgressBar : public Component {
    COMPONENT(LocationProgressBar, Component)
public:
    /// From where it stands; 1 is all.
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
