#pragma once

#include "core/Game.h"
#include "engine/scene/Object.h"

/// The interface that stays while windows come and go: which of its faces is shown, and the layers over it.
class HUDController : public Component {
    COMPONENT(HUDController, Component)
public:
    static inline Observable<HudState>& CurrentState = Game::HudState;

    /// Above all windows, within what no notch covers: floating texts, hints, rewards that fly.
    Object* HudTopLayer() const { return _hudTopLayer; }
    /// The same over the whole screen.
    Object* HudTopLayerNotSafe() const { return _hudTopLayerNotSafe; }

private:
    Ref<Object> _hudTopLayer;
    Ref<Object> _hudTopLayerNotSafe;
};
