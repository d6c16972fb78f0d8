/*
 * Registers installs, finds or creates their accounts, and ties accounts to social networks and
 * advertising ids. A request goes through `Answer` to a handler in `endpoints`, which parses the
 * JSON, does its checks and returns JSON; a refusal leaves as an exception. Separately, two
 * journal hooks work on the account's saved `EarlierGame`: the first notes a further game found by
 * advertising id, the second puts it into the answer. A later sign-in with the network
 * `AdvertNetwork` can then bind the install to that game.
 */
#include "standin/AccountEndpoints.h"

#include "config/items/Items.h"
#include "net/operations/AccountOperations.h"
#include "standin/StandInServer.h"
#include "standin/events/EventCalendar.h"

namespace {
// The key is computed from the new id, so the id has to be set first. No account is made here;
// that waits for `GetProfile`.
std::string Register(StandInServer& server, std::string_view json) {
    RegisterOperation::Response answer;
    answer.MobileUid = NewSecret();
    answer.MobileAuthKey = server.Accounts.KeyOfInstall(answer.MobileUid);
    answer.Gdpr = server.AsksForConsent;
    return WriteJson(answer);
}

// The install's key is checked before anything is looked up or created. If the install has no
// account yet, one is created, and the install is then bound to the account in either case.
std::string GetProfile(StandInServer& server, std::string_view json) {
    const auto request = ReadJson<GetProfileOperation::Request>(json);
    server.Accounts.RequireInstall(request.MobileUid, request.MobileAuthKey);
    const std::string uid = server.Accounts.Installs.Get(request.MobileUid).Uid;
    StandInAccount* account = server.Accounts.Find(uid);
    if (!account) account = &server.Accounts.Create(uid);
    server.Accounts.Bind(request.MobileUid, request.MobileAuthKey, account->Uid);

    GetProfileOperation::Response answer;
    answer.Uid = account->Uid;
    answer.AuthKey = account->AuthKey;
    return WriteJson(answer);
}

// Fills the part that both answers of `SocialAuth` share. The level is at least 1, so a saved
// level of 0 is told as 1.
void Describe(const StandInAccount& account, SocialAuthResponse& answer) {
    answer.Uid = account.Uid;
    answer.AuthKey = account.AuthKey;
    answer.Level = std::max(account.SavedLevel(), 1);
    answer.FirstName = account.Name;
    answer.LastOnline = account.LastSeen;
}

// A device's advertising id is linked to an account, like a social account. So the server can offer a player
// who has reinstalled the program their earlier game. If the player refuses it, the id is linked to the
// account that they play now.
constexpr const char* AdvertNetwork = "advert";

// Saved with the account played now, not with the earlier one. `Uid` and `AdvertId` are set and
// cleared together, while `GivenUp` only grows.
struct EarlierGame {
    static constexpr const char* Key = "earlier_game";
    std::string Uid, AdvertId;
    std::string Muid;                 ///< id of the install that was offered the earlier game
    std::vector<std::string> GivenUp; ///< uids of accounts that the advertising id was linked to before
    RECORD(EarlierGame);
};
RECORD_FIELDS(EarlierGame, KEY("uid", Uid), KEY("advert_id", AdvertId), KEY("muid", Muid).OmitDefault(),
              KEY("given_up", GivenUp).OmitDefault());

// Either a higher level or more payments is enough: level 12 with 2 payments is further than level
// 30 with none. Equal values aren't, so an account is never further than itself. Null or an
// account without a profile gives false.
bool IsFurther(const StandInAccount* earlier, const StandInAccount& present) {
    const auto payments = [](const StandInAccount& account) {
        return account.Profile && account.Profile->Bank ? account.Profile->Bank->FixedPayCount() : 0;
    };
    return earlier && earlier->Profile &&
           (earlier->Level > present.Level || payments(*earlier) > payments(present));
}

void FindEarlierGame(StandInCall& call, const Json& record, BaseApiResponse&) {
    const Json& request = record["req"];
    EarlierGame& offered = call.Account.Saved.Get<EarlierGame>();
    // Links the advertising id to the present account. The former owner is looked up before `Link`
    // replaces it, and is kept for `HasGivenUp`. An offer made to another install stays open.
    const auto belongsHere = [&](const std::string& id) {
        const StandInAccount* const former = call.Server.Accounts.Linked(AdvertNetwork, id);
        if (former && former != &call.Account) offered.GivenUp.push_back(former->Uid);
        call.Server.Accounts.Link(AdvertNetwork, id, call.Account.Uid);
        if (offered.Muid != call.Muid) return;
        offered.Uid.clear();
        offered.AdvertId.clear();
    };
    // Passes a copy, because `belongsHere` clears `offered.AdvertId` while its parameter is still
    // in scope.
    if (request["act"].Text() == "advert_connect_disable" && !offered.AdvertId.empty())
        belongsHere(std::string(offered.AdvertId));
    const std::string id = request["advert_id"].Text();
    if (request["action"].Text() != "uname" || id.empty()) return;
    const StandInAccount* earlier = call.Server.Accounts.Linked(AdvertNetwork, id);
    // No offer is made if the earlier account already has a sequence for this install; the id then
    // moves to the present account. `IsFurther` comes first because it rules out null.
    if (!IsFurther(earlier, call.Account) || earlier->LastSequences.Has(call.Muid)) return belongsHere(id);
    // Only the offer is noted. The id stays linked to the earlier account, so that a sign-in by
    // this id can still find it.
    offered.Uid = earlier->Uid;
    offered.AdvertId = id;
    offered.Muid = call.Muid;
}

// Compares the accounts again, since the player may have caught up after the offer was noted:
// level 20 against 5 is offered, but 20 against 20 with equal payments no longer is. Other
// installs of the same account don't get the offer.
void OfferEarlierGame(StandInCall& call, BaseApiResponse& answer) {
    const EarlierGame& offered = call.Account.Saved.Get<EarlierGame>();
    const StandInAccount* earlier = call.Server.Accounts.Find(offered.Uid);
    if (offered.Muid == call.Muid && IsFurther(earlier, call.Account))
        answer.Profiles[AdvertNetwork] = Json::Map{{"level", earlier->Level}, {"fn", earlier->Name}};
}

const bool KNOWN[] = {StandInServer::OnJournal(FindEarlierGame),
                      StandInServer::AfterJournal(OfferEarlierGame)};

/// Signs a player in with a social account. If the request's `Info` is set, the install keeps its account,
/// and the answer only describes the linked one. The token isn't verified. A social account that is new to
/// the server is linked to the player who asks.
std::string SocialAuth(StandInServer& server, std::string_view json) {
    const auto request = ReadJson<SocialAuthRequest>(json);
    server.Accounts.RequireInstall(request.MobileUid, request.MobileAuthKey);
    StandInAccount& asking = server.Accounts.Require(request.Uid, request.AuthKey, request.MobileUid);
    if (request.AuthToken.empty()) throw StandInRefusal("No token");
    // Looked up before linking, so null means that the token is new and `asking` becomes the
    // linked account.
    StandInAccount* const known = server.Accounts.Linked(request.AuthSn, request.AuthToken);
    if (!known) server.Accounts.Link(request.AuthSn, request.AuthToken, asking.Uid);
    StandInAccount& linked = known ? *known : asking;
    // An advertising id doesn't count as a sign-in. This mark and a new link are also made when
    // only `Info` is asked for.
    if (request.AuthSn != AdvertNetwork) linked.HasSignIn = true;

    if (request.Info) {
        GetSNUserInfoOperation::Response answer;
        Describe(linked, answer);
        answer.Money = linked.Money(*server.Rules.Items);
        return WriteJson(answer);
    }
    // From here on the install belongs to the linked account, so the answer carries that account's
    // uid, key and game.
    server.Accounts.Bind(request.MobileUid, request.MobileAuthKey, linked.Uid);
    LinkToSNOperation::Response answer;
    Describe(linked, answer);
    answer.Profile = linked.Profile;
    answer.Global = linked.Global;
    return WriteJson(answer);
}

std::string UpdateLink(StandInServer& server, std::string_view json) {
    const auto request = ReadJson<UpdateLinkOperation::Request>(json);
    StandInAccount& account = server.Accounts.Require(request.Uid, request.AuthKey, request.MobileUid);
    if (!request.MobileUid.empty()) { // a player in a browser page has no muid
        server.Accounts.RequireInstall(request.MobileUid, request.MobileAuthKey);
        server.Accounts.Bind(request.MobileUid, request.MobileAuthKey, account.Uid);
    }
    UpdateLinkOperation::Response answer;
    if (request.NeedProfile) {
        answer.Profile = account.Profile;
        answer.Global = EventCalendar::SavedGame(account, StandInServer::Now());
    }
    return WriteJson(answer);
}

// `Knows` and `Answer` both read this table, so a new endpoint needs only an entry here.
const OrderedMap<std::string, std::string (*)(StandInServer&, std::string_view)> endpoints = {
    {"reg_guest.php", Register},
    {"get_profile.php", GetProfile},
    {"auth.php", SocialAuth},
    {"update_link.php", UpdateLink},
};
} // namespace

bool AccountEndpoints::HasGivenUp(StandInAccount& account, const std::string& earlierUid) {
    return std::ranges::count(account.Saved.Get<EarlierGame>().GivenUp, earlierUid) > 0;
}

bool AccountEndpoints::Knows(std::string_view file) {
    return endpoints.Has(file);
}

// `Knows` must be true for `file`, as the handler found is called without a further test.
std::string AccountEndpoints::Answer(StandInServer& server, std::string_view file, std::string_view json) {
    return endpoints.Get(file)(server, json);
}
