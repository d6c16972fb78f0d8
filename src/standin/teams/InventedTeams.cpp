#include "standin/teams/InventedTeams.h"

#include "config/Settings.h"
#include "engine/time/Clock.h"
#include "net/records/ServerOffers.h"
#include "profile/UserData.h"
#include "social/teams/GlobalCommunity.h"
#include "standin/InventedPlayers.h"
#include "standin/OfferPlans.h"
#include "standin/events/EventCalendar.h"
#include "standin/events/EventRooms.h"
#include "standin/people/InventedWords.h"
#include "standin/teams/TeamChanges.h"

namespace {
using Roles = CommunityParticipant::Roles;
constexpr int Open = GlobalCommunity::COMMUNITY_TYPE_EVERYONE,
              OnRequest = GlobalCommunity::COMMUNITY_TYPE_REQUEST,
              Closed = GlobalCommunity::COMMUNITY_TYPE_INVITE;
constexpr int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
/// If the server was off for more than ten days, `FollowWhim` is only called for the last ten.
constexpr int LongestPast = 10 * Day;
/// For how long invented members have chatted when the first real player joins their team.
constexpr int PastBeforeComing = 3 * Day;
/// Until a real player's team has so many members, invented players try to join it by themselves.
constexpr std::size_t CosySize = 6;
/// An invented player who has left a team, or was refused or removed by it, doesn't come again by themselves
/// for so long.
constexpr int Offence = 30 * Day;
/// The chance that a whim makes an ordinary member leave the team is one in 250. A player who has joined in
/// the last five days stays.
constexpr int WhimsUntilLeaving = 250, ShortestStay = 5 * Day;
/// An invented leader promotes a real player who has helped others so often to senior cook.
constexpr int HelpsForPromotion = 10;
/// An invented player may answer with a sentence that another one wrote at least so many seconds ago.
constexpr int UntilForgotten = 2 * Day;

struct Founding {
    int type, minLevel, emblem;
    /// Numbers of the members: the leader first, then a co-leader and a senior cook.
    std::vector<int> players;
};
/// The teams of invented players that exist from the start. Ten invented players have no team.
const Founding Foundings[] = {
    {Open, 15, 57, {3, 1, 2, 4, 5, 6, 7}},
    {Open, 15, 70, {24, 8, 16, 9, 13, 19}},
    {OnRequest, 15, 83, {14, 10, 11, 12, 15, 17}},
    {Open, 15, 96, {20, 18, 21, 22, 23}},
    {OnRequest, 20, 109, {40, 32, 25, 26, 44}},
    {Open, 60, 122, {42, 29, 28, 43, 45}},
    {Closed, 15, 64, {34, 35, 36, 37}},
};

bool IsInvented(const std::string& uid) {
    return InventedPlayer::Find(uid);
}

/// When an invented player may write a line of `Talk`. The occasions from `News` on are things that must have
/// happened to that player today.
enum class Occasion {
    Always,
    Own, ///< a line about the writer's family or home: at any time, but by one member only
    Tip, ///< at any time, and as an answer to a player who is stuck
    Morning,
    Night,
    Chest,
    Battle,
    Cup,
    HardLevel,
    News,
    WonThree = News,
    WonHardLevel,
    WonLastLevel,
    WonRace,
    Terrace,
    Kitchen,
    Garden,
    CakeParlour,
    Pier,
    Rooftop
};
using enum Occasion;
constexpr Occasion OfTalk[] = {
    Always,    Always,       Tip,          Terrace,      Always,       Always,       WonThree,    Night,
    Tip,       WonHardLevel, Always,       Chest,        Kitchen,      Garden,       CakeParlour, Pier,
    Rooftop,   WonHardLevel, HardLevel,    WonRace,      WonRace,      WonLastLevel, Morning,     Night,
    Always,    Always,       Own,          Always,       Tip,          Morning,      Battle,      Cup,
    Always,    Always,       Always,       Always,       Always,       Always,       Always,      Own,
    Always,    Always,       Always,       Always,       Own,          Always,       Always,      Own,
    Always,    Always,       Always,       Always,       Always,       Always,       Always,      Always,
    Always,    Always,       Always,       Always,       Always,       Always,       Always,      Always,
    Always,    Always,       Always,       Always,       Always,       Always,       Always,      Always,
    Always,    Always,       Always,       Always,       Always,       Always,       Always,      Always,
    Always,    Always,       Always,       Always,       Always,       Own,          Own,         Own,
    Own,       Own,          Own,          Own,          Own,          Own,          Own,         Own,
    Own,       Own,          Own,          Own,          Tip,          Tip,          Tip,         Tip,
    Tip,       Tip,          Tip,          WonThree,     WonThree,     WonThree,     WonThree,    WonThree,
    WonThree,  WonHardLevel, WonHardLevel, WonHardLevel, WonHardLevel, WonHardLevel, HardLevel,   HardLevel,
    HardLevel, WonRace,      WonRace,      Chest,        Chest,        Battle,       Battle,      Cup,
    Cup,       Morning,      Morning,      Morning,      Morning,      Night,        Night,       Night,
    Night,
};
static_assert(std::size(OfTalk) == std::size(InventedWords{}.Talk));

bool Names(std::string_view line, int level) {
    const std::string number = std::to_string(level);
    const auto isDigit = [&](std::size_t at) {
        return at < line.size() && line[at] >= '0' && line[at] <= '9';
    };
    for (std::size_t at = line.find(number); at != line.npos; at = line.find(number, at + 1))
        if (!isDigit(at - 1) && !isDigit(at + number.size())) return true;
    return false;
}

/// What has happened to an invented player today, from getting up until now.
struct Today {
    const StandInServer& server;
    const InventedPlayer& player;
    const std::int64_t now, morning = player.Morning(now);
    const int firstLevel = server.LevelOf(player, morning), level = server.LevelOf(player, now);

