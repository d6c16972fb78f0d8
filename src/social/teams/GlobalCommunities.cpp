/*
 * Sends the player's requests about teams and spreads the records that come back. `Update` takes a
 * record and decides whether it concerns the player's own team: if so, the team, its push channel
 * and the chat are brought up to date, otherwise listeners are told of a different team. Requests
 * for looking return new objects and leave the own team alone, while those that found, join or
 * leave a team run through `Change`, which tells the game about the membership once the answer is
 * applied. Both paths end in `CheckCommunityJoinReward`, which therefore guards itself against
 * repeated calls.
 */
#include "social/teams/GlobalCommunities.h"

#include "engine/time/Streams.h"
#include "events/teams/UserEvents.h"
#include "net/QueryErrors.h"
#include "net/operations/TeamOperations.h"
#include "profile/SendAndApply.h"
#include "profile/TellRefusal.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "service/MobileServiceProvider.h"
#include "service/ProfileUploader.h"
#include "service/local/LocalServiceProvider.h"
#include "social/chat/UserChat.h"
#include "social/push/UserSockets.h"
#include "social/teams/UserCommunity.h"

namespace {
// A team without an emblem is sent with the number 0.
CommunitySettings SettingsOf(const GlobalCommunity& team) {
    return {team.Name, team.Description, team.Type, team.MinLevel, team.Emblem ? team.Emblem->Id : 0,
            team.Lang};
}

Maybe<ServerCommunity> TeamIn(const BaseApiResponse& answer) {
    return answer.Global ? answer.Global->Community : nullptr;
}

/// Uploads the saved game if the server doesn't know all that was won on this device, because the server
/// checks the player's level before it lets them into a team.
void TellLevel() {
    MobileServiceProvider* gateway = MobileServiceProvider::Current();
    if (gateway && !gateway->Profile->HasServerAll()) gateway->Profile->SendAhead();
}
} // namespace

GlobalCommunity* GlobalCommunities::GetCommunityById(int id) {
    if (const auto found = std::ranges::find(All, id, &GlobalCommunity::Id); found != All.end())
        return *found;
    // The new team has no data but its id. `All` owns it, so the returned pointer is valid as long
    // as the team stays there or is kept elsewhere.
    All.push_back(Make<GlobalCommunity>());
    All.back()->Id = id;
    return All.back();
}

Maybe<ServerCommunityBySearch> GlobalCommunities::GetFriendCommunity(int communityId) const {
    if (const ServerCommunityBySearch* found = CommunitiesOfFriends.Find(communityId)) return *found;
    const GlobalCommunity* own = UserCommunity::OwnTeam();
    if (own && own->Id == communityId) return own->Summary();
    return nullptr;
}

// --- Records ---

void GlobalCommunities::Update(const ServerCommunity* serverCommunity, bool byServer) {
    if (!serverCommunity) return;
    const ServerCommunity& record = *serverCommunity;
    // Holds the team with a `Keep`, because the listeners called below could replace the player's
    // team while this method still works on it.
    const Keep<GlobalCommunity> own = UserCommunity::OwnTeam();
    // If the player's team is 7, a record with the id 9 is foreign. A record without an id is
    // never foreign: it skips `UpdateOwn` but still reaches the chat.
    const bool isForeign = record.Id && !(own && own->Id == record.Id);
    if (isForeign) OnUpdatedDifferentCommunity.Raise(record);
    if (own) {
        UserChat& chat = *Game::User->Community->Chat.Get();
        if (record.Id && !isForeign) UpdateOwn(*own, record, byServer);
        if (!isForeign) chat.Update(record);
        // Notices and invitations are taken from foreign records too, as they are meant for the
        // player and not for the team.
        if (record.NewNotice) chat.AddNotice(*record.NewNotice);
        chat.UpdateInvites(record.Invites);
        CheckCommunityJoinReward();
    }
    if (Game::User && Game::User->Events) Game::User->Events->Update(record.Events.Get());
    Updated.Raise();
}

