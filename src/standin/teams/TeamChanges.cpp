/*
 * Carries out one action of a player on a saved team, and tells devices and invented players about
 * it. An action usually checks the player's rights and the team's limits first, then changes the
 * saved team in place, pushes the new state, and lets InventedTeams react. Joining goes through
 * Admit, leaving through Remove, and a new chat line through Publish. News is copied from the team
 * when it is built, so it must be built after the change that it reports. Tidy works on times
 * instead: it corrects those too far ahead before it removes what has run out.
 */
#include "standin/teams/TeamChanges.h"

#include "config/Settings.h"
#include "net/operations/ChatOperations.h"
#include "profile/UserData.h"
#include "social/chat/TeamGifts.h"
#include "social/teams/GlobalCommunity.h"
#include "standin/InventedPlayers.h"
#include "standin/UnconfirmedGifts.h"
#include "standin/events/TeamEvents.h"
#include "standin/teams/InventedTeams.h"

#include <ranges>

namespace {
constexpr std::size_t NameLetters = 24, DescriptionLetters = 120, LineLetters = 200;
constexpr std::size_t LinesKept = 100, NoticesKept = 5;
/// The most lines that one player may write in 10 seconds.
constexpr int MostLines = 10, MostLinesSeconds = 10;
// Gifts of a bought pack or pass last one day. BringBackFuture starts the same span again when it
// corrects their time.
constexpr std::int64_t GiftSeconds = 86400;

// Throws, so the rest of the calling action is skipped. Nothing is rolled back, so call this
// before the first change to the team.
void Require(bool condition, const char* refusal) {
    if (!condition) throw StandInRefusal(refusal);
}

// Uid1 is the player whom the line is about, Uid2 the one who caused it. SenderId isn't set, so
// these lines don't count towards the limit in Say.
ServerChatMessage About(const std::string& uid, SystemChatMessage::Type type, const std::string& by = "") {
    return {.Type = type, .Uid1 = uid, .Uid2 = by};
}

// Role1 is the former role and Role2 the new one. The former role must therefore be read before
// the member is changed or removed.
ServerChatMessage RoleLine(const std::string& uid, TeamChanges::Roles from, TeamChanges::Roles to,
                           const std::string& by) {
    ServerChatMessage line = About(uid, SystemChatMessage::RoleChanged, by);
    line.Role1 = static_cast<int>(from);
    line.Role2 = static_cast<int>(to);
    return line;
}
} // namespace

// Also serves as the membership check: some callers ignore the result and only want the refusal.
// The reference must not be used after the member is removed.
SavedMember& TeamChanges::Member(Uid uid) const {
    Require(Team.Members.Has(uid), "Not in this team");
    return *Team.Members.Find(uid);
}

ServerCommunity TeamChanges::RosterNews() const {
    return Server.Pushed.HasListeners() ? Teams.Roster(Team) : ServerCommunity{.Id = Team.Id};
}

// If three lines come while Now is 100 and the chat is empty, they get the times 100, 101 and 102.
// The times thus rise through the chat, and the last line has the latest one.
void TeamChanges::Publish(ServerChatMessage line, ServerCommunity news) {
    // Devices ignore a line that equals an earlier one, also in its time. So no two lines get the same
    // second.
    line.Time = Team.Chat.empty() ? Now : std::max(Now, Team.Chat.back().Time + 1);
    Team.Chat.push_back(line);
    // Each call adds one line, so removing the oldest one is enough to keep the limit.
    if (Team.Chat.size() > LinesKept) Team.Chat.erase(Team.Chat.begin());
    news.NewMessage = std::move(line);
    Teams.Push(Team, std::move(news));
}

