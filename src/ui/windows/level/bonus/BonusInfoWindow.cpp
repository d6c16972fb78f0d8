/*
 * Fills the window with fixed texts, a frame that suits the level, and a button that runs the
 * caller's callback. The picture is added only during a mouse race.
 */
#include "ui/windows/level/bonus/BonusInfoWindow.h"

#include "config/levels/LevelData.h"
#include "core/Game.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/level/panels/ColorableObject.h"
#include "ui/windows/level/warnings/LevelStakes.h"

COMPONENT_FIELDS(BonusInfoWindow, FIELD(_title), FIELD(_desc), FIELD(_frame), FIELD(_btnPlay), FIELD(_image));

BonusInfoWindow* BonusInfoWindow::Of(const LevelData* level, Callback<> play) {
    // The lambda holds references to the parameters of Of, so it may run only before Of returns.
    return Game::Windows->ScreenChange<BonusInfoWindow>(
        OtherWindows::Minimize, [&](BonusInfoWindow* window) { window->Init(level, play); });
}

void BonusInfoWindow::Init(const LevelData* level, Callback<> play) {
    _title->Set(Game::Localize("bonus_title"));
    _desc->Set(Game::Localize("bonus_info_desc"));
    _btnPlay->SetText(Game::Localize("play"));
    // Copies the callback into the handler, because the parameter is gone by the time of a click.
    _btnPlay->SetOnClick(this, [play] { play(); });
    _frame->SetByLevel(level);
    // Whatever follows this line happens only in a mouse race.
    if (!LevelStakes::MouseRace()) return;
    _image->Owner()->SetActive(true);
    IconPlacer::LoadFromAssets(_image, "img/races/mouse/info_bonus");
}
