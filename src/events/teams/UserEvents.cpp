/*
 * Keeps the team events by type and passes each server record to its event, then raises Updated
 * once for the whole batch. The static getters reach the events through the current player.
 */
#include "events/teams/UserEvents.h"

#include "core/Game.h"
#include "events/teams/UserCommunityEventTeamBattle.h"
#include "events/teams/UserCommunityEventTeamChest.h"

// Defined here, where the event classes are complete types.
UserEvents::UserEvents() = default;
UserEvents::~UserEvents() = default;

template <class T>
T* UserEvents::GetEvent() {
    // The cast holds because FindOrCreateAndUpdate stores a T under T::TYPE.
    return Game::User && Game::User->Events ? static_cast<T*>(Game::User->Events->All.Get(T::TYPE).Get())
                                            : nullptr;
}

UserCommunityEventTeamChest* UserEvents::CommunityEventTeamChest() {
    return GetEvent<UserCommunityEventTeamChest>();
}

UserCommunityEventTeamBattle* UserEvents::CommunityEventTeamBattle() {
    return GetEvent<UserCommunityEventTeamBattle>();
}

/// Updates the event of the class T, and creates it if necessary. Ignores a record that names another type of
/// event.
template <class T, class Record>
void UserEvents::FindOrCreateAndUpdate(const Record* record) {
    if (!record || record->Type != T::TYPE) return;
    if (!All.Has(T::TYPE)) All[T::TYPE] = Make<T>();
    All.Get(T::TYPE)->Update(record);
}

void UserEvents::Update(const ServerCommunityEvents* eventsData) {
    if (!eventsData) return;
    FindOrCreateAndUpdate<UserCommunityEventTeamChest>(eventsData->TeamChestData.Get());
    FindOrCreateAndUpdate<UserCommunityEventTeamBattle>(eventsData->TeamBattleData.Get());
    Updated.Raise();
}

void UserEvents::Free() {
    // Empties All first, so the getters find no event while the events are being freed.
    for (const auto& [type, event] : std::exchange(All, {})) event->Free();
}
