/*
 * Invites the player into the league and enters it when the button is tapped. A check every second
 * closes the window once HasLeagueScheduleShow() is false; Enter closes it when its request has
 * ended. Apart from the window, the code also answers GlobalLeagues::ReloadLocation by loading the
 * current location again.
 */
#include "ui/windows/events/cups/ChiefLeagueEnterWindow.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "engine/ui/Text.h"
#include "events/GlobalData.h"
#include "events/leagues/GlobalLeagues.h"
#include "foundation/GameTime.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/location/LocationLoader.h"

COMPONENT_FIELDS(ChiefLeagueEnterWindow, FIELD(_title), FIELD(_enterButton), FIELD(_spinner));

// The handler is registered during static initialisation. It looks up the loader at each call and
// does nothing until the game is loaded.
static const bool KNOWN = GlobalLeagues::ReloadLocation.Answer([] {
    if (!Game::LocationLoader || !Game::IsLoaded) return;
    // During a level, the effect would cover the board.
    Game::IsInMenu() ? Game::LocationLoader->LoadCurrentLocationWithEffect()
                     : Game::LocationLoader->LoadCurrentLocation();
});

ChiefLeagueEnterWindow* ChiefLeagueEnterWindow::Of(int scheduleId) {
    return Game::Windows->ScreenChange<ChiefLeagueEnterWindow>(
        OtherWindows::Close, [&](ChiefLeagueEnterWindow* window) {
            window->_title->Set(Game::Localize("chef_league_title"));
            SetUpButton(window->_enterButton, "enter", window,
                        [window, scheduleId] { window->Enter(scheduleId); });
            GameTime::EverySecond(window, [window] {
                const bool isOver = !Game::Global->Leagues->HasLeagueScheduleShow();
                // An active spinner means that Enter is at work, and it closes the window itself.
                if (isOver && !window->_spinner->ActiveSelf() && !window->IsClosing()) window->Close();
            });
        });
}

Promise<> ChiefLeagueEnterWindow::Enter(int scheduleId) {
    _spinner->SetActive(true);
    _enterButton->SetLock(true);
    // Held until the coroutine ends, and so across the wait below.
    const LockHold lock = Locker::Hold("LeagueInit");
    // The league's next season may have begun while the invitation was open.
    const ServerScheduleItem* running = Game::Global->Leagues->HasLeagueSchedule();
    // EitherWay goes on after a failure too; otherwise the window would stay open with its button
    // locked.
    co_await Game::Global->Leagues->InitLeague(running ? running->Id : scheduleId).EitherWay();
    if (Exists()) Close();
}
