/*
 * Takes the player from an offered team to membership or a request. Both public coroutines go
 * through Refuses(), which shows the reason itself, so a caller only has to look at the Outcome.
 * Leaving the present team comes after a second such check, because the player's decision takes
 * time and the team may change meanwhile. JoinAndShow() also answers
 * GlobalCommunities::TryJoinOffered, so whoever raises that needs no knowledge of this class.
 */
#include "ui/windows/teams/team/JoinFlow.h"

#include "core/Game.h"
#include "core/Screens.h"
#include "core/TextFormatting.h"
#include "core/Utils.h"
#include "events/GlobalData.h"
#include "foundation/GameTime.h"
#include "net/records/ServerCommunity.h"
#include "profile/UserData.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"
#include "ui/windows/teams/team/CommunityConfirmWindow.h"
#include "ui/windows/teams/team/CommunityInfoWindow.h"

namespace {
// Returns true so that Refuses() can show a reason and refuse in one statement.
bool Tell(const char* title, const std::string& text) {
    Screens::ShowInfo(Game::Localize(title), text, Game::Localize("ok"));
    return true;
}

// The constant exists for the side effect of its initialiser, which registers the answer.
const bool KNOWN =
    GlobalCommunities::TryJoinOffered.Answer([](GlobalCommunity* team) { JoinFlow::JoinAndShow(team); });
} // namespace

bool JoinFlow::Refuses(const GlobalCommunity& community) {
    const bool isOwn = community.IsCurrentUserCommunity();
    // A member already holds a place, so a full team doesn't refuse its own.
    if (!community.HaveSlotsToEnter() && !isOwn) return Tell("attention", Game::Localize("cmnt_err_full"));
    if (Game::User->Level() < community.MinLevel) return Tell("attention", Game::Localize("cmnt_err_level"));
    if (community.Type == GlobalCommunity::COMMUNITY_TYPE_INVITE)
        return Tell("not_available", Game::Localize("cmnt_invite_attention"));
    if (isOwn || community.Type == GlobalCommunity::COMMUNITY_TYPE_EVERYONE) return false;
    // A type that isn't known here is refused without a message.
    if (community.Type != GlobalCommunity::COMMUNITY_TYPE_REQUEST) return true;

    // If the player has already asked this team, another request would have no effect.
    const std::int64_t asked = community.GetTtlForUid(CurrentUid());
    return asked > 0 &&
           Tell("attention", Utils::Localize("cmnt_err_request", TextFormatting::GetCharNumericTime(
                                                                     GameTime::Until(asked), true)));
}

Promise<JoinFlow::Outcome> JoinFlow::TryJoinToCommunity(Keep<GlobalCommunity> community) {
    if (Refuses(*community)) co_return Outcome::Stayed;
    const bool isOwn = community->IsCurrentUserCommunity();
    if (const Keep<GlobalCommunity> present = UserCommunity::OwnTeam(); present && !isOwn) {
        if (!co_await CommunityChangeScreen::Of(
                Game::Localize("cmnt_leave_title"),
                CommunityConfirmWindow::Consequences(*present, community.Get()), *present, *community))
            co_return Outcome::Stayed;
        // While the player was deciding, the other team may have filled up. Then the player must not leave
        // the present one.
        if (Refuses(*co_await Game::Global->Communities->GetCommunityInfo(community->Id, true)))
            co_return Outcome::Stayed;
        // Comes only after the second check, and before joining as well as before asking, so a
        // player who sends a request has already left the former team.
        co_await Game::Global->Communities->ExitCommunity(*present);
    }

    if (isOwn || community->Type == GlobalCommunity::COMMUNITY_TYPE_EVERYONE) {
        co_await Game::Global->Communities->EnterCommunity(*community);
        co_return Outcome::Joined;
    }
    const Maybe<ServerCommunity> record = co_await Game::Global->Communities->Request(community->Id);
    Tell("cmnt_request_title", Game::Localize("cmnt_request_attention"));
    // The answer may lack a record. The team then keeps its old data, but the outcome is still
    // Asked.
    if (record) community->Update(*record, true);
    co_return Outcome::Asked;
}

Promise<JoinFlow::Outcome> JoinFlow::JoinAndShow(Keep<GlobalCommunity> community) {
    const Outcome outcome = co_await TryJoinToCommunity(community);
    if (outcome == Outcome::Joined) CommunityInfoWindow::Of(community->Id);
    co_return outcome;
}
