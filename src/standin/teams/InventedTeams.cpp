#include "standin/teams/InventedTeams.h"

#include "config/Settings.h"
#include "foundation/Format.h"
#include "profile/UserData.h"
#include "social/teams/GlobalCommunity.h"
#include "standin/InventedPlayers.h"
#include "standin/people/InventedWords.h"
#include "standin/teams/TeamLife.h"

namespace {
using Roles = CommunityParticipant::Roles;
constexpr int Open = GlobalCommunity::COMMUNITY_TYPE_EVERYONE,
              OnRequest = GlobalCommunity::COMMUNITY_TYPE_REQUEST,
              Closed = GlobalCommunity::COMMUNITY_TYPE_INVITE;
constexpr int Minute = 60, Hour = 60 * Minute;
/// Of a longer absence only so much is played through.
constexpr int LongestPast = 3 * Hour;
/// A team that a real player has founded draws invented ones until it has so many members.
constexpr std::size_t CosySize = 6;
/// So many gifts make a senior cook.
constexpr int HelpsForPromotion = 10;
/// Timed items of the team offer's packs.
constexpr int TreatItems[] = {33, 33, 34};

struct Founding {
    int type, minLevel, emblem;
    std::vector<int> players; ///< the leader first, then a co-leader and a senior cook
};
/// Ten players are left without a team.
const Founding Foundings[] = {
    {Open, 15, 57, {3, 1, 2, 4, 5, 6, 7}},
    {Open, 15, 70, {24, 8, 16, 9, 13, 19}},
    {OnRequest, 15, 83, {14, 10, 11, 12, 15, 17}},
    {Open, 15, 96, {20, 18, 21, 22, 23}},
    {OnRequest, 20, 109, {40, 32, 25, 26, 27}},
    {Open, 60, 122, {42, 29, 30, 41, 45}},
    {Closed, 15, 64, {34, 35, 36, 37}},
};

bool IsInvented(const std::string& uid) {
    return InventedPlayer::Find(uid);
}
} // namespace

void InventedTeams::Found(const StandInTeams& teams, std::int64_t firstStart) {
    const InventedWords& words = InventedWords::Now();
    for (const InventedWords::Team& name : words.Teams) {
        const auto& [type, minLevel, emblem, players] = Foundings[&name - words.Teams];
        SavedTeam& team =
            teams.Found({name.Name, name.Description, type, minLevel, emblem, InventedWords::Spoken});
        for (const int number : players) {
            const InventedPlayer& player = InventedPlayer::All()[static_cast<std::size_t>(number)];
            const int place = static_cast<int>(team.Members.Count());
            const auto role = static_cast<Roles>(std::min(place + 1, static_cast<int>(Roles::PAWN)));
            team.Members[player.Uid] = {role, firstStart - 24 * Hour,
                                        static_cast<int>(player.WinsPerDay * player.Luck(0) * 3)};
            if (place < 3)
                team.Chat.push_back(
                    {.Time = firstStart - (3 - place) * 47 * Minute,
                     .SenderId = player.Uid,
                     .Text = words.Talk[static_cast<std::size_t>(place * team.Id) % std::size(words.Talk)]});
        }
    }
}

void InventedTeams::Translate(SavedTeam& team) {
    if (team.Lang == InventedWords::Spoken) return;
    const InventedWords &former = InventedWords::In(team.Lang), &words = InventedWords::Now();
    for (const InventedWords::Team& name : former.Teams) {
        if (team.Name != name.Name || team.Description != name.Description) continue;
        const auto& [newName, newDescription] = words.Teams[&name - former.Teams];
        team.Name = newName;
        team.Description = newDescription;
        team.Lang = InventedWords::Spoken;
        for (ServerChatMessage& line : team.Chat)
            if (const auto said = std::ranges::find(former.Talk, line.Text); said != std::end(former.Talk))
                line.Text = words.Talk[said - former.Talk];
        return;
    }
}

