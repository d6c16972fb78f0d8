/*
 * Sets the actions of two buttons as they start; the HUD and its menu are looked up only at the
 * click.
 */
#include "ui/hud/main/ShortcutButtons.h"

#include "core/Game.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/menu/MenuSlider.h"

COMPONENT_FIELDS(PlayGameButton);
COMPONENT_FIELDS(MainScreenOpener);

void PlayGameButton::OnStart() {
    SetText(Game::Localize("play"));
    SetOnClick([] { Game::TryStartLevel(); });
}

void MainScreenOpener::OnStart() {
    SetOnClick([] { Game::HUD->Content->MenuPanel->SelectTab(MenuSlider::TAB_MAIN); });
}