// Invented players have no account, so for them this does nothing. The push describes the saved
// state at the time of the call, so call this after the membership has changed.
void TeamChanges::TellPlayer(Uid uid, std::optional<ChatNoticeType> notice, bool withChat) const {
    StandInAccount* account = Server.Accounts.Find(uid);
    if (!account) return;
    BaseApiResponse news;
    Teams.Tell(*account, news);
    if (ServerCommunity* team = news.GetGlobal().Community.Get(); team && !withChat) {
        team->Chat.clear();
        team->Notifications.clear();
        team->Gifts = {};
    }
    // The notice is also saved in the account, where the oldest gives way to a sixth. The push
    // carries only the new one.
    if (notice) {
        auto& notices = account->Saved.Get<SavedMembership>().Notices;
        notices.push_back(
            {{.Time = Now, .Type = static_cast<int>(*notice)}, account->Card(), Team.Summary()});
        if (notices.size() > NoticesKept) notices.erase(notices.begin());
        news.GetUser().Notices = {notices.back()};
    }
    // A device that gets this push over an unencrypted connection ignores the gifts, and asks the server for
    // them.
    if (const auto& owed = account->Saved.Get<SavedDebts>().Gifts; !owed.empty())
        news.Server[uid].Drop = owed;
    Server.Push(account->Channel().Name, news);
}

// --- Members ---

void TeamChanges::CheckMayJoin(Uid uid) const {
    // With a maximum of 30, a team of 29 members takes one more and a team of 30 refuses. If
    // several conditions fail, the first one decides the message.
    Require(!Teams.Of(uid), "Already in a team");
    Require(static_cast<int>(Team.Members.Count()) < Server.Rules.Settings->COMMUNITY_MAX_USERS,
            "The team is full");
    Require(Teams.LevelOf(uid) >= Team.MinLevel, "The level is too low");
}

// Checks nothing itself: callers must have made sure that the player may join. The uid must not
// refer to a key inside Applicants, because that entry is removed before the uid is used again.
void TeamChanges::Admit(Uid uid, Roles role, SystemChatMessage::Type how, Uid by) {
    // A player can be in one team only, so joining ends the requests to all teams. This team isn't
    // pushed here, because Publish sends its roster below.
    for (SavedTeam& other : Teams.All())
        if (other.Applicants.Remove(uid) && &other != &Team) Teams.Push(other, Teams.Roster(other));
    Team.Members[uid] = {role, Now};
    InventedTeams(*this).OnComing(uid);
    Publish(About(uid, how, by), RosterNews());
    InventedTeams(*this).OnJoined(uid);
    TellPlayer(uid, {});
}

// Skips CheckMayJoin, so the team's minimum level doesn't hold for the founder. The caller must
// make sure that the player isn't in a team yet.
void TeamChanges::BeFoundedBy(Uid uid) {
    Admit(uid, Roles::LEADER, SystemChatMessage::ComeIn, "");
}

void TeamChanges::Enter(Uid uid) {
    // Must come before CheckMayJoin, which would refuse a member who enters again.
    if (Team.Members.Has(uid)) return;
    Require(Team.Type == GlobalCommunity::COMMUNITY_TYPE_EVERYONE, "The team is not open");
    CheckMayJoin(uid);
    Admit(uid, Roles::PAWN, SystemChatMessage::ComeIn, "");
}

void TeamChanges::Apply(Uid uid) {
    Require(Team.Type == GlobalCommunity::COMMUNITY_TYPE_REQUEST, "The team takes no requests");
    CheckMayJoin(uid);
    // A repeated request keeps its first time, so asking again doesn't make it last longer.
    if (Team.Applicants.Has(uid)) return;
    Team.Applicants[uid] = Now;
    Teams.Push(Team, RosterNews());
    InventedTeams(*this).OnApplied(uid);
}

bool TeamChanges::AnswerApplicant(Uid officer, Uid applicant, bool accept) {
    Require(Member(officer).Rights().CanAnswerInvites(), "No right to answer requests");
    // The request may have been answered already. Refusing it again counts as done. Accepting it
    // succeeds only if the player is in this team by now, for example because another officer was
    // faster.
    if (!Team.Applicants.Has(applicant)) return !accept || Team.Members.Has(applicant);
    if (accept) {
        // The team may have filled up since the request was made. Membership of another team needs
        // no new check, because Admit would have removed the request.
        Require(static_cast<int>(Team.Members.Count()) < Server.Rules.Settings->COMMUNITY_MAX_USERS,
                "The team is full");
        Admit(applicant, Roles::PAWN, SystemChatMessage::AdoptedBy, officer);
        return true;
    }
    Team.Applicants.Remove(applicant);
    InventedTeams(*this).OnTurnedAway(applicant);
    Teams.Push(Team, RosterNews());
    TellPlayer(applicant, ChatNoticeType::Deny);
    return true;
}