void InventedTeams::CatchUp(StandInServer& server) {
    const std::int64_t now = StandInServer::Now();
    for (SavedTeam& team : StandInTeams(server).All()) {
        while (!team.Plans.empty()) {
            const auto next = std::ranges::min_element(team.Plans, {}, &PlannedDeed::Time);
            if (next->Time > now) break;
            const PlannedDeed plan = *next;
            team.Plans.erase(next);
            TeamLife life(server, team,
                          plan.Deed == What::Whim ? std::max(plan.Time, now - LongestPast) : plan.Time);
            try {
                InventedTeams(life).Do(plan);
            } catch (const StandInRefusal&) {
                // Things have changed since it was planned.
            }
        }
        TeamLife(server, team, now).Tidy();
    }
}

// --- What makes plans ---

void InventedTeams::OnJoined(Uid uid) {
    if (!HasRealMember()) return;
    std::vector<std::string> others = Cast();
    std::erase(others, uid);
    if (IsInvented(uid)) {
        for (const auto& [member, saved] : _life.Team.Members)
            if (saved.Role == Roles::LEADER) Plan(What::Greet, 8, 20, uid, member);
    } else {
        for (int i = 0; i < 2 && i < std::ssize(others); ++i)
            Plan(What::Greet, 5 + 20 * i, 15 + 30 * i, others[i], uid);
    }
    if (!IsPlanned(What::Whim)) Plan(What::Whim, 50, 70);
    if (_life.Team.Members.Count() < CosySize && !IsPlanned(What::Come))
        Plan(What::Come, 30, 45 * static_cast<int>(_life.Team.Members.Count()));
}

void InventedTeams::OnApplied(Uid uid) {
    if (IsInvented(uid)) return; // these are for the real members to answer
    for (const std::string& member : Cast())
        if (_life.Team.Members.Get(member).Rights().CanAnswerInvites())
            return Plan(What::Admit, 20, 45, member, uid);
}

void InventedTeams::OnInvited(Uid guest, Uid member) {
    Plan(What::FollowInvitation, 20, 90, guest, member);
}

void InventedTeams::OnSaid(Uid uid) {
    const std::vector<std::string> cast = Cast();
    if (!IsInvented(uid) && !cast.empty() && !IsPlanned(What::Reply)) Plan(What::Reply, 10, 40, cast[0], uid);
}

void InventedTeams::OnAsked(Uid uid, int requestId) {
    // They leave each other's requests open long enough for a real player to help.
    int delay = IsInvented(uid) ? 15 * Minute : 8;
    for (const std::string& helper : Cast()) {
        if (helper == uid) continue;
        Plan(What::Help, delay, delay * 3 / 2, helper, uid, requestId);
        delay = std::min(delay * 2, delay + 10 * Minute);
    }
}

void InventedTeams::OnHelped(Uid helper, Uid asker) {
    if (!IsInvented(helper) && IsInvented(asker)) Plan(What::Thank, 5, 25, asker, helper);
}

void InventedTeams::Plan(What deed, int earliest, int latest, Uid actor, Uid about, int requestId) {
    _life.Team.Plans.push_back(
        {_life.Now + earliest + Throw(latest - earliest + 1), deed, actor, about, requestId});
}

bool InventedTeams::IsPlanned(What deed) const {
    return std::ranges::count(_life.Team.Plans, deed, &PlannedDeed::Deed);
}

// --- What they do ---

