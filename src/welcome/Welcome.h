#pragma once

#include "engine/draw/Picture.h"
#include "engine/scene/Component.h"

#include <vector>

class Button;

/// Lets a hundred pictures fall into a heap, and once more with every click of its button. It goes when the
/// game has a start of its own.
class WelcomeRain final : public Component {
    COMPONENT(WelcomeRain, Component)

public:
    void OnStart() override;

private:
    void Fall();

    Ref<Button> _again;
    std::vector<Picture> _pictures;
    std::vector<Ref<Object>> _fallen;
};