void TeamChanges::Invite(Uid member, Uid guest) {
    Member(member);
    Require(static_cast<bool>(Server.CardOf(guest)), "No such player");
    CheckMayJoin(guest);
    StandInAccount* account = Server.Accounts.Find(guest);
    // A guest without an account is an invented player, so no invitation is saved and
    // InventedTeams deals with it.
    if (!account) return InventedTeams(*this).OnInvited(guest, member);
    auto& invites = account->Saved.Get<SavedMembership>().Record.Invites;
    // A new invitation replaces an older one from the same team, so it starts with a full period.
    std::erase_if(invites, [&](const ServerChatMessageInvite& each) { return each.CommunityId == Team.Id; });
    invites.push_back({{.Time = Now, .SenderId = member}, Team.Id, Now + StandInTeams::ApplicationSeconds});
    TellPlayer(guest, ChatNoticeType::Invite);
}

// The team's type doesn't matter here: an invitation also lets a player into a team that isn't
// open to everyone.
void TeamChanges::FollowInvitation(Uid guest, Uid member) {
    CheckMayJoin(guest);
    Admit(guest, Roles::PAWN, SystemChatMessage::InvitedBy, member);
}

void TeamChanges::KeepGiftsFor(StandInAccount& account) const {
    for (const auto& [number, request] : Team.Requests.Get(account.Uid)) {
        // Collect sets the counts to 0, so this sum holds only what wasn't collected yet. If one
        // of three gifts was collected, 0 + 1 + 1 leaves a debt of 2.
        int gifts = 0;
        for (const auto& [helper, count] : request.Data) gifts += count;
        if (gifts > 0)
            account.Saved.Get<SavedDebts>().Add({.Action = CommunityRequestItemsGetOperation::Kind.Action,
                                                 .Items = {ItemCount(request.item.value_or(0), gifts)},
                                                 .NeedAddToUserItems = true});
    }
}

// The order matters: gifts become debts while the requests still exist, and the player is told
// after both steps, so that the push shows no team and includes the debts. The uid must not refer
// to a key inside Members, because it is used after that entry is gone.
void TeamChanges::Remove(Uid uid, ServerChatMessage line, std::optional<ChatNoticeType> notice) {
    TeamEvents::PrepareLeaving(Server, Team, uid);
    if (StandInAccount* account = Server.Accounts.Find(uid)) KeepGiftsFor(*account);
    Team.Members.Remove(uid);
    TellPlayer(uid, notice);
    ServerCommunity news = RosterNews();
    // The loop changes copies: the requests go into the news as ended, and are then deleted from
    // the team.
    for (auto [number, request] : Team.Requests.Get(uid)) { // the player's requests for help end now
        request.etm = Now;
        news.Requests[uid][number] = request;
    }
    Team.Requests.Remove(uid);
    Publish(std::move(line), std::move(news));
}

void TeamChanges::Leave(Uid uid) {
    const bool wasLeader = Member(uid).Role == Roles::LEADER;
    Remove(uid, About(uid, SystemChatMessage::ComeOut), {});
    if (Team.Members.Empty()) {
        // The id is copied into the condition because Team itself is in this list and is destroyed
        // by the removal.
        std::erase_if(Teams.All(), [id = Team.Id](const SavedTeam& each) { return each.Id == id; });
    } else if (wasLeader) {
        // The lowest role number ranks highest. Among equals, the first in the order of Members
        // becomes the leader.
        auto& [heir, member] =
            *std::ranges::min_element(Team.Members, {}, [](const auto& each) { return each.second.Role; });
        // The exchange returns the former role for the line and makes the heir leader at once, so
        // the roster below already shows it.
        const ServerChatMessage line =
            RoleLine(heir, std::exchange(member.Role, Roles::LEADER), Roles::LEADER, uid);
        Publish(line, RosterNews());
    }
}

