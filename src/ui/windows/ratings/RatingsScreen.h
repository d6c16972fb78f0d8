#pragma once
#include "ui/framework/controls/buttons/TabPages.h"
#include "ui/hud/menu/MenuScreen.h"

class Text;

/// The pages of the ratings: the week's contest while there is one, the players and the teams. The page that
/// was chosen stays for as long as the menu does.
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

/// The menu's tab of the ratings. Below their level it only says from when on there are any.
class RatingsScreen final : public MenuScreen {
    COMPONENT(RatingsScreen, MenuScreen)
public:
    Ref<RatingsMainView> MainView;

    void OnShow() override;

private:
    Ref<Object> _lowLevelView;
    Ref<Text> _lowLevelText;
};
