#pragma once

#include "engine/scene/Object.h"

/// Beside the button of the album's tab: its icon is the wild card while the player holds one.
class MenuButtonSliderItemCardCollections : public Component {
    COMPONENT(MenuButtonSliderItemCardCollections, Component)
public:
    void OnCreated() override;

private:
    Ref<Object> _regularIcon;
    Ref<Object> _goldenCardIcon;
};