    bool Has(Occasion occasion) const {
        const auto hours = (now - morning) / Hour;
        // Invented players get up at any hour, but a "Good morning" in the real player's evening would look
        // odd.
        const auto localHour = (now + Clock::ZoneOffsetMinutes(now) * Minute) % Day / Hour;
        const auto runs = [this](const char* event) {
            return EventCalendar::Running(event, now).has_value();
        };
        switch (occasion) {
        case Always:
        case Own:
        case Tip:
            return true;
        case Morning:
            return hours < 3 && localHour >= 5 && localHour < 11;
        case Night:
            return hours >= 13 && (localHour >= 20 || localHour < 3);
        case Chest:
            return runs("chest");
        case Battle:
            return runs("battle");
        case Cup:
            return runs("king");
        case HardLevel:
            return hours >= 4 && level == firstLevel && std::ranges::count(server.Rules.HardLevels, level);
        case WonThree:
            return level >= firstLevel + 3;
        case WonHardLevel:
            return HardLevelWon() > 0;
        case WonLastLevel:
            return firstLevel <= server.Rules.LastLevel && level > server.Rules.LastLevel;
        case WonRace:
            return EventRooms::HasWonRace(server, player, morning, now);
        default:
            const int place = 1 + static_cast<int>(occasion) - static_cast<int>(Terrace);
            return InventedPlayer::PlacesAt(firstLevel, server.Rules) < place &&
                   InventedPlayer::PlacesAt(level, server.Rules) >= place;
        }
    }
    int HardLevelWon() const {
        for (const int hard : server.Rules.HardLevels)
            if (firstLevel <= hard && hard < level) return hard;
        return 0;
    }
};
} // namespace

