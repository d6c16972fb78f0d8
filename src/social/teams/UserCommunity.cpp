/*
 * Applies the server's membership records to a player and turns a changed team id into leaving and
 * entering. `Update` is the way in: it runs `Leave` if the id differs from the present one, then
 * `Stay` if it isn't 0, and raises `Updated` last. Sockets, the chat's enter and exit calls and
 * the enter and exit events are reserved for the current player. The queries further down read the
 * state that the last record left.
 */
#include "social/teams/UserCommunity.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "events/GlobalData.h"
#include "events/teams/UserCommunityEventTeamBattle.h"
#include "events/teams/UserCommunityEventTeamChest.h"
#include "events/teams/UserEvents.h"
#include "foundation/GameTime.h"
#include "net/IServiceProvider.h"
#include "net/operations/LocalSaveOperations.h"
#include "social/chat/UserChat.h"
#include "social/push/UserSockets.h"
#include "social/teams/GlobalCommunities.h"

UserCommunity::UserCommunity(UserData* user)
    : User(user)
    , Chat(Make<UserChat>(user)) {}

UserCommunity::~UserCommunity() = default;

GlobalCommunity* UserCommunity::OwnTeam() {
    return Game::User && Game::User->Community ? Game::User->Community->CurrentCommunity.Get() : nullptr;
}

// A record without an id says nothing about membership, so it stops after the invites and event
// ids, and `Updated` isn't raised. With team 7 held, id 9 leaves 7 and enters 9, id 7 only
// refreshes the membership, and id 0 only leaves.
void UserCommunity::Update(const ServerUserCommunity* community, bool byServer) {
    if (!community) return;
    Chat->UpdateInvites(community->Invites);
    if (User->IsCurrent()) UpdateEvents(*community);
    if (!community->Id) return;

    UpdateRequestTimes(community->NextRequestTimeItems);
    if (*community->Id != Id()) Leave(); // also if the player has changed the team on another device
    if (*community->Id != 0) Stay(*community);
    if (byServer && User->IsCurrent())
        Game::ServiceProvider->RequestPromise(LocalSaveServerUserCommunityOperation(*community));
    Updated.Raise();
}

// Values that the record lacks are reset here, whereas `UpdateRequestTimes` keeps the old ones.
void UserCommunity::UpdateEvents(const ServerUserCommunity& community) {
    EventChestId = community.EventChestId.value_or(0);
    EventLockChest = community.EventLockChest.value_or("");
    EventTeamBattleId = community.EventTeamBattleId.value_or(0);
}

// The test for a positive id keeps the markers 0 and -1 from matching an event. Joined id 12
// matches event 12, but not the next run 13.
static bool IsRunOf(const UserEvent* event, int joinedId) {
    return event && joinedId > 0 && event->EventId == joinedId;
}

bool UserCommunity::IsEventChestStarted() const {
    return IsRunOf(UserEvents::CommunityEventTeamChest(), EventChestId);
}

bool UserCommunity::IsEventTeamBattleStarted() const {
    return IsRunOf(UserEvents::CommunityEventTeamBattle(), EventTeamBattleId);
}

void UserCommunity::UpdateRequestTimes(const OrderedMap<int, std::int64_t>& times) {
    if (const ItemCount* lives = Game::Settings->COMMUNITY_REQUEST_ITEM_LIVE())
        NextItemLivesRequestTime = times.Get(lives->ItemId, NextItemLivesRequestTime);
    if (const ItemCount* pieces = Game::Settings->COMMUNITY_REQUEST_ITEM_COLLECTION())
        NextItemCollRequestTime = times.Get(pieces->ItemId, NextItemCollRequestTime);
}

void UserCommunity::Leave() {
    // The team is cleared first, so listeners to `OnCommunityExit` already see a player without a
    // team. `former` holds the old team for the remaining steps.
    const Keep<GlobalCommunity> former = std::exchange(CurrentCommunity, nullptr).Get();
    if (!former || !User->IsCurrent()) return;
    // The team and the membership may each name a channel, so both are unsubscribed. `_channel` is
    // emptied at the same time, so it can't carry over to the next team.
    for (const Maybe<ServerSocketChannel>& channel : {former->Channel, std::exchange(_channel, nullptr)})
        if (channel) User->Sockets->Unsubscribe(*channel);
    former->Free(false);
    Chat->OnExitCommunity();
    OnCommunityExit.Raise();
}

void UserCommunity::Stay(const ServerUserCommunity& community) {
    // Must be read before the team is assigned below. After a change of team `Leave` has set it to
    // null, so the change counts as entering.
    const bool enters = !CurrentCommunity;
    if (enters) CurrentCommunity = Game::Global->Communities->GetCommunityById(*community.Id);
    EnterTime = community.Time.value_or(EnterTime);
    if (!User->IsCurrent()) return;
    if (community.Channel) {
        _channel = community.Channel;
        User->Sockets->Subscribe(*_channel);
    }
    if (!enters) return;
    Chat->OnEnterCommunity();
    OnCommunityEnter.Raise();
}

void UserCommunity::UpdateNotice(const std::vector<ServerChatMessageNotice>& notices) {
    for (const ServerChatMessageNotice& notice : notices) Chat->AddNotice(notice);
}

// Unlike `Leave`, this keeps `CurrentCommunity` set and raises no exit event.
void UserCommunity::Free(bool forceCurrent) {
    Chat->Dispose();
    // The members of a team share one `GlobalCommunity`. Freeing a player other than the current one must not
    // empty it.
    if (CurrentCommunity && User->IsCurrent()) CurrentCommunity->Free(forceCurrent);
    Updated.RemoveAll();
}

const CommunityParticipant* UserCommunity::GetParticipantByUid(const std::string& uid) const {
    return CurrentCommunity ? CurrentCommunity->GetParticipantByUid(uid) : nullptr;
}

UserData* UserCommunity::GetUserData(const std::string& uid) const {
    return CurrentCommunity ? CurrentCommunity->GetUserData(uid) : nullptr;
}

// The team is tested first because its level and id are read later. With `MinLevel` 20, a player
// at level 19 fails and one at 20 passes. An invitation from the same team that this player
// already has rules out a second one.
bool UserCommunity::CanInvited() const {
    const GlobalCommunity* team = OwnTeam();
    return team && !User->IsCurrent() && !User->IsDefaultUid() && User->Level() >= team->MinLevel &&
           !HasCommunity() && !Chat->GetInviteByCommunityId(team->Id);
}

static std::int64_t EndOf(const CommunityItemRequestBase* request) {
    return request ? request->EndTime : 0;
}

// The later of the server's time and the end of the player's own last request counts. With 1000
// from the server and a request that ends at 1300, the result is 1300; without a request it is
// 1000.
std::int64_t UserCommunity::TimeStampNextRequestLives() const {
    return std::max(NextItemLivesRequestTime, EndOf(Chat->LastUserRequestLives()));
}

std::int64_t UserCommunity::TimeStampNextRequestColl() const {
    return std::max(NextItemCollRequestTime, EndOf(Chat->LastUserRequestCollection()));
}

std::int64_t UserCommunity::TimeUntilNextRequestLives() const {
    return GameTime::Until(TimeStampNextRequestLives());
}

std::int64_t UserCommunity::TimeUntilNextRequestColl() const {
    return GameTime::Until(TimeStampNextRequestColl());
}
