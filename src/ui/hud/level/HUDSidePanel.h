#pragma once

#include "engine/draw/Graphic.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class Canvas;
class GameBoostsPanel;

/// A panel above or below the board. It lies outside the screen until SetVisible moves it in.
class HUDSidePanel : public Component {
    COMPONENT(HUDSidePanel, Component)

public:
    static constexpr float FADE_DURATION = 0.3f;

    bool IsVisible() const { return _isVisible; }
    /// Moves the panel into the screen, or out of it. With `force`, it jumps there without an animation.
    void SetVisible(bool show, bool force = false);

    void OnCreated() override;

private:
    float _hiddenPositionY = -300; ///< the hidden panel's offset from its visible position
    float _visiblePosition = 0;
    bool _isVisible = false;
    Tween _slide;
};

/// The panel above the board. Each part has a canvas of its own, so that a level's tutorial can show the part
/// above its dark overlay.
class HUDIngameTopPanel : public HUDSidePanel {
    COMPONENT(HUDIngameTopPanel, HUDSidePanel)

public:
    Ref<Canvas> PanelGoal, PanelPortrait, PanelMoves;

    void SetLayerToAllCanvas(SortingLayer layer) const;
};

class HUDIngameBottomPanel : public HUDSidePanel {
    COMPONENT(HUDIngameBottomPanel, HUDSidePanel)

public:
    Ref<GameBoostsPanel> BoostsPanel;

    void SetLayerToAllCanvas(SortingLayer layer) const;
};
