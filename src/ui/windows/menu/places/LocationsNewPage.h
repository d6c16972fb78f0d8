#pragma once

#include "ui/hud/menu/MenuScreen.h"

class ScrollSnap;
class Text;

/// Shows all locations as a row of cards, and begins at the current one. If a league is scheduled, its card
/// comes last.
class LocationsNewPage : public Component {
    COMPONENT(LocationsNewPage, Component)
public:
    void OnCreated() override;

private:
    Ref<ScrollSnap> scroll;
    Ref<Object> _panelTemplate;
};

/// A tab of the menu with the row of locations.
class LocationsScreen : public MenuScreen {
    COMPONENT(LocationsScreen, MenuScreen)
public:
    void OnStart() override;

private:
    Ref<Text> _title;
};
