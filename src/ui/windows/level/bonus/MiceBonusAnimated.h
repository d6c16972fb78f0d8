#pragma once

#include "engine/scene/Object.h"

class IconTextHolder;
class Image;

/// Shows icons of the bombs of the player's winning streak, and the points that a win gives in a mouse race.
/// The icons pop up each time the object is activated.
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

/// Shows the bombs of the player's winning streak. Their number decides how the icons are arranged.
class MiceBonusesAnimatedGroup : public Component {
    COMPONENT(MiceBonusesAnimatedGroup, Component)
public:
    void OnCreated() override;

private:
    Ref<MiceBonusAnimated> _upToTwo, _three, _four;
};
