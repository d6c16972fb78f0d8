#pragma once
#include "ui/framework/controls/buttons/TabPages.h"
#include "ui/hud/menu/MenuScreen.h"

class Text;

/// The pages of the rankings: the week's contest if there is one, the players, and the teams. Remembers the
/// selected page while the player is on another tab of the menu.
class RatingsMainView final : public Component {
    COMPONENT(RatingsMainView, Component)
public:
    static constexpr int TAB_WEEKLY = 0, TAB_PLAYERS = 1;

    void OnShow();
    void UpdateVisual();
    void SelectTab(int index) { _pages.SelectTab(index); }

    void OnCreated() override;

private:
    TabPages _pages;
    int _selectedTabIndex = -1;
};

/// The menu's tab with the rankings. As long as the player's level is too low, the tab only says which level
/// unlocks it.
class RatingsScreen final : public MenuScreen {
    COMPONENT(RatingsScreen, MenuScreen)
public:
    Ref<RatingsMainView> MainView;

    void OnShow() override;

private:
    Ref<Object> _lowLevelView;
    Ref<Text> _lowLevelText;
};
