#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class Image;
class PlayfieldView;

/// The banner of a won level, with an animation of the cook.
class SuperBoomPerfecto : public Component {
    COMPONENT(SuperBoomPerfecto, Component)

public:
    /// Shows the banner, except on a headless board. Resolved when its animation and `alongside` are over.
    static Promise<> Show(PlayfieldView* playfield, Promise<> alongside);

private:
    Promise<> Play(Promise<> alongside);

    Ref<Object> _logo;
    Ref<Object> _man;
    Ref<Image> _back;
};
