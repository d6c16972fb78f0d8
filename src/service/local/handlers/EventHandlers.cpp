#include "net/operations/EventOperations.h"
#include "service/local/LocalHandler.h"

// Handlers for races in stages, the weekly contest and team events.

namespace {
// --- Races in stages ---

/// Calls `change` with the player's race of this type, if that is a race in stages, and copies all races into
/// the answer.
template <class F>
void ChangeRace(LocalCall& call, std::string_view type, F change) {
    ServerRaces& races = call.profile.GetRaces();
    if (type == "midnight") change(races.Midnight);
    if (type == "picnic") change(races.Picnic);
    call.response.GetRaces() = races;
}

ServerMidnightRaceData NoRace(bool needReinit) {
    ServerMidnightRaceData race;
    race.Id = -1;
    race.CooldownEndTime = 0;
    race.NeedReinit = needReinit;
    return race;
}

void StartCooldown(LocalCall& call, const EventRequest& request) {
    ChangeRace(call, request.Type, [](auto& race) {
        if (race) race->SetCooldownClearProgress();
    });
}

/// Ends the pause after a loss. If the race is still running, the player can then join it again.
void EndCooldown(LocalCall& call, const EventRequest& request) {
    const auto& schedule = call.profile.GetRaces().Schedule;
    const auto entry = std::ranges::find(schedule, request.Type, &ServerScheduleItem::Type);
    const bool isRunning = entry != schedule.end() && entry->IsActive() && GameTime::Now() < entry->TimeEnd;
    ChangeRace(call, request.Type, [&](auto& race) {
        if (!isRunning || !race || !race->CooldownEndTime) return void(race = NoRace(false));
        const std::int64_t end = race->Room ? race->Room->TimeEnd.value_or(entry->TimeEnd) : entry->TimeEnd;
        race = NoRace(*race->CooldownEndTime < end);
    });
}

void SetNoReinit(LocalCall& call, const RaceSetNoNeedReinitOperation::Request& request) {
    ChangeRace(call, request.Type, [&](auto& race) {
        if (request.Clear) {
            race = NoRace(false);
            race->Room.Make().ScheduleId = -1;
        }
        if (race) race->NeedReinit = false;
    });
}

void EndShown(LocalCall& call, const EventRequest& request) {
    ChangeRace(call, request.Type, [](auto& race) {
        if (!race) return;
        race->NeedShowEnd = false;
        race->ClearProgress();
    });
}

// --- The weekly contest ---

/// Removes the other players from the weekly contest. If the player takes part, the player's own points stay,
/// because the server may still lack the latest of them.
void ClearContest(LocalCall& call) {
    auto& contest = call.profile.GetContests().Weekly;
    if (!contest) return;
    if (contest->Users) contest->Users->Clear();
    if (EventRoomData* room = contest->Room.Get()) {
        const int own = contest->Id > 0 ? room->UsersScores.Get(CurrentUid()) : 0;
        room->UsersScores.Clear();
        room->LastActive.Clear();
        if (own > 0) room->UsersScores[CurrentUid()] = own;
    }
    call.response.GetContests().Weekly = contest;
}

// --- Team events ---

void EndTeamEvent(LocalCall& call, const LocalEventEndOperation::Request& request) {
    ServerCommunityEvents& events = call.profile.GetCommunityEvents();
    ServerUserCommunity& member = call.profile.GetUserCommunity();
    if (auto& chest = events.TeamChestData; chest && chest->Type == request.Type) {
        chest->ChestsInfo = nullptr;
        chest->IsEnded = true;
        member.EventLockChest.reset();
        member.EventChestId = -1;
    }
    if (auto& battle = events.TeamBattleData; battle && battle->Type == request.Type) {
        battle->IsEnded = true;
        member.EventTeamBattleId = -1;
    }
    call.response.GetCommunityEvents() = events;
    call.response.GetUserCommunity() = member;
}

void JoinTeamChest(LocalCall& call, const LocalEventTeamChestJoinLevelOperation::Request& request) {
    if (auto& chest = call.profile.GetCommunityEvents().TeamChestData)
        chest->GroupScoreOnJoin = request.JoinLevel;
}

/// Gives the player a chest of the team event. The player can then take part in this run of the event only
/// with this team.
void TakeTeamChest(LocalCall& call, const LocalEventTeamChestThresholdRewardOperation::Request& request) {
    auto& chest = call.profile.GetCommunityEvents().TeamChestData;
    if (!chest || chest->TakedTh(request.Index)) return;
    OrderedMap<int, bool>* own = chest->ChestsInfo.Find(CurrentUid());
    const std::vector<ItemCount>* reward = ElementAt(chest->ChestsRewards, request.Index - 1);
    if (!own || !reward) return;

    (*own)[request.Index] = false;
    // Notes the reward's id: if the player is removed from the team before the server hears of this chest,
    // the server sends the same reward again under this id.
    if (!call.NoteOnce("credited_drops", Format("chest_{}:{}", request.Index, chest->EventId.value_or(0))))
        return;
    call.AddItems(*reward, true);
    ServerUserCommunity& member = call.profile.GetUserCommunity();
    member.EventLockChest = Format("{}:{}", chest->EventId.value_or(0), member.Id.value_or(0));
    call.response.GetUserCommunity() = member;
    call.response.GetCommunityEvents().TeamChestData = chest;
}

const bool KNOWN = LocalHandler::Know({
    Handle<RaceCooldownOperation, StartCooldown>(),
    Handle<RaceCooldownEndOperation, EndCooldown>(),
    Handle<RaceSetNoNeedReinitOperation, SetNoReinit>(),
    Handle<RaceShowEndOperation, EndShown>(),
    Handle<ContestWeeklyClearDataOperation, ClearContest>(),
    Handle<LocalEventEndOperation, EndTeamEvent>(),
    Handle<LocalEventTeamChestJoinLevelOperation, JoinTeamChest>(),
    Handle<LocalEventTeamChestThresholdRewardOperation, TakeTeamChest>(),
});
} // namespace