void TeamChanges::SetRole(Uid officer, Uid uid, Roles role) {
    const CommunityParticipant rights = Member(officer).Rights();
    SavedMember& member = Member(uid);
    // Built before anything changes, because Remove destroys the member whose former role it
    // shows.
    const ServerChatMessage line = RoleLine(uid, member.Role, role, officer);
    if (role == Roles::REMOVED) {
        Require(rights.CanKick(member.Role), "No right to remove this member");
        InventedTeams(*this).OnTurnedAway(uid);
        return Remove(uid, line, ChatNoticeType::Exclude);
    }
    Require(rights.CanChangeRole() && uid != officer, "No right to change this role");
    Require(role >= Roles::COLEADER && role <= Roles::PAWN, "No such role");
    // Setting the role that the member already has succeeds without a chat line or a push.
    if (std::exchange(member.Role, role) != role) Publish(line, RosterNews());
}

CommunitySettings TeamChanges::Checked(const StandInServer& server, CommunitySettings settings) {
    settings.Name = Trimmed(settings.Name, NameLetters);
    settings.Description = Trimmed(settings.Description, DescriptionLetters);
    // Comes after the trimming, so it judges the name that will be saved.
    Require(!settings.Name.empty(), "A team needs a name");
    Require(settings.Type >= GlobalCommunity::COMMUNITY_TYPE_EVERYONE &&
                settings.Type <= GlobalCommunity::COMMUNITY_TYPE_INVITE,
            "No such type of team");
    Require(settings.EmblemId >= 1 && settings.EmblemId <= CommunityEmblem::EMBLEMS_COUNT, "No such emblem");
    Require(std::ranges::count(server.Rules.Settings->COMMUNITY_LANGS, settings.Lang), "No such language");
    return settings;
}

void TeamChanges::Edit(Uid officer, const CommunitySettings& settings) {
    Require(Member(officer).Rights().CanEditCommunity(), "No right to edit the team");
    // Assigns only the settings part of the team; members, chat and requests stay. Checked throws
    // before the assignment, so refused settings leave the old ones in place.
    static_cast<CommunitySettings&>(Team) = Checked(Server, settings);
    Teams.Push(Team, RosterNews());
}

// --- The chat ---

void TeamChanges::Say(Uid uid, const std::string& text) {
    Member(uid);
    const std::string words = Trimmed(text, LineLetters);
    if (words.empty()) return;
    // Each line gets a later time than the line before, so times can be a little ahead of now. Times further
    // ahead come from a wrong clock, and don't count.
    const auto isRecent = [&](const ServerChatMessage& line) {
        return line.SenderId == uid && line.Time > Now - MostLinesSeconds &&
               line.Time < Now + std::ssize(Team.Chat);
    };
    // The new line isn't in the chat yet. With Now at 1000, ten lines of this player from second
    // 991 on mean that the next one is refused.
    Require(std::ranges::count_if(Team.Chat, isRecent) < MostLines, "Too many lines");
    Publish({.SenderId = uid, .Text = words});
    InventedTeams(*this).OnSaid(uid);
}

// Team is a reference, so even this const method returns a request that the caller can change.
ServerChatMessageRequest& TeamChanges::Request(Uid asker, int requestId) const {
    auto* own = Team.Requests.Find(asker);
    Require(own && own->Has(requestId), "No such request");
    return *own->Find(requestId);
}

ServerCommunity TeamChanges::RequestNews(Uid asker, int requestId) const {
    ServerCommunity news{.Id = Team.Id};
    news.Requests[asker][requestId] = Request(asker, requestId);
    return news;
}

