#pragma once

#include "core/UpCall.h"
#include "engine/ui/Image.h"

/// Keeps the whole height of a wide wall in view: a tall screen shows its middle enlarged, a wide one more of
/// it. Wall and counter are those of the place which the player rebuilds.
class Backdrop : public Component {
    COMPONENT(Backdrop, Component)

public:
    /// The id of the place that the player rebuilds; 0 when there is none.
    static inline ModelCall<int()> PlaceOfPlayer;

    void OnEnabled() override;
    void OnStart() override { OnRectChanged(); }
    void OnRectChanged() override;

private:
    Ref<Object> _wall;
    Ref<Image> _shade, _counter;
    std::vector<Picture> _walls, _counters; ///< by place; none: always the same
    std::vector<Color> _shades;             ///< what darkens each of them
};
