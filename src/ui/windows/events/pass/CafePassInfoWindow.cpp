/*
 * Fills the rules window with four texts and the ticket's picture, then picks how the rules
 * appear: as a lesson during the tutorial, otherwise plainly, with a callback that tries to start
 * a level.
 */
#include "ui/windows/events/pass/CafePassInfoWindow.h"

#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/Image.h"
#include "events/passes/UserPassCafe.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/tutorials/CafePassTutor.h"

COMPONENT_FIELDS(CafePassInfoWindow, FIELD(_ticket));

CafePassInfoWindow* CafePassInfoWindow::Of(const UserPassCafe* pass) {
    return Game::Windows->ScreenChange<CafePassInfoWindow>(
        OtherWindows::Stay, [&](CafePassInfoWindow* window) { window->Init(*pass); });
}

void CafePassInfoWindow::Init(const UserPassCafe& pass) {
    SetTexts(pass.Title(), {Game::Localize("pass_cafe_info_1"), Game::Localize("pass_cafe_info_2"),
                            Game::Localize("pass_cafe_info_3"),
                            Utils::Localize("pass_cafe_info_prem", pass.MarkedTitle())});
    // The pass's type completes the path, so a new type needs a picture of its own: type `abc`
    // loads `img/passes/ticket_gold_abc`.
    IconPlacer::LoadFromAssets(_ticket, TICKET_PATH + pass.Type());
    if (CafePassTutor::IsRunning())
        ShowAsLesson("pass_info_w");
    else
        ShowPlain([] { Game::TryStartLevel(); });
}
