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

/// The component at the root of the HUD's content. Gives access to the HUD's panels, and forwards calls to
/// the menu's main tab.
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

    /// Shows the panels that belong to this state of the HUD, and hides the others.
    void ShowState(HudState state);

    // --- Calls to the menu's main tab; see MainScreen ---
    MainScreen* MainTab() const;
    void UpdateMainButtons(bool fakeLocation = false);
    Promise<> UpdateMainButtonsAnim();
    void SetUpdateMainButtonsLock(bool locked);
    /// Lets a spark fly from each of these world positions to the button of the tasks. Resolved when the last
    /// spark has landed.
    Promise<> ShowParticlesFromLocation(const std::vector<Vector3>& positions);

private:
    Promise<> FlySpark(Vector3 from, float delay);

    Template _locationParticles;
    /// Holds the profile button and the counters of lives, coins and stars. Outside the menu the group is
    /// transparent, but not inactive, so that a window can show a single counter
    /// (ResourcePanel::AddToWindow).
    Ref<CanvasGroup> _topBar;
};
