#pragma once

#include "engine/scene/Component.h"

#include <string>

/// Gives the Text beside it a wording that never changes, in the player's language:
///     <Text also="Localized" key="loading"/>
class Localized : public Component {
    COMPONENT(Localized, Component)

public:
    void OnCreated() override;

private:
    std::string _key;
};