int TeamChanges::Ask(Uid uid, int itemId) {
    Member(uid);
    const std::vector<ItemCount>& kinds = Server.Rules.Settings->COMMUNITY_REQUEST_ITEMS;
    const auto kind = std::ranges::find(kinds, itemId, &ItemCount::ItemId);
    // The request's number is the item's position in the settings, and also selects its timer: the
    // third item has number 2 and uses timers[2].
    const int requestId = static_cast<int>(kind - kinds.begin());
    const auto& timers = Server.Rules.Settings->COMMUNITY_REQUEST_ITEM_TIMERS;
    // Must come before the next line, since it guards the access to the timers, and before kind is
    // read.
    Require(kind != kinds.end() && requestId < std::ssize(timers), "This can't be asked for");
    const std::int64_t end = Now + timers[requestId].Count;
    const ServerChatMessageRequest former = Team.Requests.Get(uid).Get(requestId);
    Require(former.etm <= Now, "Asked too soon");
    if (StandInAccount* account = Server.Accounts.Find(uid)) {
        std::int64_t& next = account->Saved.Get<SavedMembership>().Record.NextRequestTimeItems[itemId];
        Require(next <= Now, "Asked too soon"); // the pause also counts after a change of team
        // If the former request was for an item that is no longer in the settings, the device can't collect
        // the gifts.
        const bool isKnown = former.item == itemId;
        Require(!isKnown ||
                    std::ranges::none_of(former.Data, [](const auto& gift) { return gift.second > 0; }),
                "Collect first");
        // Set only after the checks, so a refused request doesn't start a new pause.
        next = end;
    }

    // Replaces the former request with its gifts, which is why uncollected ones were checked for
    // above.
    ServerChatMessageRequest& request = Team.Requests[uid][requestId];
    request = {{.Time = Now}, requestId, Now, end, itemId, kind->Count};
    request.Data.Make();
    Teams.Push(Team, RequestNews(uid, requestId));
    InventedTeams(*this).OnAsked(uid, requestId);
    return requestId;
}

std::vector<ItemCount> TeamChanges::Give(Uid helper, Uid asker, int requestId) {
    SavedMember& member = Member(helper);
    ServerChatMessageRequest& request = Request(asker, requestId);
    // Collecting sets a helper's count to 0 but keeps the entry, so nobody can give twice to the
    // same request.
    Require(helper != asker && !request.Data.Has(helper), "One gift each");
    // The limit counts helpers, including those whose gifts were already collected.
    Require(request.etm > Now && static_cast<int>(request.Data.Count()) < request.cnt, "The request is over");
    request.Data[helper] = 1;
    ++member.Helped;
    // The whole roster is sent, because the helper's count of good deeds has changed as well.
    ServerCommunity news = RosterNews();
    news.Requests = RequestNews(asker, requestId).Requests;
    Teams.Push(Team, std::move(news));
    InventedTeams(*this).OnHelped(helper, asker);
    return requestId == 0 ? Server.Rules.Settings->REQUEST_HELP_REWARD
                          : Server.Rules.Settings->REQUEST_HELP_COLL_REWARD;
}

ItemCount TeamChanges::Collect(Uid uid, int requestId) {
    ServerChatMessageRequest& request = Request(uid, requestId);
    ItemCount collected(request.item.value_or(0), 0);
    // Reads each count and sets it to 0, so a second call without new gifts returns a count of 0.
    for (auto& [helper, count] : request.Data) collected.Count += std::exchange(count, 0);
    // A request is finished once it has all its gifts and they are collected. With 5 wanted and 2
    // given, end stays unset; after the fifth gift, the next call sets it.
    if (!request.end && static_cast<int>(request.Data.Count()) >= request.cnt) request.end = Now;
    Teams.Push(Team, RequestNews(uid, requestId));
    return collected;
}

void TeamChanges::Treat(Uid buyer, int pack, int itemId) {
    Member(buyer);
    ServerChatMessageNotification treat{
        {.Time = Now, .Type = CommunityNotification::TYPE_OFFER_TEAM, .Uid1 = buyer}};
    treat.Item = itemId;
    treat.Ttl = Now + GiftSeconds;
    treat.Index = pack;
    Team.Treats.push_back(treat);
    Teams.Push(Team, {.NewNotifications = {treat}});
}

void TeamChanges::GivePass(Uid buyer, const std::string& passType) {
    Member(buyer);
    ServerCommunityGiftData gift{{.Time = Now}, Now + GiftSeconds};
    // True for everyone but the buyer. Players who join later get no entry, so this gift isn't
    // meant for them.
    for (const auto& [uid, member] : Team.Members) gift.Data[uid] = uid != buyer;
    ServerCommunity news;
    // Saves the gift and puts the same one into the news. A second pass of the same type from the
    // same buyer replaces the first gift.
    news.Gifts[passType][buyer] = Team.Gifts[passType][buyer] = gift;
    Teams.Push(Team, std::move(news));
}

