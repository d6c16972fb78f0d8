#pragma once

#include "core/Game.h"
#include "engine/scene/Object.h"

class CanvasGroup;
class HUDLoadingScreen;
class InGameHUD;
class MenuSlider;
class Money1Panel;
class OffersController;
class ResourcePanel;

/// The root of the HUD's template: it gathers the panels, and passes on what others ask of the main tab.
class HUDContent : public Component {
    COMPONENT(HUDContent, Component)
public:
    Ref<MenuSlider> MenuPanel;
    Ref<::OffersController> OffersController;
    Ref<InGameHUD> InGamePanel;
    Ref<HUDLoadingScreen> LoadingScreen;
    Ref<::Money1Panel> Money1Panel;
    Ref<ResourcePanel> LivesPanel;
    Ref<ResourcePanel> StarsPanel;

    /// Shows the panels that belong to this face of the HUD.
    void ShowState(HudState state);

private:
    /// The counters stay active outside the menu, unseen, so that a window can lift one.
    Ref<CanvasGroup> _topBar;
};
