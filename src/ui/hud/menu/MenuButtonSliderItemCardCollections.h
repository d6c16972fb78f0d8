#pragma once

#include "engine/scene/Object.h"

/// Changes the icon on the albums' tab button: shows a golden card while the player has one.
class MenuButtonSliderItemCardCollections : public Component {
    COMPONENT(MenuButtonSliderItemCardCollections, Component)
public:
    void OnCreated() override;

private:
    Ref<Object> _regularIcon;
    Ref<Object> _goldenCardIcon;
};