void TeamChanges::BringBackFuture() const {
    // A time more than an hour ahead usually comes from a wrong clock. Plans of invented players can lie
    // further ahead.
    constexpr std::int64_t MayBeAhead = 3600, LatestWhim = 2 * 3600, LatestDeed = 86400;
    const auto isAhead = [this](std::int64_t time) { return time > Now + MayBeAhead; };
    std::int64_t longestPause = 0; // the longest time that a player must wait between two requests for help
    for (const auto& timer : Server.Rules.Settings->COMMUNITY_REQUEST_ITEM_TIMERS)
        longestPause = std::max(longestPause, timer.Count);

    // Times rise through the chat, so checking the last line is enough.
    if (!Team.Chat.empty() && isAhead(Team.Chat.back().Time)) {
        // Goes from the newest line to the oldest and keeps the times apart. With Now at 1000, the
        // times 990, 9000 and 9001 become 990, 999 and 1000.
        std::int64_t next = Now + 1;
        for (ServerChatMessage& line : std::views::reverse(Team.Chat))
            next = line.Time = std::min(line.Time, next - 1);
    }
    for (auto& [uid, since] : Team.Applicants)
        if (isAhead(since)) since = Now;
    // A plan without an actor may lie up to 3 hours ahead, unless it is a Come; other plans may
    // lie up to 25 hours ahead.
    for (PlannedDeed& plan : Team.Plans)
        if (isAhead(plan.Time -
                    (plan.Actor.empty() && plan.Deed != PlannedDeed::What::Come ? LatestWhim : LatestDeed)))
            plan.Time = Now;
    for (ServerChatMessageNotification& treat : Team.Treats)
        if (isAhead(treat.Time)) treat.Ttl = (treat.Time = Now) + GiftSeconds;
    for (auto& [passType, gifts] : Team.Gifts)
        for (auto& [buyer, gift] : gifts)
            if (isAhead(gift.Time)) gift.EndGiftTime = (gift.Time = Now) + GiftSeconds;
    for (auto& [uid, requests] : Team.Requests)
        for (auto& [number, request] : requests)
            if (isAhead(request.Time)) {
                // Ends the request now, so the player can ask again. Gifts already given stay in
                // it and can still be collected.
                request.stm = request.etm = request.Time = Now;
                Teams.Push(Team, RequestNews(uid, number)); // otherwise devices would still offer to help
            }

    for (auto& [uid, member] : Team.Members) {
        bool hasChanged = isAhead(member.Since);
        if (hasChanged) member.Since = Now;
        // A correct time can be as far ahead as the longest pause, so that is subtracted first.
        // With a pause of 4 hours, only times more than 5 hours ahead are corrected.
        if (StandInAccount* account = Server.Accounts.Find(uid))
            for (auto& [item, next] : account->Saved.Get<SavedMembership>().Record.NextRequestTimeItems)
                if (isAhead(next - longestPause)) next = Now, hasChanged = true;
        if (hasChanged) TellPlayer(uid, {}, false);
    }
}

void TeamChanges::Tidy() {
    // Must come first: with a time far ahead, the entries below would not run out for just as
    // long.
    BringBackFuture();
    std::erase_if(Team.Treats, [&](const ServerChatMessageNotification& treat) { return treat.Ttl < Now; });
    // Loops over a copy, because entries are removed from the original on the way.
    for (auto& [passType, gifts] : Team.Gifts)
        for (const auto& [buyer, gift] : OrderedMap(gifts))
            if (gift.EndGiftTime < Now) gifts.Remove(buyer);
    // The copy also keeps uid valid after its entry has been removed.
    for (const auto& [uid, since] : OrderedMap(Team.Applicants))
        if (since + StandInTeams::ApplicationSeconds <= Now) {
            Team.Applicants.Remove(uid);
            Teams.Push(Team, RosterNews());
        }
}
