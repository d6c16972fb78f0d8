/*
 * Brings newer server data of the team and its two events into the profile without losing progress
 * that the server may not know yet. Merge handles the team first, then the chest event and the
 * battle, and each event starts from cleared progress if MergeCommon reports a restart. Scores of
 * the player and the team are mostly kept from falling. If the profile names no team, the events
 * are emptied at the end, whatever was merged before.
 */
#include "service/local/handlers/TeamMerge.h"

#include "service/local/LocalHandler.h"

namespace {
using TeamEvent = ServerCommunityEventData;

/// Merges the event's id, type and times, and whether it has ended. True if `newer` is another event, or has
/// begun anew.
bool MergeCommon(TeamEvent& own, const TeamEvent& newer) {
    // Worked out before TakePresent, which may replace the old id and the old flag. An event with
    // id 7 restarts if id 8 arrives, or if it had ended and the newer record is enabled.
    const bool restarts =
        (newer.EventId && own.EventId != newer.EventId) || (own.IsEnded == true && newer.Enabled());
    TakePresent(own, newer, &TeamEvent::EventId, &TeamEvent::StartTime, &TeamEvent::EndTime,
                &TeamEvent::IsEnded, &TeamEvent::Type);
    // Otherwise the flag of the ended event could stay when the newer record brings none.
    if (restarts) own.IsEnded.reset();
    return restarts;
}

/// Raises the score of `key` to `before` if the score is lower.
template <class Key>
void KeepScore(OrderedMap<Key, int>& scores, const Key& key, int before) {
    // A key that `scores` lacks is not added.
    if (int* score = scores.Find(key)) *score = std::max(*score, before);
}

/// Merges the team's data and the records of its members. Members whose record is missing in `newer` keep
/// their last one.
void MergeRoster(ServerCommunity& own, const ServerCommunity& newer) {
    using Data = ServerCommunityData;
    Data& data = own.Data.Make();
    TakePresent(data, *newer.Data, &Data::Name, &Data::Description, &Data::Lang, &Data::Type, &Data::Img,
                &Data::MinLevel, &Data::Count, &Data::Activity, &Data::Participants);
    if (!newer.ServerUsers) return;
    const MaybeMap<std::string, ServerUser> former = std::exchange(own.ServerUsers, newer.ServerUsers);
    // Participants has been merged above, so this goes by the newest list. If A, B and C had
    // records, and the newer data lists A and B but has a record only for A, then B keeps the
    // former record and C is dropped.
    for (const auto& [uid, member] : former)
        if (data.Participants.Has(uid) && !own.ServerUsers.Has(uid)) own.ServerUsers[uid] = member;
}

void ZeroOwnScore(OrderedMap<std::string, int>& scores) {
    if (int* score = scores.Find(CurrentUid())) *score = 0;
}
} // namespace

void TeamMerge::Merge(const ServerCommunity& newer) {
    MergeTeam(newer);
    ServerCommunityEvents& events = _profile.GetCommunityEvents();
    const Chest* chest = newer.Events ? newer.Events->TeamChestData.Get() : nullptr;
    const Battle* battle = newer.Events ? newer.Events->TeamBattleData.Get() : nullptr;
    if (chest && chest->Type == "chest") {
        // An event new to the profile is copied whole. The merge still runs, since it may have to
        // call UpdateChests.
        if (!events.TeamChestData) events.TeamChestData = *chest;
        MergeChest(*events.TeamChestData, *chest);
    }
    if (battle && battle->Type == "battle") {
        if (!events.TeamBattleData) events.TeamBattleData = *battle;
        MergeBattle(*events.TeamBattleData, *battle);
    }
    // Must come before the answer is filled: `events` refers to the record that LeaveEvents
    // empties, so the answer then shows no events either.
    if (TeamId() < 1) LeaveEvents();
    if (chest || battle) _response.GetCommunityEvents() = events;
}

