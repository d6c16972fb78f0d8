/*
 * Fills the window and handles its two buttons. Both go through CloseBy, which logs the click with
 * the player's level and then closes the window. Continue also tries to start a level after that.
 */
#include "ui/windows/level/NeedStarsLevelScreen.h"

#include "config/StaticData.h"
#include "config/levels/LevelsData.h"
#include "core/Game.h"
#include "engine/ui/Text.h"
#include "net/ServerLogs.h"
#include "profile/UserData.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/main/LeagueState.h"

COMPONENT_FIELDS(NeedStarsLevelScreen, FIELD(_title), FIELD(_desc), FIELD(_btnContinue), FIELD(_btnClose));

NeedStarsLevelScreen* NeedStarsLevelScreen::Of(OtherWindows others) {
    return Game::Windows->ScreenChange<NeedStarsLevelScreen>(
        others, [](NeedStarsLevelScreen* window) { window->Init(); });
}

void NeedStarsLevelScreen::Init() {
    _title->Set(Game::Localize("get_stars_title"));
    _desc->Set(Game::Localize("get_stars_desc"));
    _btnContinue->SetText(Game::Localize("continue"));
    _btnContinue->SetOnClick(this, &NeedStarsLevelScreen::Continue);
    _btnClose->SetOnClick(this, [this] { CloseBy(ServerLogs::Close); });
}

void NeedStarsLevelScreen::CloseBy(const std::string& button) {
    ServerLogs::StarsClick(Game::User->Level(), button);
    Close();
}

void NeedStarsLevelScreen::Continue() {
    CloseBy(ServerLogs::Continue);
    // A level is started only if there is one for the player's current number, or if the player is
    // in a league. If neither holds, the button just closes the window.
    if (Game::Static->Levels->Get(Game::User->Level()) || LeagueState::Now().IsInLeague)
        Game::TryStartLevel();
}
