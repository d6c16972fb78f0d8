/*
 * Works out which chests and which place prize the player may take, and takes them. StatusOf
 * compares a chest's threshold with the team's points now and at the time of joining, and then
 * looks at the player's own flag; the alarm and TakeAllChestRewards build on its answer. A lock
 * key in the player's community data shuts the player out of both kinds of reward.
 * GetEventEndRewards takes the chests, then the prize, and ends the event last.
 */
#include "events/teams/UserCommunityEventTeamChest.h"

#include "events/EventRewards.h"
#include "net/operations/EventOperations.h"
#include "profile/RewardScreens.h"
#include "profile/SendAndApply.h"
#include "profile/TellRefusal.h"
#include "profile/UserSettings.h"
#include "social/teams/UserCommunity.h"

using ChestStatus = UserCommunityEventTeamChest::ChestStatus;

static constexpr int PrizePlaces = 3;

void UserCommunityEventTeamChest::BeginRun() {
    GroupScore = groupScoreOnJoin = 0;
    ChestsInfo.Clear();
    PlaceRewardInfo.Clear();
}

void UserCommunityEventTeamChest::CopyFrom(const UserCommunityEvent& other) {
    const auto& chest = static_cast<const UserCommunityEventTeamChest&>(other);
    GroupScore = chest.GroupScore;
    groupScoreOnJoin = chest.groupScoreOnJoin;
    ChestsValues = chest.ChestsValues;
    ChestsRewards = chest.ChestsRewards;
    ChestsInfo = chest.ChestsInfo;
    PlaceRewardInfo = chest.PlaceRewardInfo;
}

void UserCommunityEventTeamChest::Read(const ServerCommunityEventData& record) {
    const auto& chest = static_cast<const ServerCommunityEventTeamChestData&>(record);
    if (chest.ChestsValues) ChestsValues = chest.ChestsValues;
    if (chest.PositionRewards) PositionRewards = chest.PositionRewards;
    if (chest.ChestsRewards) ChestsRewards = chest.ChestsRewards;
    if (chest.PlaceRewardInfo) PlaceRewardInfo = chest.PlaceRewardInfo;
    if (chest.UsersScore) UsersScore = chest.UsersScore;
    if (chest.ChestsInfo) ChestsInfo = chest.ChestsInfo;
    // A missing number keeps the old one, but a 0 in the record replaces it.
    GroupScore = chest.GroupScore.value_or(GroupScore);
    groupScoreOnJoin = chest.GroupScoreOnJoin.value_or(groupScoreOnJoin);
}

// --- Who takes part ---

bool UserCommunityEventTeamChest::HasJoined(const UserData& member) const {
    return member.Community && member.Community->IsEventChestStarted();
}

bool UserCommunityEventTeamChest::IsInited() const {
    return Game::User && HasJoined(*Game::User.Get());
}

std::optional<std::string> UserCommunityEventTeamChest::LockedTo(const UserData& member) const {
    if (!member.Community) return {};
    // The colon belongs to the prefix, so run 12 doesn't match "123:5". With EventId 12, "12:345"
    // gives "345", while "12:3:4" gives nothing because of its second colon.
    const std::string &key = member.Community->EventLockChest, run = std::to_string(EventId) + ":";
    if (!key.starts_with(run) || key.find(':', run.size()) != std::string::npos) return {};
    return key.substr(run.size());
}

bool UserCommunityEventTeamChest::IsEventLocked() const {
    return Game::User && CheckEventLock(*Game::User.Get());
}

std::string UserCommunityEventTeamChest::StartDesc() const {
    return IsEventLocked() ? Game::Localize("event_chest_hint_eventlocked") : UserCommunityEvent::StartDesc();
}

bool UserCommunityEventTeamChest::NeedCommunityExitAttention() const {
    // No key and "0" count alike: with "0" the player is already locked out and loses nothing more
    // by leaving.
    return Game::User && LockedTo(*Game::User.Get()).value_or("0") != "0";
}

// --- What the player can take ---

ChestStatus UserCommunityEventTeamChest::StatusOf(int chest) const {
    using enum ServerCommunityEventTeamChestChestStatus;
    // `chest` must be from 1 to the size of ChestsValues; the index isn't checked.
    const int needed = ChestsValues[chest - 1];
    const OrderedMap<int, bool>* own = ChestsInfo.Find(CurrentUid());
    if (!own) return GroupScore < needed ? UnAvailable : NeedContribution;
    if (!own->Has(chest)) return UnAvailable;
    // With 100 points at joining, a chest that needs 80 is TakenBeforeJoin whatever its flag says.
    // One that needs 150 is UnAvailable at 120 points; at 160 its flag decides between Available
    // and Taken.
    if (groupScoreOnJoin >= needed) return TakenBeforeJoin;
    if (GroupScore < needed) return UnAvailable;
    return own->Get(chest) ? Available : Taken;
}

OrderedMap<int, ChestStatus> UserCommunityEventTeamChest::GetUserChestsStatus() const {
    OrderedMap<int, ChestStatus> all;
    for (int chest = 1; chest <= std::ssize(ChestsValues); ++chest) all[chest] = StatusOf(chest);
    return all;
}

std::vector<ItemCount> UserCommunityEventTeamChest::RewardsOf(int chest) const {
    return chest >= 1 && chest <= std::ssize(ChestsRewards) ? ChestsRewards[chest - 1]
                                                            : std::vector<ItemCount>();
}

