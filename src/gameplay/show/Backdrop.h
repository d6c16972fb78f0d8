#pragma once

#include "core/UpCall.h"
#include "engine/ui/Image.h"

/// The café in the background: a wall and a counter. If the template has `walls`, the pictures depend on the
/// location that the player is rebuilding.
class Backdrop : public Component {
    COMPONENT(Backdrop, Component)

public:
    /// The id of the location that the player is rebuilding, or 0 if there is none.
    static inline ModelCall<int()> PlaceOfPlayer;

    void OnEnabled() override;
    void OnStart() override { OnRectChanged(); }
    void OnRectChanged() override;

private:
    Ref<Object> _wall;
    Ref<Image> _shade, _counter;
    std::vector<Picture> _walls, _counters; ///< pictures for the locations, used in turn
    std::vector<Color> _shades;             ///< the colour that darkens each wall
};