void GlobalCommunities::UpdateOwn(GlobalCommunity& team, const ServerCommunity& record, bool byServer) {
    // Comes first, because the record may bring the channel that the next line subscribes to.
    // Subscribing again with later records does no harm, since connected channels are skipped.
    team.Update(record, byServer);
    if (team.Channel) Game::User->Sockets->Subscribe(*team.Channel);
    UserChat& chat = *Game::User->Community->Chat.Get();
    chat.AddNotifications(record.Notifications);
    chat.AddNotifications(record.NewNotifications);
    if (record.PinnedMessage) chat.UpdatePinnedMessage(record.PinnedMessage.Get());
}

void GlobalCommunities::UpdateFriendsCommunities(const MaybeMap<int, ServerCommunityBySearch>& data) {
    // A present map replaces the old one as a whole; an absent one leaves it as it was.
    if (data) CommunitiesOfFriends = data;
}

void GlobalCommunities::Dispose() {
    // Empties `All` before the teams are freed, so that code called by `Free` can't find them
    // there any more.
    for (const Keep<GlobalCommunity>& team : std::exchange(All, {})) team->Free(true);
    CommunitiesOfFriends.Clear();
    Updated.RemoveAll();
}

// --- Looking ---

Promise<GlobalCommunities::Found> GlobalCommunities::GetCommunitiesList(std::string str) {
    const auto answer = co_await Game::ServiceProvider->RequestPromise(
        CommunityListOperation(std::move(str), Game::User->Settings->LangPref()), false);
    co_return answer->Global ? Found(answer->Global->CommunitiesBySearch) : Found();
}

static Promise<Keep<GlobalCommunity>> AskForTeam(CommunityInfoOperation operation, bool needLock) {
    const auto answer = co_await Game::ServiceProvider->RequestPromise(operation, needLock);
    // Turns an answer without a team into a failure, so that callers never receive a null team.
    if (!answer->Community()) throw ServerRefusal("The answer has no team");
    co_return GlobalCommunity::OfInfo(*answer->Community());
}

Promise<Keep<GlobalCommunity>> GlobalCommunities::GetCommunityInfo(int id, bool needLock) {
    return TellRefusal(AskForTeam(CommunityInfoOperation(id), needLock), "cmnt_err_gone");
}

Promise<Keep<GlobalCommunity>> GlobalCommunities::LookAgain(int id) {
    // Unlike `GetCommunityInfo`, this goes without `TellRefusal`.
    return AskForTeam(Quietly(CommunityInfoOperation(id)), false);
}

Promise<Keep<GlobalCommunity>> GlobalCommunities::GetCommunity(int id) {
    GlobalCommunity* own = UserCommunity::OwnTeam();
    // Before the record of the player's team has arrived, the team has only an id.
    const bool isKnown = own && own->Id == id && !own->Name.empty();
    return isKnown ? Promise<Keep<GlobalCommunity>>::Resolved(own) : GetCommunityInfo(id, false);
}

Promise<> GlobalCommunities::GetCommunityForOffer() {
    TellLevel();
    // An id left over from a call that failed without internet is used again, and no new offer is
    // requested.
    if (!_offered)
        _offered =
            (co_await TellRefusal(Game::ServiceProvider->RequestPromise(CommunityOfferOperation())))->OfferId;
    if (!_offered) co_return RewardScreens::DropText(Game::Localize("search_not_found"));
    // Locks the input, so that the player can't join another team meanwhile.
    Keep<GlobalCommunity> team;
    try {
        team = co_await GetCommunityInfo(*_offered, true);
    } catch (const NoInternetException&) {
        throw; // keeps `_offered`, so that the next call asks for the same team
    } catch (...) {
        // After any other failure the team is forgotten. Otherwise, the next calls would ask for
        // the same failing team again.
        _offered.reset();
        throw;
    }
    _offered.reset();
    TryJoinOffered(team);
}

// --- Founding, joining, leading ---

template <class Op>
Promise<> GlobalCommunities::Change(Op operation) {
    // Has to finish before the event, so that listeners already see the new membership. If it
    // fails, the exception skips both the event and the check for the reward.
    co_await SendAndApply(std::move(operation), false);
    EventController::TriggerEvent(GameEvents::UserCommunityMembershipUpdated());
    // Isn't awaited, so the caller's promise doesn't depend on the reward.
    CheckCommunityJoinReward();
}

Promise<> GlobalCommunities::InitCommunity(const GlobalCommunity& community) {
    TellLevel();
    return AwaitByPlayer(Change(WhileAwaited(CommunityInitOperation(SettingsOf(community)))));
}

