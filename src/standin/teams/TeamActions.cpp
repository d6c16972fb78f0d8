// The stand-in server's answers about teams and their chats. Most of them call a function of TeamChanges.

#include "config/Settings.h"
#include "engine/data/Unicode.h"
#include "net/operations/ChatOperations.h"
#include "net/operations/OfferOperations.h"
#include "net/operations/PassOperations.h"
#include "profile/UserData.h"
#include "social/teams/GlobalCommunities.h"
#include "standin/InventedPlayers.h"
#include "standin/PlayerStatistics.h"
#include "standin/StandInOffers.h"
#include "standin/UnconfirmedGifts.h"
#include "standin/teams/InventedTeams.h"
#include "standin/teams/TeamChanges.h"

namespace {
using Answer = BaseApiResponse;

// Refuses the call if no team has this id. The team is looked up anew each time, so an answer
// built after a change doesn't rely on an older reference.
TeamChanges Team(StandInCall& call, int id) {
    return {call.Server, StandInTeams(call.Server).Require(id), call.Now};
}

TeamChanges OwnTeam(StandInCall& call) {
    return {call.Server, StandInTeams(call.Server).RequireOf(call.Account.Uid), call.Now};
}

// Sends the player's membership and, if there is a team, all of it with its chat. It suits answers
// after which the player's own membership may differ. TellRoster sends just the settings, members
// and applicants.
void TellAll(StandInCall& call, Answer& answer) {
    StandInTeams(call.Server).Tell(call.Account, answer);
}

void TellRoster(const TeamChanges& life, Answer& answer) {
    answer.GetCommunity() = life.Teams.Roster(life.Team);
}

/// Adds items to the answer as a gift of the server, which the device credits.
void Grant(StandInCall& call, Answer& answer, std::string action, std::vector<ItemCount> items,
           bool isHidden) {
    answer.Server[call.Account.Uid].Drop.push_back({std::move(action), std::move(items), isHidden, true});
}

void CheckLevel(const StandInCall& call) {
    if (call.Account.Level < call.Server.Rules.Settings->LEVEL_NEED_COMMUNITY)
        throw StandInRefusal("Teams are not open yet");
}

// Copies the fields unchecked, for founding and editing alike. Found passes them through
// TeamChanges::Checked.
CommunitySettings SettingsIn(const auto& request) {
    return {request.Name,     request.Description, request.Type,
            request.MinLevel, request.EmblemId,    request.Lang};
}

// --- Looking ---

/// All teams, the most suitable for this player first. The needed level counts more than the language.
std::vector<const SavedTeam*> BestFirst(StandInCall& call, const std::string& lang) {
    std::vector<const SavedTeam*> teams;
    for (const SavedTeam& team : StandInTeams(call.Server).All()) teams.push_back(&team);
    // False sorts before true, so teams that accept the player's level come first, then those in
    // the wanted language, then those of a lower type. For a player of level 30 who wants "de", an
    // "en" team from level 20 comes before a "de" team from level 40. Equal teams keep their order
    // in the saved list.
    std::ranges::stable_sort(teams, {}, [&](const SavedTeam* team) {
        return std::tuple(call.Account.Level < team->MinLevel, team->Lang != lang, team->Type);
    });
    return teams;
}

// Keeps the language of the player's last team list for Offer, which takes none from its own
// request. Until the first list, it is "en".
struct SavedSearch {
    static constexpr const char* Key = "team_search";
    std::string Lang = "en";
    RECORD(SavedSearch);
};
RECORD_FIELDS(SavedSearch, KEY("lang", Lang));

void List(StandInCall& call, const CommunityListOperation::Request& request, Answer& answer) {
    call.Account.Saved.Get<SavedSearch>().Lang = request.Lang;
    auto& found = answer.GetGlobal().CommunitiesBySearch.Make();
    for (const SavedTeam* team : BestFirst(call, request.Lang)) {
        // Teams of the invitation type appear only if the player searches by text. An empty text
        // is found in every name, so it excludes no other team. Upper and lower case count as the
        // same.
        const bool isHidden = request.Search.empty() && team->Type == GlobalCommunity::COMMUNITY_TYPE_INVITE;
        if (isHidden || ToLower(team->Name).find(ToLower(request.Search)) == std::string::npos) continue;
        ServerCommunityBySearch summary = team->Summary();
        // The answer is keyed by team id, so Index carries the rank from BestFirst. The count
        // before the insertion gives 0, 1, 2 and so on, without gaps for skipped teams.
        summary.Index = static_cast<int>(found.Count());
        found[team->Id] = summary;
    }
}

// Picks the best team that the player could enter at once. With a limit of 50, a team of 50 is
// passed over and one of 49 can be offered. If none fits, OfferId isn't set.
void Offer(StandInCall& call, const BaseApiRequest&, CommunityOfferOperation::Response& answer) {
    for (const SavedTeam* team : BestFirst(call, call.Account.Saved.Get<SavedSearch>().Lang)) {
        if (team->Type != GlobalCommunity::COMMUNITY_TYPE_EVERYONE || call.Account.Level < team->MinLevel ||
            team->Members.Has(call.Account.Uid) ||
            static_cast<int>(team->Members.Count()) >= call.Server.Rules.Settings->COMMUNITY_MAX_USERS)
            continue;
        answer.OfferId = team->Id;
        return;
    }
}

// --- Members ---

void Found(StandInCall& call, const CommunityInitOperation::Request& request, Answer& answer) {
    // The first request founds the team and notes the price as a debt. A repeat finds the player
    // in a team and the debt under the same action, so it neither founds nor charges again, but
    // tells the team once more. When no such debt is left, the request is refused.
    const StandInTeams teams(call.Server);
    SavedDebts& debts = call.Account.Saved.Get<SavedDebts>();
    CheckLevel(call);
    if (!teams.Of(call.Account.Uid)) {
        // The level and the settings are checked before teams.Found adds the team, so a refusal
        // there leaves no team without members behind.
        TeamChanges(call.Server, teams.Found(TeamChanges::Checked(call.Server, SettingsIn(request))),
                    call.Now)
            .BeFoundedBy(call.Account.Uid);
        ServerDrop price{.Action = request.Action, .IsHidden = true, .NeedAddToUserItems = true};
        // The price is a drop with negative counts: 100 of an item becomes -100, so crediting it
        // takes the items away.
        for (const ItemCount& each : call.Server.Rules.Settings->COMMUNITY_INIT_PRICE)
            price.Items.push_back({each.ItemId, -each.Count});
        answer.Server[call.Account.Uid].Drop.push_back(debts.Add(std::move(price)));
    } else if (!std::ranges::count(debts.Gifts, request.Action, &ServerDrop::Action)) {
        // The device can repeat its request until it has paid for the team, because the first answer may have
        // been lost.
        throw StandInRefusal("Already in a team");
    }
    TellAll(call, answer);
}

void AnswerApplicant(StandInCall& call, const CommunityAnswerRequest& request, Answer& answer) {
    TeamChanges life = OwnTeam(call);
    const bool isDone = life.AnswerApplicant(call.Account.Uid, request.AskingUid,
                                             request.Answer == GlobalCommunities::ACCEPT);
    // TellRoster replaces the team's whole record in the answer, so Error has to be set after it.
    // The roster is sent on failure, too, so that the device sees the current state.
    TellRoster(life, answer);
    if (!isDone) answer.GetCommunity().Error = 1;
}

void AnswerInvitation(StandInCall& call, const CommunityAnswerRequest& request, Answer& answer) {
    auto& invites = call.Account.Saved.Get<SavedMembership>().Record.Invites;
    const auto found = std::ranges::find(invites, request.AskingUid, &ServerChatMessageInvite::SenderId);
    if (found == invites.end()) throw StandInRefusal("No such invitation");
    // Copied because the id is still needed after the invitation is erased.
    const int teamId = found->CommunityId;
    // An expired invitation isn't followed, but is still removed below. One that ends at 5000 has
    // expired when Now is 5000.
    if (request.Answer == GlobalCommunities::ACCEPT && found->InviteTTL > call.Now)
        Team(call, teamId).FollowInvitation(call.Account.Uid, request.AskingUid);
    invites.erase(found);
    // Comes after the erasure, so that the membership lacks the answered invitation, and before
    // the push_back, because it replaces the membership in the answer.
    TellAll(call, answer);
    // An invitation without a time tells the device to remove it.
    answer.GetUserCommunity().Invites.push_back({.CommunityId = teamId});
}

// --- The chat ---

void Ask(StandInCall& call, const CommunityRequestItemSendOperation::Request& request, Answer& answer) {
    TeamChanges life = OwnTeam(call);
    // The inner call makes the request and returns its id, from which RequestNews builds the news.
    // The membership is read afterwards, so that it includes changes made by Ask.
    answer.GetCommunity() = life.RequestNews(call.Account.Uid, life.Ask(call.Account.Uid, request.ItemId));
    answer.GetUserCommunity() = life.Teams.MembershipOf(call.Account);
}

void Give(StandInCall& call, const CommunityRequestItemsAddOperation::Request& request, Answer& answer) {
    TeamChanges life = OwnTeam(call);
    // The items that Give returns go to the giver. If Give throws, nothing is granted or counted.
    Grant(call, answer, request.Action, life.Give(call.Account.Uid, request.MemberUid, request.RequestId),
          true);
    using Info = ServerUserInfo;
    PlayerStatistics::Add(
        call, request.RequestId == 0 ? &Info::cmmnt_items_request_add_21 : &Info::cmmnt_items_request_add_81,
        1, answer);
    // The request is filed under the player who asked, so the news needs that player's uid and not
    // the giver's.
    answer.GetCommunity() = life.RequestNews(request.MemberUid, request.RequestId);
}

void Collect(StandInCall& call, const CommunityRequestItemsGetOperation::Request& request, Answer& answer) {
    TeamChanges life = OwnTeam(call);
    const ItemCount collected = life.Collect(call.Account.Uid, request.RequestId);
    const bool isLives =
        collected.ItemId ==
        call.Server.Rules.Settings->COMMUNITY_REQUEST_ITEM_LIVE()->ItemId; // the device itself adds the lives
    // Lives are counted but not granted, since a drop would add them a second time. Other items
    // are granted and not counted here, and a count of 0 makes no drop.
    if (isLives)
        PlayerStatistics::Add(call, &ServerUserInfo::cmmnt_items_request_get_21, collected.Count, answer);
    if (!isLives && collected.Count > 0) Grant(call, answer, request.Action, {collected}, false);
    answer.GetCommunity() = life.RequestNews(call.Account.Uid, request.RequestId);
}

/// Notes that the player has taken a gift of the team on the device, so that the player's other devices don't
/// offer it again.
void HearTakenGift(StandInCall& call, const Json& record, Answer&) {
    // Handles two kinds of journal records, told apart by their action. A pass gift is found by
    // the pass type and the buyer, a treat by its sender and index. If the player has no team or
    // the gift isn't found, nothing changes.
    const Json& request = record["req"];
    const std::string action = request["action"].Text();
    const bool isTreat = action == LocalOfferTeamCmmntRewardOperation::Kind.Action;
    if (!isTreat && action != LocalPassCmmntGiftOperation::Kind.Action) return;
    SavedTeam* team = StandInTeams(call.Server).Of(call.Account.Uid);
    if (!team) return;
    if (!isTreat) {
        auto* gifts = team->Gifts.Find(request["type"].Text());
        if (auto* gift = gifts ? gifts->Find(request["fuid"].Text()) : nullptr)
            gift->Data[call.Account.Uid] = 0;
        return;
    }
    // A player is noted once for each treat, even if the journal reports it twice. The return also
    // ends the loop.
    for (ServerChatMessageNotification& treat : team->Treats)
        if (treat.Uid1 == request["u"].Text() && treat.Index == request["idx"].Integer() &&
            !std::ranges::count(treat.Friends, call.Account.Uid))
            return treat.Friends.push_back(call.Account.Uid);
}

/// Takes a player out of their team, and withdraws their requests to join others.
void Forget(StandInServer& server, const std::string& uid) {
    // A player can have applied to several teams, so all are searched. Leave comes after the loop,
    // because deleting a team would invalidate the iteration over the list.
    const StandInTeams teams(server);
    for (SavedTeam& team : teams.All())
        if (team.Applicants.Remove(uid)) teams.Push(team, teams.Roster(team));
    if (SavedTeam* team = teams.Of(uid)) TeamChanges(server, *team, StandInServer::Now()).Leave(uid);
}

/// Takes players whose account doesn't exist any more out of their teams. A new player's account can replace
/// another player's.
void ForgetGonePlayers(StandInServer& server) {
    // The uids are copied first, because Forget changes the lists that these loops walk through. A
    // uid can be collected more than once, and then the later Forget finds nothing to remove.
    // Invented players are kept although they aren't looked up among the accounts.
    std::vector<std::string> uids;
    for (const SavedTeam& team : StandInTeams(server).All()) {
        for (const auto& [uid, member] : team.Members) uids.push_back(uid);
        for (const auto& [uid, since] : team.Applicants) uids.push_back(uid);
    }
    for (const std::string& uid : uids)
        if (!InventedPlayer::Find(uid) && !std::as_const(server.Accounts).Find(uid)) Forget(server, uid);
}

const bool KNOWN[] = {
    StandInServer::OnInfo([](StandInCall& call, Answer& answer) {
        // The invented players act first, so that the answer already shows what they did in the
        // meantime.
        InventedTeams::CatchUp(call.Server);
        TellAll(call, answer);
        if (const auto& notices = call.Account.Saved.Get<SavedMembership>().Notices; !notices.empty())
            answer.GetUser().Notices = notices;
    }),
    StandInServer::EverySecond(InventedTeams::CatchUp),
    StandInServer::EverySecond(ForgetGonePlayers),
    StandInServer::BeforeDeletion([](StandInCall& call) { Forget(call.Server, call.Account.Uid); }),
    StandInServer::EverySecond([](StandInServer& server) { StandInTeams(server).PushNewLooks(); }),
    StandInServer::OnJournal(HearTakenGift),

    StandInServer::Answer<CommunityListOperation>(List),
    StandInServer::Answer<CommunityOfferOperation>(Offer),
    StandInServer::Answer<CommunityInfoOperation>([](StandInCall& call, const auto& request, auto& answer) {
        TellRoster(Team(call, request.Id), answer);
    }),

    StandInServer::Answer<CommunityInitOperation>(Found),
    StandInServer::Answer<CommunityUpdateOperation>([](StandInCall& call, const auto& request, auto& answer) {
        Team(call, request.Id).Edit(call.Account.Uid, SettingsIn(request));
        TellRoster(OwnTeam(call), answer);
    }),
    StandInServer::Answer<CommunityEnterOperation>([](StandInCall& call, const auto& request, auto& answer) {
        Team(call, request.Id).Enter(call.Account.Uid);
        TellAll(call, answer);
    }),
    StandInServer::Answer<CommunityExitOperation>([](StandInCall& call, const auto& request, auto& answer) {
        // A player who has already left the team gets the same answer again: the first one may have been
        // lost.
        if (const SavedTeam* own = StandInTeams(call.Server).Of(call.Account.Uid);
            own && own->Id == request.Id)
            OwnTeam(call).Leave(call.Account.Uid);
        // Also runs if Leave was skipped, so a repeated request gets the withdrawal in its answer,
        // too.
        StandInOffers::Withdraw(call, "to", answer); // ends the team offer, whose gifts go to the team
        TellAll(call, answer);
    }),
    StandInServer::Answer<CommunityRequestOperation>(
        [](StandInCall& call, const auto& request, auto& answer) {
            Team(call, request.Id).Apply(call.Account.Uid);
            TellRoster(Team(call, request.Id), answer);
        }),
    StandInServer::Answer<CommunityRequestAnswerOperation>(AnswerApplicant),
    StandInServer::Answer<CommunityInviteOperation>([](StandInCall& call, const auto& request, auto& answer) {
        OwnTeam(call).Invite(call.Account.Uid, request.FriendUid);
        TellRoster(OwnTeam(call), answer);
    }),
    StandInServer::Answer<CommunityInviteAnswerOperation>(AnswerInvitation),
    StandInServer::Answer<CommunitySetParticipantRoleOperation>(
        [](StandInCall& call, const auto& request, auto& answer) {
            OwnTeam(call).SetRole(call.Account.Uid, request.MemberUid,
                                  static_cast<TeamChanges::Roles>(request.Role));
            TellRoster(OwnTeam(call), answer);
        }),
    // The request contains the device's record of the player's membership. The server ignores that record,
    // and answers with its own.
    StandInServer::Answer<CommunitySaveOperation>(
        [](StandInCall& call, const auto&, auto& answer) { TellAll(call, answer); }),

    StandInServer::Answer<ChatSendMessageOperation>([](StandInCall& call, const auto& request, auto&) {
        Team(call, request.CommunityId).Say(call.Account.Uid, request.Text);
    }),
    StandInServer::Answer<CommunityRequestItemSendOperation>(Ask),
    StandInServer::Answer<CommunityRequestItemsAddOperation>(Give),
    StandInServer::Answer<CommunityRequestItemsGetOperation>(Collect),
};
} // namespace
