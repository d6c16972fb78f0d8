/*
 * Ties each type name of a race to its class and to a field of ServerRaces, and gives access to
 * the races of the loaded game.
 */
#include "events/races/GlobalRaces.h"

#include "core/Game.h"
#include "events/GlobalData.h"
#include "events/races/UserEventDeliveryRace.h"
#include "events/races/UserEventMidnightRace.h"

GlobalRaces::GlobalRaces()
    : GlobalEventScheduled({KindOf<UserEventDeliveryRace, &ServerRaces::Delivery>("delivery"),
                            KindOf<UserEventMidnightRace, &ServerRaces::Midnight>("midnight"),
                            KindOf<UserEventTipRace, &ServerRaces::Tip>("tip"),
                            KindOf<UserEventPicnicRace, &ServerRaces::Picnic>("picnic"),
                            KindOf<UserEventMouseRace, &ServerRaces::Mouse>("mouse")}) {}

// Null while no game is loaded, which CurrentRace and OfType check before they search.
GlobalRaces* GlobalRaces::Loaded() {
    return Game::Global ? Game::Global->Races.Get() : nullptr;
}