Promise<> GlobalCommunities::UpdateCommunity(const GlobalCommunity& community) {
    return TellRefusal(Change(CommunityUpdateOperation(community.Id, SettingsOf(community))));
}

Promise<> GlobalCommunities::EnterCommunity(const GlobalCommunity& community) {
    TellLevel();
    const Promise<> answered = Change(WhileAwaited(CommunityEnterOperation(community.Id)));
    // In this case `isIn` could be true before the server has answered, so the push would prove
    // nothing and the answer alone counts.
    if (community.IsCurrentUserCommunity()) return AwaitByPlayer(answered);
    // If the answer is late or lost, a push may tell that the player has joined the team. The player then
    // waits no longer.
    const auto entered = Promise<>::Pending();
    // Copies the id, because `community` may be gone when the condition is checked. The name is
    // checked too, since the team can have its id before its record has arrived.
    const auto isIn = [id = community.Id] {
        const GlobalCommunity* own = UserCommunity::OwnTeam();
        return own && own->Id == id && !own->Name.empty();
    };
    const Subscription push = Streams::OnceWhenTrue(this, isIn, [entered] { entered.ResolveOnce(); });
    const Promise<> told = AwaitByPlayer(Race({answered, entered}));
    // Ends the watch when the waiting ends, whether by success or failure. It would otherwise go
    // on after the answer has won the race.
    told.EitherWay().Then(nullptr, [push] { Subscription(push).End(); });
    return told;
}

Promise<> GlobalCommunities::ExitCommunity(const GlobalCommunity& community) {
    // Stored before it is returned, because `IsLeaving` reads the state of this promise.
    _exit = Change(WhileAwaited(CommunityExitOperation(community.Id)));
    return AwaitByPlayer(_exit);
}

Promise<Maybe<ServerCommunity>> GlobalCommunities::Request(int id) {
    TellLevel();
    co_return TeamIn(*co_await TellRefusal(SendAndApply(CommunityRequestOperation(id))));
}

Promise<bool> GlobalCommunities::RequestAnswer(int action, std::string uid) {
    const auto team =
        TeamIn(*co_await TellRefusal(SendAndApply(CommunityRequestAnswerOperation(action, std::move(uid)))));
    // An answer without a team, without an error or with the error 0 counts as success; any other
    // number gives false.
    co_return !team || team->Error.value_or(0) == 0;
}

Promise<Maybe<ServerCommunity>> GlobalCommunities::Invite(std::string uid) {
    co_return TeamIn(*co_await TellRefusal(SendAndApply(CommunityInviteOperation(std::move(uid)))));
}

Promise<> GlobalCommunities::InviteAnswer(std::string ruid, int r) {
    TellLevel();
    // The operation takes the answer first and the uid second, the reverse of this method's
    // parameters.
    return TellRefusal(SendAndApply(CommunityInviteAnswerOperation(r, std::move(ruid)))).WithoutValue();
}

Promise<> GlobalCommunities::SetParticipantRole(const CommunityParticipant& participant,
                                                CommunityParticipant::Roles role) {
    // The rank travels as its number, for example 3 for ELDER. `participant.User` must not be
    // null.
    return TellRefusal(SendAndApply(CommunitySetParticipantRoleOperation(participant.User->Uid(),
                                                                         static_cast<int>(role))))
        .WithoutValue();
}

Promise<> GlobalCommunities::CheckCommunityJoinReward() {
    // `Update` calls this with each record while the player has a team, so a request under way
    // must block further ones.
    if (_isTakingJoinReward || !UserCommunity::OwnTeam() || Game::User->Settings->WasCommunityJoinReward)
        return Promise<>::Resolved();
    _isTakingJoinReward = true;
    const SavedTogether rewardAndNote;
    return SendAndApply(CommunityJoinRewardOperation())
        .Then([](const auto& answer) {
            // Set only after success. After a failure it stays false, and since `Finally` clears
            // the other flag, a later call tries again.
            Game::User->Settings->WasCommunityJoinReward = true;
            ShowJoinReward(answer->GetDrop());
        })
        .Finally(this, [this] { _isTakingJoinReward = false; });
}