void InventedTeams::Do(const PlannedDeed& plan) {
    const InventedWords& words = InventedWords::In(_life.Team.Lang);
    const auto say = [&](const auto& choice) {
        const Maybe<ServerUser> card = _life.Server.CardOf(plan.About);
        const std::string name = card ? card->Info->FirstName.value_or("Player_" + plan.About) : "";
        std::string line;
        for (int tries = 0; tries < 8; ++tries) { // for something that nobody has said lately
            line = Format(choice[Throw(std::size(choice))], name);
            if (!std::ranges::count(_life.Team.Chat, line, &ServerChatMessage::Text)) break;
        }
        _life.Say(plan.Actor, line);
    };
    switch (plan.Deed) {
    case What::Whim:
        return FollowWhim();
    case What::Come:
        return ComeToTheDoor();
    case What::Reply:
        if (plan.About.empty()) return say(words.Talk);
        return say(words.Replies);
    case What::Greet:
        if (_life.Team.Members.Get(plan.Actor).Since < _life.Team.Members.Get(plan.About).Since)
            return say(words.Greetings);
        return _life.Say(plan.Actor, words.Talk[0]);
    case What::Thank:
        say(words.Thanks);
        if (const SavedMember helper = _life.Team.Members.Get(plan.About);
            helper.Role == Roles::PAWN && helper.Helped >= HelpsForPromotion)
            for (const std::string& member : Cast())
                if (_life.Team.Members.Get(member).Role == Roles::LEADER)
                    _life.SetRole(member, plan.About, Roles::ELDER);
        return;
    case What::Help:
        return void(_life.Give(plan.Actor, plan.About, plan.RequestId));
    case What::Admit:
        return void(_life.AnswerApplicant(plan.Actor, plan.About, true));
    case What::FollowInvitation:
        return _life.FollowInvitation(plan.Actor, plan.About);
    }
}

void InventedTeams::FollowWhim() {
    if (!HasRealMember()) return;
    Plan(What::Whim, 4 * Minute, 25 * Minute);
    const std::vector<std::string> cast = Cast();
    if (cast.empty()) return;
    const std::vector<ItemCount>& wishes = _life.Server.Rules.Settings->COMMUNITY_REQUEST_ITEMS;
    // The first thing that a newcomer sees is a chance to help.
    const bool hasAnyAsked = std::ranges::any_of(cast, [&](Uid uid) { return _life.Team.Requests.Has(uid); });
    const int luck = hasAnyAsked ? Throw(100) : 0;
    if (luck < 25) {
        _life.Ask(cast[0], wishes.at(0).ItemId);
    } else if (luck < 33) {
        _life.Ask(cast[0], wishes.back().ItemId);
    } else if (luck < 36 && _life.Team.Treats.empty()) {
        const int pack = Throw(std::size(TreatItems));
        _life.Treat(cast[0], pack + 1, TreatItems[pack]);
    } else if (luck < 37 && _life.Team.Gifts.Get("cafe").Empty()) {
        _life.GivePass(cast[0], "cafe");
    } else {
        Do({.Deed = What::Reply, .Actor = cast[0]});
    }
}

void InventedTeams::ComeToTheDoor() {
    SavedTeam& team = _life.Team;
    if (!HasRealMember() || team.Members.Count() >= CosySize) return;
    Plan(What::Come, 2 * Minute, 10 * Minute);
    if (team.Applicants.Count() >= 2) return;
    for (const InventedPlayer* player : InventedPlayer::Pick(InventedPlayer::All().size(), Throw(1000))) {
        if (_life.Teams.Of(player->Uid) || team.Applicants.Has(player->Uid) ||
            _life.Server.LevelOf(*player) < team.MinLevel)
            continue;
        return team.Type == Open ? _life.Enter(player->Uid) : _life.Apply(player->Uid);
    }
}

// --- Dice of their own: the game's are not to be disturbed ---

int InventedTeams::Throw(int sides) {
    const auto topic =
        static_cast<std::uint64_t>(_life.Team.Id) << 32 | static_cast<std::uint64_t>(++_life.Team.Throws);
    return static_cast<int>(InventedPlayer::All()[0].Luck(topic) * sides);
}

std::vector<std::string> InventedTeams::Cast() {
    std::vector<std::string> cast;
    for (const auto& [uid, member] : _life.Team.Members)
        if (IsInvented(uid)) cast.insert(cast.begin() + Throw(static_cast<int>(cast.size()) + 1), uid);
    return cast;
}

bool InventedTeams::HasRealMember() const {
    return std::ranges::any_of(_life.Team.Members,
                               [](const auto& member) { return !IsInvented(member.first); });
}
