/*
 * Holds the state of the joined league and closes it when its time is up. Update merges the
 * server's records into the league and its room. End waits for the prize, which AskForEnd
 * requests, and then shows either the items or the place that won nothing.
 */
#include "events/leagues/GlobalLeague.h"

#include "config/StaticData.h"
#include "config/events/StaticLeagues.h"
#include "config/levels/LevelsData.h"
#include "core/Screens.h"
#include "events/EventRewards.h"
#include "net/operations/EventOperations.h"
#include "net/operations/LevelOperations.h"
#include "net/records/BaseApiResponse.h"
#include "profile/RewardScreens.h"
#include "profile/SendAndApply.h"
#include "profile/TellRefusal.h"
#include "profile/locations/UserLocation.h"

/// Added to the number of a league's next level if the game has no level with that number.
static constexpr int LeagueLevels = 9000;

const ServerLeaguesData* GlobalLeague::Static() const {
    return Game::Static->StaticLeagues->GetByType(Type);
}

std::vector<ItemCount> GlobalLeague::GetRewardForPlace(int place) const {
    // The room's own prizes win. The configured ones are used only if the room has none and the
    // league's type is known.
    return Room.Rewards.Empty() && Static() ? Static()->RewardsForPlace.Get(place) : Room.RewardFor(place);
}

void GlobalLeague::Update(const ServerLeague& record, bool byServer) {
    if (!record.Type.empty()) Type = record.Type;
    if (record.Round) Round = *record.Round;
    // A missing or zero level keeps the previous one. If level 120 doesn't exist, 9120 is used.
    if (const int level = record.LevelId.value_or(0))
        NextLevelId = Game::Static->Levels->Get(level) ? level : level + LeagueLevels;
    Room.Update(record, record.Reward, byServer);
}

Promise<> GlobalLeague::End() {
    if (IsActive()) co_return;
    const EventPrize prize = co_await EventRewards::Fetch(Type, true, [this] { return AskForEnd(); });
    if (!prize.Items.empty())
        co_await RewardScreens::ShowItemsList(prize.Items, "");
    else
        co_await Screens::ShowInfo(Game::Localize("chef_league_title"),
                                   Game::Localize("league_no_prize", {std::to_string(prize.Place)}),
                                   Game::Localize("continue"));
}

Promise<EventPrize> GlobalLeague::AskForEnd() {
    co_await EventRewards::PrepareEnd(Room.RoomTimeEnd);
    // Read after PrepareEnd but before the request, so that the place is the final one and records
    // that come with the answer can't change it.
    const int place = Room.Place();
    const auto answer = co_await SendAndApply(Quietly(LeagueEndOperation(Type)));
    // Not awaited, so the prize doesn't depend on its outcome.
    SendAndApply(ClearLevelSectionsOperation());
    UserLocation::UpdateMainButtons();
    co_return EventPrize{EventRewards::OfEnd(*answer), place};
}

void GlobalLeague::ResetRoundsCount(int needGroup) {
    // Nothing to reset in a league that is closed or has no round behind it.
    if (IsDisposed || Round.Get() <= 0) return;
    // `Room.RoomId` is read in the next frame, when the operation is built, while `needGroup` is
    // copied now.
    Streams::NextFrame().Then(
        this, [this, needGroup] { SendAndApply(LeagueResetRoundsCountOperation(Room.RoomId, needGroup)); });
}

void GlobalLeague::Dispose() {
    IsDisposed = true;
    Room.Dispose();
}