bool UserCommunityEventTeamChest::HaveChestsToOpen() const {
    const auto isAvailable = [](const auto& chest) { return chest.second == ChestStatus::Available; };
    return IsInited() && !IsEventLocked() && Score() > 0 &&
           std::ranges::any_of(GetUserChestsStatus(), isAvailable);
}

std::optional<ItemCount> UserCommunityEventTeamChest::GetRewardForParticipant(const std::string& uid) const {
    const int place = GetPlaceForParticipant(uid);
    // Places from 4 on get nothing, even if PositionRewards is longer.
    return place <= PrizePlaces ? RewardAt(PositionRewards, place) : std::nullopt;
}

bool UserCommunityEventTeamChest::CanTakePlaceReward() const {
    // PlaceRewardInfo is keyed by the place as text, not by the player: for place 2 the key is
    // "2".
    return !IsEnded() && IsInited() && !IsEventLocked() && GetRewardForParticipant(CurrentUid()) &&
           !PlaceRewardInfo.Get(std::to_string(GetPlaceForParticipant(CurrentUid())));
}

// --- Taking rewards ---

Promise<> UserCommunityEventTeamChest::StartEvent() {
    co_await UserEvent::StartEvent();
    // Chests whose points the team has reached by now can't become Available to this player.
    groupScoreOnJoin = GroupScore;
    // Not awaited, so StartEvent resolves without waiting for the answer.
    Game::ServiceProvider->RequestPromise(LocalEventTeamChestJoinLevelOperation(groupScoreOnJoin));
}

// A rejection here also stops TakeAllChestRewards and GetEventEndRewards, so the later chests stay
// unopened and the event isn't ended.
Promise<> UserCommunityEventTeamChest::TakeChestReward(int chest) {
    const auto answer = co_await SendAndApply(LocalEventTeamChestThresholdRewardOperation(TYPE, chest));
    // The answer is empty if the player already has the chest's content.
    if (answer->ChangeItems.Empty()) throw Rejection();
}

Promise<> UserCommunityEventTeamChest::TakeAllChestRewards() {
    if (!HaveChestsToOpen()) co_return;
    // Walks through statuses worked out before the first request, so answers applied on the way
    // don't change the loop.
    for (const auto& [chest, status] : GetUserChestsStatus()) {
        if (status != ChestStatus::Available) continue;
        co_await TakeChestReward(chest);
        co_await RewardScreens::ShowChest(
            {.Items = RewardsOf(chest), .ChestTemplateId = chest, .OfferData = this});
    }
}

/// Makes the server give the prize for the player's place. Returns `promised`, which was worked out before,
/// because the answer may change the place.
static Promise<EventPrize> AskForPlaceReward(EventPrize promised) {
    const char* const type = UserCommunityEventTeamChest::TYPE;
    co_await SendAndApply(Quietly(EventRewardOperation::OfTeamChest(type, std::nullopt, true)));
    co_return promised;
}

Promise<> UserCommunityEventTeamChest::TakePlaceReward() {
    if (!CanTakePlaceReward()) co_return;
    // CanTakePlaceReward has just confirmed the reward, and nothing is awaited in between, so the
    // optional has a value.
    const EventPrize promised{{*GetRewardForParticipant(CurrentUid())}, GetPlaceForParticipant(CurrentUid())};
    const auto prize =
        co_await EventRewards::Fetch(TYPE, true, [promised] { return AskForPlaceReward(promised); });
    co_await RewardScreens::ShowPrizePlace(prize.Items, prize.Place);
}

Promise<> UserCommunityEventTeamChest::GetEventEndRewards() {
    const int run = EventId;
    co_await AwaitByPlayer(EventRewards::PrepareEnd(EndTime));
    // The rewards come before EndEvent, because CanTakePlaceReward is false for an ended event.
    co_await TakeAllChestRewards();
    co_await TakePlaceReward();
    if (EventId == run) co_await EndEvent(); // the event's next run may have begun meanwhile
}

Promise<> UserCommunityEventTeamChest::EndEvent() {
    co_await UserCommunityEvent::EndEvent();
    Game::User->Settings->ShowEventTeamChestWindowOnStart = false;
}

// --- The event's icon ---

bool UserCommunityEventTeamChest::IsNeedShowDrop() const {
    // Relies on the last chest needing the most points. With 10, 50 and 200, the result turns
    // false at 200 points. The test for an empty list has to come before back().
    return IsStartedAndInited() && !IsEventLocked() && !ChestsValues.empty() &&
           GroupScore < ChestsValues.back();
}

bool UserCommunityEventTeamChest::NeedShowIcon() const {
    return (IsAvailable() || HaveChestsToOpen() || CanTakePlaceReward()) && HaveLevel() && !IsEnded();
}

bool UserCommunityEventTeamChest::NeedShowAlarm() const {
    const bool takesPart = IsInited() && UserCommunity::OwnTeam();
    // For a player who takes part, a place reward alone raises no alarm.
    return takesPart ? HaveChestsToOpen() : IsAvailable();
}

void UserCommunityEventTeamChest::OnIconClick(const LogParams&) {
    if (IsAvailable()) return ShowRunning();
    GetEventEndRewards();
}
