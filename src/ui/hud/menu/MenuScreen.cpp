/*
 * Turns a tab's object on and off together with its IsShowed flag.
 */
#include "ui/hud/menu/MenuScreen.h"

COMPONENT_FIELDS(MenuScreen);

void MenuScreen::OnShow() {
    IsShowed = true;
    Owner()->SetActive(true);
}

void MenuScreen::OnHide() {
    IsShowed = false;
    Owner()->SetActive(false);
}
