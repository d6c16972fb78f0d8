/*
 * Opens three event windows, each filled by a lambda that is handed to ScreenChange, and reacts to
 * their play taps and timer. A tap in the first window looks the race up again by its type, then
 * either starts it or goes on to a level. The mouse race window goes straight to a level, and the
 * cooldown window closes itself once its race no longer counts as lost.
 */
#include "ui/windows/events/races/DeliveryRaceInfoWindow.h"

#include "core/Game.h"
#include "engine/ui/Text.h"
#include "events/races/GlobalRaces.h"
#include "events/races/UserEventDeliveryRace.h"
#include "events/races/UserEventMidnightRace.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(DeliveryRaceInfoWindow);
COMPONENT_FIELDS(MouseRaceInfoWindow);
COMPONENT_FIELDS(MidnightRaceCooldownWindow, FIELD(_skeletonLoseGraphicHolder));

DeliveryRaceInfoWindow* DeliveryRaceInfoWindow::OfPlace(UserRaceBase* race, std::optional<int> place,
                                                        bool isWon) {
    const auto init = [&](DeliveryRaceInfoWindow* window) {
        window->Init(race);
        const std::string key = "race_" + race->Type() + (isWon ? "_complete_desc" : "_fail_desc");
        // Without a place the text stays as Init leaves it. For type "tip" and a win the key is
        // "race_tip_complete_desc".
        if (place) window->_infoText->Set(Game::Localize(key, {std::to_string(*place)}));
    };
    return Game::Windows->ScreenChange<DeliveryRaceInfoWindow>(OtherWindows::Stay, init);
}

void DeliveryRaceInfoWindow::OnPlayButtonClicked() {
    if (_isClicked) return;
    // GlobalRaces::CurrentRace() would be wrong here: it may be a race of another kind.
    const Keep<UserRaceBase> race = GlobalRaces::OfType(_userEvent->Type());
    const auto* inStages = dynamic_cast<const UserEventMidnightRace*>(race.Get());
    // An inited race needs no start, except a midnight race with NeedReinit. For a race of another
    // kind, or for null, the cast gives null and that exception does not apply.
    if (!race || (race->IsInited() && !(inStages && inStages->NeedReinit))) {
        Close();
        return Game::TryStartLevel();
    }
    // Blocks further taps while the start is under way. Finally clears the flag after a failure
    // too, so the player can tap again.
    _isClicked = true;
    race->StartEvent().Then(this, [race] { race->AfterInit(); }).Finally(this, [this] {
        _isClicked = false;
    });
}

MouseRaceInfoWindow* MouseRaceInfoWindow::Of(UserEventMouseRace* race) {
    const auto init = [&](MouseRaceInfoWindow* window) {
        window->Init(race);
        window->_infoText->Set(race->InfoDesc());
    };
    return Game::Windows->ScreenChange<MouseRaceInfoWindow>(OtherWindows::Stay, init);
}

void MouseRaceInfoWindow::OnPlayButtonClicked() {
    Close();
    Game::TryStartLevel();
}

MidnightRaceCooldownWindow* MidnightRaceCooldownWindow::Of(UserEventMidnightRace* race) {
    const auto init = [&](MidnightRaceCooldownWindow* window) {
        AddScene(race->SkeletonLoseGraphicTemplateName(), window->_skeletonLoseGraphicHolder);
        window->Init(race);
    };
    return Game::Windows->ScreenChange<MidnightRaceCooldownWindow>(OtherWindows::Stay, init);
}

void MidnightRaceCooldownWindow::OnTimer() {
    static_cast<const UserEventMidnightRace&>(*_userEvent).IsLose() ? EventEnterWindow::OnTimer() : Close();
}
