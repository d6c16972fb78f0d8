#pragma once

#include "engine/draw/Graphic.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class Canvas;
class GameBoostsPanel;

/// A bar above or below the board. It waits beyond the screen's edge until it is asked in.
class HUDSidePanel : public Component {
    COMPONENT(HUDSidePanel, Component)

public:
    static constexpr float FADE_DURATION = 0.3f;

    bool IsVisible() const { return _isVisible; }
    /// With `force` it is there at once.
    void SetVisible(bool show, bool force = false);

    void OnCreated() override;

private:
    float _hiddenPositionY = -300; ///< from where it is seen
    float _visiblePosition = 0;
    bool _isVisible = false;
    Tween _slide;
};

/// Its parts have canvases of their own, so that a lesson can lift each over its shade.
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
