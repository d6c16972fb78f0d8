#pragma once

#include "ui/hud/menu/MenuScreen.h"

class ScrollSnap;
class Text;

/// All locations as a row of cards that rests on the current one. A league that is scheduled comes last.
class LocationsNewPage : public Component {
    COMPONENT(LocationsNewPage, Component)
public:
    void OnCreated() override;

private:
    Ref<ScrollSnap> scroll;
    Ref<Object> _panelTemplate;
};

/// The same page as a tab of the menu.
class LocationsScreen : public MenuScreen {
    COMPONENT(LocationsScreen, MenuScreen)
public:
    void OnStart() override;

private:
    Ref<Text> _title;
};
