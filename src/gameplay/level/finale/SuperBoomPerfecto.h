#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class Image;
class PlayfieldView;

/// The banner of a won level: the board darkens, the cook pops up and cheers over a ribbon, confetti falls.
class SuperBoomPerfecto : public Component {
    COMPONENT(SuperBoomPerfecto, Component)

public:
    /// Shows the banner. Resolved when its animation and `alongside` are over. On a headless board there is
    /// no banner, and only `alongside` counts.
    static Promise<> Show(PlayfieldView* playfield, Promise<> alongside);

private:
    Promise<> Play(Promise<> alongside);

    Ref<Object> _logo;
    Ref<Object> _man;
    Ref<Image> _back;
};