void InventedTeams::Found(const StandInTeams& teams, std::int64_t firstStart) {
    const InventedWords& words = InventedWords::Now();
    for (const InventedWords::Team& name : words.Teams) {
        const auto& [type, minLevel, emblem, players] = Foundings[&name - words.Teams];
        SavedTeam& team =
            teams.Found({name.Name, name.Description, type, minLevel, emblem, InventedWords::Spoken});
        for (const int number : players) {
            const InventedPlayer& player = InventedPlayer::All()[static_cast<std::size_t>(number)];
            const auto place = static_cast<int>(team.Members.Count());
            const auto role = static_cast<Roles>(std::min(place + 1, static_cast<int>(Roles::PAWN)));
            team.Members[player.Uid] = {role, firstStart - Day,
                                        static_cast<int>(player.WinsPerDay * player.Luck(0) * 3)};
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
            if (IsInvented(line.SenderId)) line.Text = former.Translated(line.Text, words);
        return;
    }
}

void InventedTeams::CatchUp(StandInServer& server) {
    const std::int64_t now = StandInServer::Now();
    for (SavedTeam& team : StandInTeams(server).All()) {
        CatchUp(server, team, now);
        TeamChanges(server, team, now).Tidy();
    }
}

void InventedTeams::CatchUp(StandInServer& server, SavedTeam& team, std::int64_t now) {
    while (!team.Plans.empty()) {
        const auto next = std::ranges::min_element(team.Plans, {}, &PlannedDeed::Time);
        if (next->Time > now) return;
        if (const InventedPlayer* actor = InventedPlayer::Find(next->Actor))
            if (const std::int64_t ready =
                    next->Deed == What::Help ? actor->NextAwake(next->Time) : actor->NextAtPlay(next->Time);
                ready > next->Time) {
                next->Time = ready;
                continue;
            }
        const PlannedDeed plan = *next;
        team.Plans.erase(next);
        std::int64_t time = plan.Time;
        if (plan.Deed == What::Whim) time = std::max(time, now - LongestPast);
        if (plan.Deed == What::Wish) time = std::max(time, now - Day); // older requests would be over by now
        TeamChanges life(server, team, time);
        try {
            InventedTeams(life).Do(plan);
        } catch (const StandInRefusal&) {
            // A refused plan is dropped, such as help for a request that is over.
        }
    }
}

// --- What makes plans ---

void InventedTeams::OnComing(Uid uid) {
    if (IsInvented(uid) || _life.Team.Members.Count() < 2 || IsPlanned(What::Whim)) return;
    const std::int64_t lastWord = _life.Team.Chat.empty() ? 0 : _life.Team.Chat.back().Time;
    _life.Team.Plans.push_back({std::max(_life.Now - PastBeforeComing, lastWord), What::Whim});
    _life.Team.Plans.push_back({std::max(_life.Now - Day, lastWord), What::Wish});
    CatchUp(_life.Server, _life.Team, _life.Now - 1);
}

void InventedTeams::OnJoined(Uid uid) {
    if (!HasRealMember()) return;
    std::vector<std::string> others = Cast();
    std::erase(others, uid);
    if (IsInvented(uid)) {
        for (const auto& [member, saved] : _life.Team.Members)
            if (saved.Role == Roles::LEADER && Throw(4) > 0) Plan(What::Greet, 20, 2 * Minute, uid, member);
        if (!others.empty() && Throw(3) == 0) Plan(What::Greet, Minute, 5 * Minute, others[0], uid);
    } else {
        for (int i = 0; i < 2 && i < std::ssize(others); ++i)
            Plan(What::Greet, 5 + 30 * i, 30 + 2 * Minute * i, others[i], uid);
    }
    if (!IsPlanned(What::Whim)) Plan(What::Whim, Hour, 2 * Hour);
    if (!IsPlanned(What::Wish)) Plan(What::Wish, 50, 70);
    if (_life.Team.Members.Count() < CosySize && !IsPlanned(What::Come)) Plan(What::Come, 30, 4 * Minute);
}

void InventedTeams::OnTurnedAway(Uid uid) {
    if (IsInvented(uid)) _life.Team.TurnedAway[uid] = _life.Now;
}

void InventedTeams::OnApplied(Uid uid) {
    if (IsInvented(uid)) return; // real members answer an invented player's request to join
    for (const std::string& member : Cast())
        if (_life.Team.Members.Get(member).Rights().CanAnswerInvites())
            return Plan(What::Admit, 20, 2 * Minute, member, uid);
}

void InventedTeams::OnInvited(Uid guest, Uid member) {
    Plan(What::FollowInvitation, 20, 5 * Minute, guest, member);
}

void InventedTeams::OnSaid(Uid uid) {
    if (IsInvented(uid) || IsPlanned(What::Reply)) return;
    int chance = 80; // the chance of the next answer, in percent
    for (const std::string& member : Cast()) {
        const std::int64_t wait = InventedPlayer::Find(member)->NextAtPlay(_life.Now) - _life.Now;
        if (wait > 3 * Hour || Throw(100) >= chance) return;
        Plan(What::Reply, 15, 4 * Minute, member, uid);
        chance = 25;
    }
}

void InventedTeams::OnAsked(Uid uid, int requestId) {
    // Invented players wait for 15 minutes before they help each other, so that a real player can help first.
    int delay = IsInvented(uid) ? 15 * Minute : 20;
    for (const std::string& helper : Cast()) {
        if (helper == uid) continue;
        Plan(What::Help, delay, delay + 4 * Minute, helper, uid, requestId);
        delay += 90;
    }
}

void InventedTeams::OnHelped(Uid helper, Uid asker) {
    if (!IsInvented(helper) && IsInvented(asker)) Plan(What::Thank, 10, 3 * Minute, asker, helper);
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
    switch (plan.Deed) {
    case What::Whim:
        return FollowWhim();
    case What::Wish:
        return FollowWish();
    case What::Come:
        return ComeToTheDoor();
    case What::Greet:
        return Greet(plan.Actor, plan.About);
    case What::Reply:
        return Answer(plan.Actor, plan.About);
    case What::Cheer:
        if (IsLastWord(plan.About)) SayAnew(plan.Actor, Words().Cheers, NameOf(plan.About));
        return;
    case What::Thank:
        if (Throw(2) == 0) SayAnew(plan.Actor, Words().Thanks, NameOf(plan.About));
        if (const SavedMember helper = _life.Team.Members.Get(plan.About);
            helper.Role == Roles::PAWN && helper.Helped >= HelpsForPromotion && !IsPlanned(What::Promote))
            for (const std::string& member : Cast())
                if (_life.Team.Members.Get(member).Role == Roles::LEADER)
                    Plan(What::Promote, 0, 5 * Minute, member, plan.About);
        return;
    case What::Promote:
        if (_life.Team.Members.Get(plan.About).Role == Roles::PAWN)
            _life.SetRole(plan.Actor, plan.About, Roles::ELDER);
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
    Plan(What::Whim, 80 * Minute, 2 * Hour);
    if (!IsPlanned(What::Wish)) Plan(What::Wish, Minute, Hour);
    if (_life.Team.Members.Count() < CosySize && !IsPlanned(What::Come)) Plan(What::Come, Hour, 8 * Hour);
    const std::vector<std::string> cast = WhoPlaysNow();
    if (cast.empty()) return;
    const SavedMember member = _life.Team.Members.Get(cast[0]);
    if (Throw(WhimsUntilLeaving) == 0 && member.Role == Roles::PAWN &&
        _life.Now > member.Since + ShortestStay) {
        OnTurnedAway(cast[0]); // so that the player doesn't come back soon
        return _life.Leave(cast[0]);
    }
    if (cast.size() > 1 || IsQuiet()) Chat(cast[0], cast.back());
}

void InventedTeams::FollowWish() {
    if (!HasRealMember()) return;
    Plan(What::Wish, 80 * Minute, 2 * Hour);
    const std::vector<std::string> cast = WhoPlaysNow();
    if (cast.empty()) return;
    const std::vector<ItemCount>& wishes = _life.Server.Rules.Settings->COMMUNITY_REQUEST_ITEMS;
    // If none of the invented members at play has asked for help yet, one of them asks for lives.
    const bool hasAnyAsked = std::ranges::any_of(cast, [&](Uid uid) { return _life.Team.Requests.Has(uid); });
    const int luck = hasAnyAsked ? Throw(100) : 0;
    if (luck < 65) {
        _life.Ask(cast[0], wishes.at(0).ItemId);
    } else if (luck < 85) {
        _life.Ask(cast[0], wishes.back().ItemId);
    } else if (luck < 95 && _life.Team.Treats.empty()) {
        const auto offer = ReadJson<ServerOfferTeam>(OfferPlan::Of("to").record);
        const auto& [number, pack] = offer.Bank.At(Throw(offer.Bank.Count()));
        _life.Treat(cast[0], number, pack.TeamItemId.value());
    } else if (luck >= 95 && _life.Team.Gifts.Get("cafe").Empty()) {
        _life.GivePass(cast[0], "cafe");
    }
}

void InventedTeams::ComeToTheDoor() {
    SavedTeam& team = _life.Team;
    if (!HasRealMember() || team.Members.Count() >= CosySize) return;
    Plan(What::Come, 10 * Minute, 50 * Minute);
    if (team.Applicants.Count() >= 2) return;
    for (const InventedPlayer* player : InventedPlayer::Pick(InventedPlayer::All().size(), Throw(1000))) {
        if (_life.Teams.Of(player->Uid) || team.Applicants.Has(player->Uid) || !player->IsAtPlay(_life.Now) ||
            _life.Server.LevelOf(*player, _life.Now) < team.MinLevel ||
            _life.Now < team.TurnedAway.Get(player->Uid) + Offence)
            continue;
        return team.Type == Open ? _life.Enter(player->Uid) : _life.Apply(player->Uid);
    }
}

// --- What they say ---

void InventedTeams::Greet(Uid uid, Uid other) {
    const OrderedMap<std::string, SavedMember>& members = _life.Team.Members;
    if (!members.Has(other)) return;
    const bool isNew = members.Get(uid).Since > members.Get(other).Since;
    SayAnew(uid, isNew ? Sentences(Words().Arrivals) : Words().Greetings, NameOf(other),
            isNew || IsInvented(other) ? Chatting : Answering);
}

/// Answers a real player's line. If the line has the number of the player's present level, the answer is a
/// tip. If it has the number of the level before, the answer is a cheer.
void InventedTeams::Answer(Uid uid, Uid other) {
    if (!IsLastWord(other)) return;
    const std::vector<ServerChatMessage>& chat = _life.Team.Chat;
    const int level = _life.Teams.LevelOf(other);
    if (Names(chat.back().Text, level)) {
        std::vector<const char*> tips;
        for (std::size_t i = 0; i < std::size(OfTalk); ++i)
            if (OfTalk[i] == Tip) tips.push_back(Words().Talk[i]);
        return void(SayAnew(uid, tips, "", Answering));
    }
    if (Names(chat.back().Text, level - 1))
        return void(SayAnew(uid, Words().Cheers, NameOf(other), Answering));
    const auto isEarlier = [&](const ServerChatMessage& line) {
        return line.SenderId == other && line.Time > chat.back().Time - 8 * Hour;
    };
    const bool isFirst = std::ranges::count_if(chat, isEarlier) == 1;
    if (isFirst)
        SayAnew(uid, Words().Hellos, NameOf(other), Answering);
    else if (const std::string& said = chat.back().Text; !said.ends_with("?") && !said.ends_with("？"))
        SayAnew(uid, Words().Nods, "", Answering);
}

void InventedTeams::Chat(Uid uid, Uid listener) {
    const InventedPlayer& player = *InventedPlayer::Find(uid);
    const auto isOfToday = [&, morning = player.Morning(_life.Now)](const ServerChatMessage& line) {
        return line.Time >= morning && line.SenderId == uid;
    };
    if (std::ranges::any_of(_life.Team.Chat, isOfToday)) return;

    const Today today{_life.Server, player, _life.Now};
    // Each sentence with the occasion `Own` is written by one member only, until that member leaves the team.
    const auto claim = [&](const InventedPlayer& one, std::size_t sentence) {
        const double luck = one.Luck(~sentence);
        return std::tuple(luck > 0.3, _life.Team.Members.Get(one.Uid).Since, luck);
    };
    const auto isOwn = [&](std::size_t sentence) {
        const auto own = claim(player, sentence);
        return !std::get<0>(own) && std::ranges::none_of(_life.Team.Members, [&](const auto& member) {
            const InventedPlayer* other = InventedPlayer::Find(member.first);
            return other && claim(*other, sentence) < own;
        });
    };
    const auto talk = [&](bool ofNews, int level) {
        std::vector<const char*> fitting;
        for (std::size_t i = 0; i < std::size(OfTalk); ++i)
            if ((OfTalk[i] >= News) == ofNews && today.Has(OfTalk[i]) && (OfTalk[i] != Own || isOwn(i)))
                fitting.push_back(Words().Talk[i]);
        return SayAnew(uid, fitting, std::to_string(level));
    };
    if (!talk(true, today.HardLevelWon())) {
        // A player without news often writes nothing, so that the sentences don't run out.
        if (IsQuiet() || Throw(2) == 0) talk(false, today.level);
    } else if (Throw(3) > 0) {
        Plan(What::Cheer, 20, 5 * Minute, listener, uid);
    }
}

bool InventedTeams::SayAnew(Uid uid, Sentences choice, Uid filling, Reason reason) {
    if (IsLastWord(uid)) return false;
    // Sorts the sentences by the time of their last use in the chat; 0 stands for no use. What this player
    // has written counts as written now, so that the player doesn't repeat it.
    std::map<std::int64_t, std::vector<const char*>> byTime;
    for (const char* sentence : choice) {
        std::int64_t last = 0;
        for (const ServerChatMessage& line : _life.Team.Chat)
            if (InventedWords::FillingIn(line.Text, sentence))
                last = std::max(last, line.SenderId == uid ? _life.Now : line.Time);
        byTime[last].push_back(sentence);
    }
    if (byTime.empty()) return false;
    const auto& [last, sentences] = *byTime.begin();
    if (last > (reason == Answering ? _life.Now - UntilForgotten : 0)) return false;
    const char* sentence = sentences[static_cast<std::size_t>(Throw(static_cast<int>(sentences.size())))];
    _life.Say(uid, InventedWords::Say(sentence, filling));
    return true;
}

bool InventedTeams::IsLastWord(Uid uid) const {
    return !_life.Team.Chat.empty() && _life.Team.Chat.back().SenderId == uid;
}

bool InventedTeams::IsQuiet() const {
    return std::ranges::none_of(_life.Team.Chat, [this](const ServerChatMessage& line) {
        return line.Time > _life.Now - Day && IsInvented(line.SenderId);
    });
}

const InventedWords& InventedTeams::Words() const {
    return InventedWords::In(_life.Team.Lang);
}

std::string InventedTeams::NameOf(Uid uid) const {
    const Maybe<ServerUser> card = _life.Server.CardOf(uid);
    return card ? card->Info->FirstName.value_or("") : "";
}

// --- Random choices, which leave the game's random numbers alone ---

int InventedTeams::Throw(int sides) {
    const auto topic = static_cast<std::uint64_t>(_life.Team.Id) << 48 |
                       static_cast<std::uint64_t>(_life.Now) << 12 |
                       static_cast<std::uint64_t>(++_life.Throws);
    return static_cast<int>(InventedPlayer::All()[0].Luck(topic) * sides);
}

std::vector<std::string> InventedTeams::Cast() {
    std::vector<std::pair<std::int64_t, std::string>> cast;
    for (const auto& [uid, member] : _life.Team.Members)
        if (const InventedPlayer* invented = InventedPlayer::Find(uid))
            cast.emplace(cast.begin() + Throw(static_cast<int>(cast.size()) + 1),
                         invented->NextAtPlay(_life.Now), uid);
    std::ranges::stable_sort(cast, {}, &std::pair<std::int64_t, std::string>::first);
    std::vector<std::string> uids;
    for (auto& [next, uid] : cast) uids.push_back(std::move(uid));
    return uids;
}

std::vector<std::string> InventedTeams::WhoPlaysNow() {
    std::vector<std::string> uids;
    for (const auto& [uid, member] : _life.Team.Members)
        if (const InventedPlayer* invented = InventedPlayer::Find(uid);
            invented && invented->IsAtPlay(_life.Now))
            uids.insert(uids.begin() + Throw(static_cast<int>(uids.size()) + 1), uid);
    return uids;
}

bool InventedTeams::HasRealMember() const {
    return std::ranges::any_of(_life.Team.Members,
                               [](const auto& member) { return !IsInvented(member.first); });
}
