/*
 * Finds the running game's hot kitchen, or null while the global data or its contests don't exist.
 */
#include "events/hunger/UserFireHunger.h"

#include "core/Game.h"
#include "events/GlobalData.h"
#include "events/hunger/GlobalHunger.h"

UserFireHunger* UserFireHunger::Current() {
    if (!Game::Global || !Game::Global->Hunger) return nullptr;
    // The cast holds because GlobalHunger registers UserFireHunger under this type.
    return static_cast<UserFireHunger*>(Game::Global->Hunger->All.Get(TYPE).Get());
}
