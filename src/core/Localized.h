#pragma once

#include "engine/scene/Component.h"

#include <string>

/// Shows a fixed text in the player's language, in the `Text` component of the same object:
///
///     <Text also="Localized" key="loading"/>
class Localized : public Component {
    COMPONENT(Localized, Component)

public:
    void OnCreated() override;

private:
    std::string _key;
};