void TeamMerge::MergeTeam(const ServerCommunity& newer) {
    if (!newer.Id || !newer.Data) return;
    Maybe<ServerCommunity>& own = _profile.GetGlobal().Community;
    // A participants list without the player removes the stored team, whichever team the list
    // belongs to. Data without such a list is merged if its id is that of the player's team.
    if (newer.Data->Participants && !newer.Data->Participants.Has(CurrentUid())) {
        own = nullptr;
    } else if (_profile.GetUserCommunity().Id == newer.Id) {
        // Drops the record of the player's former team.
        const bool isOfFormer = own && own->Id && own->Id != newer.Id;
        // Otherwise fields that the newer data lacks would keep the former team's values.
        if (isOfFormer) own = nullptr;
        own.Make().Id = newer.Id;
        MergeRoster(*own, newer);
    }
}

// Takes over the newer table, but doesn't let the player's own score fall: 50 stays 50 if 40
// arrives. If `_lastWordAt` is at or past the event's end, the server's 40 stands.
void TeamMerge::MergeScores(const TeamEvent& event, MaybeMap<std::string, int>& own,
                            const MaybeMap<std::string, int>& newer) const {
    if (!newer) return;
    const int before = own.Get(CurrentUid());
    own = newer;
    const bool isLastWord = event.EndTime && _lastWordAt >= *event.EndTime;
    if (!isLastWord) KeepScore(own, CurrentUid(), before);
}

void TeamMerge::MergeChest(Chest& own, const Chest& newer) const {
    if (MergeCommon(own, newer)) {
        own.ChestsInfo = nullptr;
        own.UsersScore = nullptr;
        own.PlaceRewardInfo = nullptr;
        own.GroupScoreOnJoin = own.GroupScore = std::nullopt;
    }
    // Copied before TakePresent can replace the table, so that the loop below can mark these
    // chests as opened again.
    const OrderedMap<int, bool> ownChests = own.ChestsInfo.Get(CurrentUid());
    // `UpdateChests` needs `GroupScoreOnJoin`: the player gets no chest that the team had won before the
    // player joined the event.
    TakePresent(own, newer, &Chest::GroupScoreOnJoin, &Chest::ChestsInfo, &Chest::ChestsValues,
                &Chest::GroupScore, &Chest::ChestsRewards, &Chest::PositionRewards, &Chest::PlaceRewardInfo);
    // The server may still take opened chests for closed ones.
    for (const auto& [number, isWaiting] : ownChests)
        if (!isWaiting) own.ChestsInfo[CurrentUid()][number] = false;
    if (newer.GroupScore) own.UpdateChests();
    if (TeamId() < 1) ZeroOwnScore(own.UsersScore);
    MergeScores(own, own.UsersScore, newer.UsersScore);
}

void TeamMerge::MergeBattle(Battle& own, const Battle& newer) const {
    if (MergeCommon(own, newer)) {
        own.CurrentCommunityUsersScore = nullptr;
        own.CurrentCommunityScore.reset();
        own.CommunityRewardTake = own.PositionRewardTake = nullptr;
        own.SocketChannel = nullptr;
        own.Room = nullptr;
    }
    // Read after a restart has cleared the room, so that an old battle's score isn't carried into
    // a new one, and before TakePresent can replace the room.
    const int teamScore = own.Room ? own.Room->CommunitiesScore.Get(TeamId()) : 0;
    TakePresent(own, newer, &Battle::Room, &Battle::SocketChannel, &Battle::CurrentCommunityScore,
                &Battle::PositionRewards, &Battle::CommunityRewardTake, &Battle::PositionRewardTake);
    MergeScores(own, own.CurrentCommunityUsersScore, newer.CurrentCommunityUsersScore);
    if (TeamId() < 1) ZeroOwnScore(own.CurrentCommunityUsersScore);
    if (own.Room && own.Enabled()) KeepScore(own.Room->CommunitiesScore, TeamId(), teamScore);
}

void TeamMerge::LeaveEvents() {
    ServerUserCommunity& member = _profile.GetUserCommunity();
    member.EventChestId = member.EventTeamBattleId = 0;
    // A lock that is missing or empty is left as it is.
    if (!member.EventLockChest.value_or("").empty()) member.EventLockChest = "0:0";
    _profile.GetCommunityEvents() = {};
    _response.GetUserCommunity() = member;
}
