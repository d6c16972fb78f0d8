/*
 * Builds the locations from the static data, applies the server's records to them, and decides
 * which one is `Current`. Locations are taken to have consecutive ids, so the next one is looked
 * up as the current id plus one. Lower layers, such as the network and the backdrop, ask for the
 * player's place through calls that are answered at the top. Locations can be finished in two
 * ways: through a window for the current one, or silently in a loop that goes on for as long as
 * `Current` changes.
 */
#include "profile/locations/UserLocations.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/collections/StaticCardCollection.h"
#include "config/items/ItemCountExtension.h"
#include "core/Game.h"
#include "events/GlobalData.h"
#include "events/leagues/GlobalLeague.h"
#include "events/leagues/GlobalLeagues.h"
#include "gameplay/show/Backdrop.h"
#include "net/operations/BaseApiRequest.h"
#include "net/records/ServerUserParts.h"
#include "profile/UserData.h"

// Null until the user and the locations exist, so each answer below needs a value for that case.
static const UserLocation* Rebuilt() {
    return Game::User && Game::User->Locations ? Game::User->Locations->Current : nullptr;
}

// Initialising this array is what registers the answers; its values aren't read here.
static const bool KNOWN[] = {
    StaticCardCollection::IsLocationFinished.Answer([](int id) {
        const UserLocation* current = Rebuilt();
        // Every location before the current one counts as finished. If the player is at location 3
        // and it is unfinished, the answer is true for 1 and 2, and false for 3 and 4.
        return current && (id < current->Id() || (id == current->Id() && current->IsFinished));
    }),
    BaseApiRequest::GetCurrentLocation.Answer([]() -> std::string {
        if (!Game::IsLoaded) return "";
        // A joined league takes precedence: its type is sent in place of the location's id.
        if (const GlobalLeague* league = GlobalLeagues::Joined()) return league->Type;
        return Rebuilt() ? std::to_string(Rebuilt()->Id()) : "";
    }),
    Backdrop::PlaceOfPlayer.Answer([] { return Rebuilt() ? Rebuilt()->Id() : 0; }),
};

UserLocations::UserLocations() {
    if (!Game::Static || !Game::Static->Locations) return;
    for (const auto& [id, data] : Game::Static->Locations->All) All.push_back(Make<UserLocation>(data));
    if (!All.empty()) Current = All.front();
}

void UserLocations::Update(const ServerLocations* record) {
    if (!record) return;
    // Null if the record names an unknown location; `Current` then keeps its old value. A record
    // without a location leaves the player where they are.
    UserLocation* const current = record->Current ? GetById(*record->Current) : Current;
    if (current)
        Current = current;
    else if (record->Current)
        LogWarning("The profile is at location " + std::to_string(*record->Current) +
                   ", which doesn't exist");
    // Must come before the loop below, which reads `IsFinished`. Suppose that the configuration
    // ends at 5, the profile is at 7, and `Current` is still 1: the loop then steps over finished
    // locations and stops at the first unfinished one, or at 5.
    for (const auto& [id, entry] : record->Locations)
        if (UserLocation* location = GetById(id)) location->Update(&entry);
    // The profile may be at a location that this device's configuration lacks. Then the player continues at
    // the last location of that configuration.
    while (!current && Current && Current->IsFinished && GetById(Current->Id() + 1))
        Current = GetById(Current->Id() + 1);
    Updated.Raise();
}

bool UserLocations::HasWork() const {
    return Current && (!Current->GetAvailableQuests().empty() || Current->CanAdvance());
}

UserLocation* UserLocations::GetById(int id) const {
    const auto found = std::ranges::find(All, id, &UserLocation::Id);
    return found == All.end() ? nullptr : found->Get();
}

// Without a scheduled league everything is open. If the league's location is 4, location 4 is
// still open and 5 is closed.
static bool IsOpenByLeague(const UserLocation* location) {
    const GlobalLeagues* leagues = Game::Global ? Game::Global->Leagues.Get() : nullptr;
    const ServerScheduleItem* season = leagues ? leagues->HasAnyLeagueSchedule() : nullptr;
    return !season || location->Id() <= season->LocationId;
}

std::vector<UserLocation*> UserLocations::AllByLeague() const {
    std::vector<UserLocation*> open;
    std::ranges::copy_if(All, std::back_inserter(open), &IsOpenByLeague);
    return open;
}

UserLocation* UserLocations::GetByIdAndLeague(int id) const {
    UserLocation* location = GetById(id);
    return location && IsOpenByLeague(location) ? location : nullptr;
}

// Null at the last location, but also if a league closes the following one.
UserLocation* UserLocations::Next() const {
    return Current ? GetByIdAndLeague(Current->Id() + 1) : nullptr;
}

Promise<> UserLocations::TryEndLocation(bool ignoreAutoCompleteSettings) const {
    const bool isWanted = ignoreAutoCompleteSettings || Game::Settings->AUTO_COMPLETION_LOCATION;
    if (!isWanted || !Current || !Current->PlayerCanComplete()) return Promise<>::Resolved();
    return ShowBuildWindow(Current, ignoreAutoCompleteSettings);
}

Promise<> UserLocations::UpdateLocationsOnGameStart() {
    if (Game::Settings->AUTO_COMPLETION_LOCATION && Current && Current->PlayerCanComplete())
        co_await TryEndAllLocationsSilent();
}

Promise<std::vector<ItemCount>> UserLocations::TryEndAllLocationsSilent() {
    std::vector<ItemCount> rewards;
    // `done` is the location handled in the previous round, so the loop ends when
    // `AdvanceLocation` has left `Current` unchanged. Example: the stars suffice for location 3
    // but not for 4. The first round finishes 3 and moves on to 4, the second changes nothing, and
    // the loop ends.
    for (UserLocation* done = nullptr; Current != done;) {
        UserLocation* location = done = Current;
        if (location->PlayerCanComplete()) {
            // The order matters, since a quest can be done only after those that it requires. Each
            // quest is tested right before its turn, because the quests before it have cost stars.
            // If finishing one is rejected, the whole run ends with that error.
            for (UserQuest* quest : location->GetLocationQuestsInOrder())
                if (quest->PlayerCanComplete()) co_await location->FinishQuest(quest);
            if (location->IsFinished) ItemCountExtension::MergeItemCounts(rewards, location->Reward);
        }
        // Also called if nothing was finished in this round, since the location may have been
        // complete before.
        co_await location->AdvanceLocation(false);
    }
    co_return rewards;
}
