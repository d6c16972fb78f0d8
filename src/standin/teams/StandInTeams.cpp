/*
 * Looks up teams and players in the saved teams, and builds the records that tell devices about
 * them. Whether a player is in a team is read from the teams' member lists, not from the player's
 * account. Tell answers one player with the whole team, built from Roster and MembershipOf, while
 * Push sends partial news to the members' channels. The constructor founds and translates teams,
 * so the other methods find them ready.
 */
#include "standin/teams/StandInTeams.h"

#include "foundation/Format.h"
#include "profile/UserData.h"
#include "standin/InventedPlayers.h"
#include "standin/events/TeamEvents.h"
#include "standin/teams/InventedTeams.h"

namespace {
/// How lively a team is: 0 quiet, 1 lively, 2 very lively.
int ActivityOf(const SavedTeam& team) {
    constexpr double OfRealPlayer = 20, PerGrade = 80;
    double wins = 0;
    for (const auto& [uid, member] : team.Members) {
        const InventedPlayer* invented = InventedPlayer::Find(uid);
        wins += invented ? invented->WinsPerDay : OfRealPlayer;
    }
    // Three real players make 60 wins, and 60 / 80 is cut to 0. Four make 80 and grade 1, eight
    // make 160 and grade 2, and larger teams stay at 2.
    return std::min(2, static_cast<int>(wins / PerGrade));
}
} // namespace

StandInTeams::StandInTeams(StandInServer& server)
    : _server(server)
    , _saved(server.Saved.Get<SavedTeams>()) {
    // Founding a team raises LastId above 0, so this happens once, even if all teams are deleted
    // later. It comes before the loop so that the new teams are translated, too.
    if (_saved.LastId == 0) InventedTeams::Found(*this, server.FirstStart);
    for (SavedTeam& team : All()) InventedTeams::Translate(team);
}

SavedTeam* StandInTeams::Find(int id) const {
    const auto found = std::ranges::find(All(), id, &SavedTeam::Id);
    return found == All().end() ? nullptr : &*found;
}

SavedTeam* StandInTeams::Of(std::string_view uid) const {
    const auto found =
        std::ranges::find_if(All(), [&](const SavedTeam& team) { return team.Members.Has(uid); });
    return found == All().end() ? nullptr : &*found;
}

SavedTeam& StandInTeams::Require(int id) const {
    if (SavedTeam* team = Find(id)) return *team;
    throw StandInRefusal("No such team");
}

SavedTeam& StandInTeams::RequireOf(std::string_view uid) const {
    if (SavedTeam* team = Of(uid)) return *team;
    throw StandInRefusal("Not in a team");
}

SavedTeam& StandInTeams::Found(const CommunitySettings& settings) const {
    // The id is raised before use, so the first team gets 1, and 0 stays free to mean "no team" in
    // CardOf and MembershipOf.
    return All().emplace_back(SavedTeam{settings, ++_saved.LastId});
}

int StandInTeams::LevelOf(std::string_view uid) const {
    if (const InventedPlayer* invented = InventedPlayer::Find(uid)) return _server.LevelOf(*invented);
    const StandInAccount* account = std::as_const(_server.Accounts).Find(uid);
    // A player without an account counts 0, so ScoreOf can add up a team that still lists one.
    return account ? account->Card().GetLevelShow() : 0;
}

int StandInTeams::ScoreOf(const SavedTeam& team) const {
    int score = 0;
    for (const auto& [uid, member] : team.Members) score += LevelOf(uid);
    return score;
}

// --- What players are told ---

ServerUser StandInTeams::CardOf(const std::string& uid, MaybeMap<int, ServerCommunityBySearch>* teams) const {
    Maybe<ServerUser> card = _server.CardOf(uid);
    if (!card) card.Make().Info.Make().Uid = uid; // a player whose account is gone is shown by the uid
    const SavedTeam* team = Of(uid);
    card->Community.Make().Id = team ? team->Id : 0;
    if (team && teams) (*teams)[team->Id] = team->Summary();
    return *card;
}

void StandInTeams::AddCard(ServerCommunity& record, const std::string& uid) const {
    // Tell passes the uids of chat lines as they come, so empty ones are skipped here. A uid that
    // is already in the record doesn't get its card built again.
    if (!uid.empty() && !record.ServerUsers.Has(uid)) record.ServerUsers[uid] = CardOf(uid);
}

