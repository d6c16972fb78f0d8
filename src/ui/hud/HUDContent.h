#pragma once

#include "core/Game.h"
#include "engine/data/Template.h"
#include "engine/scene/Object.h"

class BonusChestBalloon;
class CanvasGroup;
class HUDLoadingScreen;
class InGameHUD;
class MainScreen;
class MenuSlider;
class Money1Panel;
class OffersController;
class ProgressWheelSlider;
class ResourcePanel;
class UserProfileButton;

/// The root of the HUD's template: it gathers the panels, and passes on what others ask of the main tab.
class HUDContent : public Component {
    COMPONENT(HUDContent, Component)
public:
    Ref<MenuSlider> MenuPanel;
    Ref<::OffersController> OffersController;
    Ref<InGameHUD> InGamePanel;
    Ref<HUDLoadingScreen> LoadingScreen;
    Ref<Object> DebugPanel;
    Ref<::Money1Panel> Money1Panel;
    Ref<ResourcePanel> LivesPanel;
    Ref<ResourcePanel> StarsPanel;
    Ref<UserProfileButton> ProfileButton;
    Ref<::BonusChestBalloon> BonusChestBalloon;
    Ref<::ProgressWheelSlider> ProgressWheelSlider;

    /// Shows the panels that belong to this face of the HUD.
    void ShowState(HudState state);

    // --- The main tab; see MainScreen ---
    MainScreen* MainTab() const;
    void UpdateMainButtons(bool fakeLocation = false);
    Promise<> UpdateMainButtonsAnim();
    void SetUpdateMainButtonsLock(bool locked);
    /// A spark flies from each of these places of the world to the tasks' button.
    Promise<> ShowParticlesFromLocation(const std::vector<Vector3>& positions);

private:
    Promise<> FlySpark(Vector3 from, float delay);

    Template _locationParticles;
    /// The counters stay active outside the menu, unseen, so that a window can lift one.
    Ref<CanvasGroup> _topBar;
};
