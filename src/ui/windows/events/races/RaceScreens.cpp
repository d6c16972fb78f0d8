/*
 * Registers, during static initialization, the answers to four requests of the race models, so a
 * model can ask for a window without knowing its class.
 */
#include "core/Game.h"
#include "events/races/UserEventMidnightRace.h"
#include "ui/framework/windows/WindowsQueueController.h"
#include "ui/windows/events/races/DeliveryRaceInfoWindow.h"
#include "ui/windows/events/races/DeliveryRaceWindow.h"
#include "ui/windows/events/races/MidnightRaceWindow.h"

// Opens the windows that a race asks for: the race's model lies in `events` and must not include windows.

static const bool KNOWN[] = {
    UserRaceBase::ShowWindow.Answer([](UserRaceBase* race) {
        // The more specific type is tested first; a race that fails the cast gets the delivery
        // window.
        if (auto* inStages = dynamic_cast<UserEventMidnightRace*>(race))
            return AbstractWindow::WhenClosed(MidnightRaceWindow::Of(inStages));
        return AbstractWindow::WhenClosed(DeliveryRaceWindow::Of(race));
    }),
    UserRaceBase::ShowInvitation.Answer(
        [](UserRaceBase* race) { DeliveryRaceInfoWindow::OfPlace(race, std::nullopt, true); }),
    UserEventMidnightRace::ShowCooldown.Answer(
        [](UserEventMidnightRace* race) { MidnightRaceCooldownWindow::Of(race); }),
    UserEventMidnightRace::ShowJoined.Answer([](UserEventMidnightRace* race) {
        // The queued entry is removed first, so that it does not open the race's window again
        // after this one.
        if (Game::WindowsQueueController) Game::WindowsQueueController->RemoveFromQueue(race->Type());
        if (MidnightRaceWindow* window = MidnightRaceWindow::Of(race)) window->ShowRewardHint();
    }),
};
