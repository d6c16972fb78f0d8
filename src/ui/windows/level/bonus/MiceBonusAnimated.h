#pragma once

#include "engine/scene/Object.h"

class IconTextHolder;
class Image;

/// Shows the bombs of the player's winning streak, and the points that a win gives in a mouse race. These
/// icons pop up each time the object is activated.
class MiceBonusAnimated : public Component {
    COMPONENT(MiceBonusAnimated, Component)
public:
    static constexpr float SCALE_TIME = 0.45f, SCALE_DELAY = 0.1f;

    void OnCreated() override;
    void OnEnabled() override;

private:
    std::vector<Ref<Image>> _items;
    Ref<IconTextHolder> _eventIcon; ///< shows the points that a win gives in a mouse race
};

/// Shows the arrangement of icons that fits the number of bombs.
class MiceBonusesAnimatedGroup : public Component {
    COMPONENT(MiceBonusesAnimatedGroup, Component)
public:
    void OnCreated() override;

private:
    Ref<MiceBonusAnimated> _upToTwo, _three, _four;
};