ServerCommunity StandInTeams::Roster(const SavedTeam& team) const {
    ServerCommunity record{.Id = team.Id};
    record.Data =
        ServerCommunityData{team.Name,     team.Description,     team.Lang,       team.Type, team.EmblemId,
                            team.MinLevel, team.Summary().Count, ActivityOf(team)};
    auto& participants = record.Data->Participants.Make();
    for (const auto& [uid, member] : team.Members)
        participants[uid] = {.Role = static_cast<int>(member.Role), .HelpCnt = member.Helped};
    // Applicants share the map with the members, but have the two request times instead of a role.
    // An application made at 1000 is valid until 87400.
    for (const auto& [uid, since] : team.Applicants)
        participants[uid] = {.Request = since, .RequestTTL = since + ApplicationSeconds};
    for (const auto& [uid, entry] : participants) AddCard(record, uid);
    return record;
}

// Works on a copy, so the saved record stays as it is. The team's id must be set before the lock
// is compared with it. In team 5, a lock "12:5" is kept, while "12:7" becomes "12:0". The colon in
// the comparison keeps "12:15" from matching team 5.
ServerUserCommunity StandInTeams::MembershipOf(StandInAccount& account) const {
    ServerUserCommunity membership = account.Saved.Get<SavedMembership>().Record;
    if (const SavedTeam* team = Of(account.Uid)) {
        membership.Id = team->Id;
        membership.Time = team->Members.Get(account.Uid).Since;
        membership.Channel = ChannelOf(account, *team);
    } else { // without a team, the player takes part in no team event
        membership.Id = membership.EventChestId = membership.EventTeamBattleId = 0;
    }
    // A player who has opened a chest with one team can't take part in the same run with another team. The
    // saved record keeps the first team's id, because the player may come back to that team.
    if (auto& lock = membership.EventLockChest; lock && !lock->ends_with(Format(":{}", *membership.Id)))
        lock = lock->substr(0, lock->find(':')) + ":0";
    return membership;
}

void StandInTeams::Tell(StandInAccount& account, BaseApiResponse& answer) const {
    if (const SavedTeam* team = Of(account.Uid)) {
        ServerCommunity record = Roster(*team);
        record.Channel = ChannelOf(account, *team);
        record.Chat = team->Chat;
        record.Requests = team->Requests;
        record.Notifications = team->Treats;
        record.Gifts = team->Gifts;
        // The data of players who have left the team is sent, too, because the chat shows their names.
        for (const ServerChatMessage& line : team->Chat)
            for (const std::string& uid : {line.SenderId, line.Uid1, line.Uid2}) AddCard(record, uid);
        for (const ServerChatMessageNotification& treat : team->Treats) AddCard(record, treat.Uid1);
        for (const auto& [passType, gifts] : team->Gifts)
            for (const auto& [buyer, gift] : gifts) AddCard(record, buyer);
        StandInCall call{_server, account, StandInServer::Now()};
        TeamEvents::Tell(call, record); // changes the membership that MembershipOf reads below
        answer.GetGlobal().Community = std::move(record);
    }
    answer.GetUser().Community = MembershipOf(account);
}

// Level 12, picture 3, no frame and the name Ann give "12 3 0 Ann". The card must have LevelData
// and Info.
static std::string LookOf(const ServerUser& card) {
    return Format("{} {} {} {}", card.LevelData->LevelId, card.Info->AvatarId.value_or(0),
                  card.Info->AvatarFrameId.value_or(0), card.Info->FirstName.value_or(""));
}

// A new member's ToldLook is empty and so differs from any look, which makes the first pass tell
// the team about the member. The look is stored even if Push finds no listeners, because devices
// that start later get the current cards from Tell.
void StandInTeams::PushNewLooks() const {
    for (SavedTeam& team : All()) {
        ServerCommunity news;
        for (auto& [uid, member] : team.Members)
            if (const Maybe<ServerUser> card = _server.CardOf(uid)) {
                std::string look = LookOf(*card);
                if (member.ToldLook != look) AddCard(news, uid);
                member.ToldLook = std::move(look);
            }
        if (!news.ServerUsers.Empty()) Push(team, std::move(news));
    }
}

// Members have separate channels, so the same message is sent once for each member who has an
// account.
void StandInTeams::Push(const SavedTeam& team, ServerCommunity news) const {
    if (!_server.Pushed.HasListeners()) return;
    news.Id = team.Id;
    BaseApiResponse message;
    message.GetGlobal().Community = std::move(news);
    for (const auto& [uid, member] : team.Members)
        if (const StandInAccount* account = std::as_const(_server.Accounts).Find(uid))
            _server.Push(ChannelOf(*account, team).Name, message);
}

// Call this only for a member of the team, because the name contains the member's Since: in team 5
// since 1000, it ends in ":5:1000".
ServerSocketChannel StandInTeams::ChannelOf(const StandInAccount& account, const SavedTeam& team) {
    return account.Channel("team", Format(":{}:{}", team.Id, team.Members.Get(account.Uid).Since));
}
