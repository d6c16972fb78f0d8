#pragma once

#include "ui/hud/menu/MenuScreen.h"

class ScrollSnap;
class Text;

/// Shows the locations as a row of cards, and begins at the current one. The card of a running league comes
/// last.
class LocationsNewPage : public Component {
    COMPONENT(LocationsNewPage, Component)
public:
    void OnCreated() override;

private:
    Ref<ScrollSnap> scroll;
    Ref<Object> _panelTemplate;
};

/// The row of locations as a tab of the menu. At present, the menu has no such tab.
class LocationsScreen : public MenuScreen {
    COMPONENT(LocationsScreen, MenuScreen)
public:
    void OnStart() override;

private:
    Ref<Text> _title;
};
