/*
 * Turns the server's records of a team battle into ranked teams, places and rewards, and claims
 * the rewards that are due. A record with the room's scores rebuilds the ranking; a team's
 * position in it is its place, and the place picks the reward. Take checks that a reward is due
 * and passes AskFor to EventRewards::Fetch; AskFor checks again after its wait and then sends the
 * request. A record can open the push channel, and a new run or the event's end gives it up.
 */
#include "events/teams/UserCommunityEventTeamBattle.h"

#include "net/operations/EventOperations.h"
#include "profile/SendAndApply.h"
#include "social/push/UserSockets.h"
#include "social/teams/UserCommunity.h"

using Rewards = std::vector<ItemCount>;

void UserCommunityEventTeamBattle::BeginRun() {
    Listen(nullptr);
    CurrentCommunityScore = 0;
    ScoreCommunitiesSorted.clear();
    CommunityRewardTake.Clear();
    ParticipantRewardTake.Clear();
}

void UserCommunityEventTeamBattle::CopyFrom(const UserCommunityEvent& other) {
    // The cast isn't checked, so `other` must be a team battle. _socketChannel isn't among the
    // copied fields, so this object keeps the channel that it listens to.
    const auto& battle = static_cast<const UserCommunityEventTeamBattle&>(other);
    CurrentCommunityScore = battle.CurrentCommunityScore;
    ScoreCommunitiesSorted = battle.ScoreCommunitiesSorted;
    Communities = battle.Communities;
    TeamPlaceRewards = battle.TeamPlaceRewards;
    CommunityRewardTake = battle.CommunityRewardTake;
    ParticipantRewardTake = battle.ParticipantRewardTake;
}

void UserCommunityEventTeamBattle::Read(const ServerCommunityEventData& record) {
    const auto& battle = static_cast<const ServerCommunityEventTeamBattleData&>(record);
    if (battle.PositionRewards) PositionRewards = battle.PositionRewards;
    if (battle.CurrentCommunityUsersScore) UsersScore = battle.CurrentCommunityUsersScore;
    if (battle.CommunityRewardTake) CommunityRewardTake = battle.CommunityRewardTake;
    if (battle.PositionRewardTake) ParticipantRewardTake = battle.PositionRewardTake;
    // A channel that arrives while EndFlag is set is ignored, so a late record can't reopen what
    // EndEvent has closed.
    if (battle.SocketChannel && !EndFlag()) Listen(battle.SocketChannel);
    CurrentCommunityScore = battle.CurrentCommunityScore.value_or(CurrentCommunityScore);
    if (!battle.Room) return;
    if (battle.Room->TeamPlaceReward) TeamPlaceRewards = battle.Room->TeamPlaceReward;
    if (battle.Room->Communities) Communities = battle.Room->Communities;
    // Comes after Communities, because the ranking looks its teams up there and leaves out ids
    // that it doesn't find.
    if (battle.Room->CommunitiesScore) UpdateScoreCommunities(battle.Room->CommunitiesScore);
}

void UserCommunityEventTeamBattle::Listen(Maybe<ServerSocketChannel> channel) {
    // Needs the old channel and the new one, so it has to run before the move below.
    Game::User->Sockets->Change(_socketChannel, channel);
    _socketChannel = std::move(channel);
}

bool UserCommunityEventTeamBattle::HasJoined(const UserData& member) const {
    return member.Community && member.Community->IsEventTeamBattleStarted();
}

bool UserCommunityEventTeamBattle::IsInited() const {
    return Game::User && HasJoined(*Game::User.Get());
}

// --- Places and rewards ---

void UserCommunityEventTeamBattle::UpdateScoreCommunities(const OrderedMap<int, int>& scores) {
    ScoreCommunitiesSorted.clear();
    for (const auto& [id, score] : scores)
        if (const ServerCommunityBySearch* team = Communities.Find(id))
            ScoreCommunitiesSorted.push_back({score, *team});
    // Sorting upwards and then reversing also reverses ties: A 50, B 70, C 50 becomes A, C, B and
    // then B, C, A.
    std::ranges::stable_sort(ScoreCommunitiesSorted, {}, &RankedTeam::Score);
    std::ranges::reverse(ScoreCommunitiesSorted);
}

int UserCommunityEventTeamBattle::GetPlaceForCommunity(int communityId) const {
    for (int place = 1; place <= std::ssize(ScoreCommunitiesSorted); ++place)
        if (ScoreCommunitiesSorted[place - 1].Team.Id == communityId) return place;
    return 0;
}

std::optional<ItemCount>
UserCommunityEventTeamBattle::GetRewardForCommunity(int communityId, bool participantStatusPlayOnly) const {
    // Looks at the current player's place, even when communityId is another team.
    if (participantStatusPlayOnly && GetPlaceForParticipant(CurrentUid()) == 0) return {};
    return RewardAt(TeamPlaceRewards, GetPlaceForCommunity(communityId));
}

int UserCommunityEventTeamBattle::TeamPlace() const {
    return GetPlaceForCommunity(Game::User->Community->Id());
}

std::optional<ItemCount> UserCommunityEventTeamBattle::TeamReward() const {
    return GetRewardForCommunity(Game::User->Community->Id(), true);
}

std::optional<ItemCount> UserCommunityEventTeamBattle::DueReward(bool ofTeam) const {
    if (ofTeam) return IsTeamRewardDue() ? TeamReward() : std::nullopt;
    return IsOwnRewardDue() ? GetRewardForParticipant(CurrentUid()) : std::nullopt;
}

Promise<Rewards> UserCommunityEventTeamBattle::Take(bool ofTeam) {
    if (!DueReward(ofTeam)) co_return Rewards();
    const char* const event = ofTeam ? "battle of the teams" : TYPE;
    co_return (co_await EventRewards::Fetch(event, true, [=, this] { return AskFor(ofTeam); })).Items;
}

/// Asks the server for a reward. Returns the reward that the event's record promises, not the items of the
/// server's answer.
Promise<EventPrize> UserCommunityEventTeamBattle::AskFor(bool ofTeam) {
    const int run = EventId;
    co_await EventRewards::PrepareEnd(EndTime);
    // During the wait a new run may have begun or the reward may have been taken, so both are
    // checked again.
    const std::optional<ItemCount> reward = EventId == run ? DueReward(ofTeam) : std::nullopt;
    if (!reward) co_return EventPrize();
    const int place = ofTeam ? TeamPlace() : GetPlaceForParticipant(CurrentUid());
    // Turns false into an absent value, so the request carries one flag: for the team's reward,
    // said(false) is empty and said(true) is true.
    const auto said = [](bool isMeant) { return isMeant ? std::optional(true) : std::nullopt; };
    co_await SendAndApply(Quietly(EventRewardOperation::OfTeamBattle(TYPE, said(!ofTeam), said(ofTeam))));
    co_return EventPrize{{*reward}, place};
}

Promise<> UserCommunityEventTeamBattle::EndEvent() {
    co_await UserCommunityEvent::EndEvent();
    // Not reached if the base class's EndEvent fails, so the channel then stays open.
    Listen(nullptr);
}

// --- The event's icon ---

bool UserCommunityEventTeamBattle::NeedShowAlarm() const {
    return !IsAvailable() || !UserCommunity::OwnTeam();
}

void UserCommunityEventTeamBattle::OnIconClick(const LogParams&) {
    if (IsAvailable()) return ShowRunning();
    if (IsInited()) ShowWindow();
}
