#pragma once

#include "engine/scene/Object.h"

class IconTextHolder;
class Image;

/// The bombs of the player's winning streak, and the cheese of a mouse race; they pop up each time they are
/// shown.
class MiceBonusAnimated : public Component {
    COMPONENT(MiceBonusAnimated, Component)
public:
    static constexpr float SCALE_TIME = 0.45f, SCALE_DELAY = 0.1f;

    void OnCreated() override;
    void OnEnabled() override;

private:
    std::vector<Ref<Image>> _items;
    Ref<IconTextHolder> _eventIcon; ///< may be missing
};

/// Shows that one of its three arrangements which suits the number of bombs: up to two, three, or four.
class MiceBonusesAnimatedGroup : public Component {
    COMPONENT(MiceBonusesAnimatedGroup, Component)
public:
    void OnCreated() override;

private:
    Ref<MiceBonusAnimated> _upToTwo, _three, _four;
};
