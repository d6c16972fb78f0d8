#include "standin/events/TeamEvents.h"

#include "foundation/Format.h"
#include "net/operations/EventOperations.h"
#include "net/operations/ItemOperations.h"
#include "profile/UserData.h"
#include "standin/UnconfirmedGifts.h"
#include "standin/events/EventCalendar.h"
#include "standin/events/Prizes.h"
#include "standin/events/TeamPoints.h"
#include "standin/teams/StandInTeams.h"

// TeamPoints keeps the players' points. This file tells the devices of them, and gives the prizes.

namespace {
constexpr const char *Chest = "chest", *Battle = "battle";

using enum PrizeItem;
const std::vector<int> Thresholds{30, 90, 180};
const std::vector<std::vector<ItemCount>> InChests{
    {50 * Coins, 1 * LineBomb},
    {100 * Coins, 1 * Tnt, 1 * Lives15Minutes},
    {250 * Coins, 1 * LightBall, 1 * Spoon, 1 * Knife, 1 * Lives1Hour}};
const std::vector<ItemCount> ForMembers{150 * Coins, 100 * Coins, 50 * Coins};
const std::vector<ItemCount> ForTeams{500 * Coins, 300 * Coins, 200 * Coins, 100 * Coins, 50 * Coins};

/// A player's part in one run of a team event, with one team.
struct Part {
    ServerScheduleItem Run;
    int TeamId = 0, Score = 0, TeamScoreOnJoin = 0;
    bool IsEnded = false; ///< the run is over, and the player was given its prizes

    RECORD(Part);
};
RECORD_FIELDS(Part, KEY("run", Run), KEY("team", TeamId), KEY("score", Score), KEY("join", TeamScoreOnJoin),
              KEY("ended", IsEnded));

struct SavedParts {
    static constexpr const char* Key = "team_events";
    OrderedMap<std::string, Part> Joined; ///< the run that the player has joined last, by type of event
    /// The player's parts in earlier runs of an event, or with earlier teams. `ChoosePart` can go back to one
    /// of them.
    std::vector<Part> Earlier;
    std::vector<std::string> Given; ///< ids of the chests and prizes that the player has got
    /// What `Sight::Gist` returned when the player was last told of an event, by type of event.
    OrderedMap<std::string, std::string> Told;
    RECORD(SavedParts);
};
RECORD_FIELDS(SavedParts, KEY("joined", Joined), KEY("earlier", Earlier).OmitDefault(), KEY("given", Given),
              KEY("told", Told));

SavedParts& PartsOf(StandInAccount& account) {
    return account.Saved.Get<SavedParts>();
}

/// Puts the player's part in the latest run into `Joined`, if possible the part with the present team. If the
/// clock was set back, removes parts in runs that haven't begun, and reopens a run that isn't over.
void ChoosePart(StandInCall& call, const std::string& type, const SavedTeam* team) {
    SavedParts& parts = PartsOf(call.Account);
    Part* last = parts.Joined.Find(type);
    if (!last) return;

    const auto isOfFuture = [&](const Part& part) { return part.Run.TimeStart > call.Now; };
    const auto rank = [&](const Part& part) {
        return std::tuple(!isOfFuture(part), part.Run.TimeStart, team && part.TeamId == team->Id);
    };
    for (Part& earlier : parts.Earlier)
        if (earlier.Run.Type == type && rank(earlier) > rank(*last)) std::swap(earlier, *last);
    if (call.Now < last->Run.TimeEnd) last->IsEnded = false;
    if (isOfFuture(*last)) parts.Joined.Remove(type);
    std::erase_if(parts.Earlier, isOfFuture);
}

/// Reads the player's points for the team from the uploaded saved game.
void LearnPoints(StandInCall& call) {
    const StandInAccount& account = call.Account;
    OrderedMap<std::string, Part>& joined = PartsOf(call.Account).Joined;
    const auto learn = [&](const ServerCommunityEventData& event,
                           const OrderedMap<std::string, int>& scores) {
        Part* part = joined.Find(event.Type);
        if (part && event.EventId == part->Run.Id && account.Profile->Community->Id == part->TeamId)
            part->Score = std::max(part->Score, scores.Get(account.Uid));
    };
    if (account.Profile && account.Profile->Community && account.Global && account.Global->Community &&
        account.Global->Community->Events) {
        const ServerCommunityEvents& events = *account.Global->Community->Events;
        if (const auto& chest = events.TeamChestData) learn(*chest, chest->UsersScore);
        if (const auto& battle = events.TeamBattleData) learn(*battle, battle->CurrentCommunityUsersScore);
    }
    for (const auto& [type, part] : joined) {
        const bool mayMatter = !part.IsEnded || call.Now < part.Run.TimeEnd + CalendarRow::Week;
        if (mayMatter)
            TeamPoints(call.Server, part.Run, call.Now).Learn(part.TeamId, account.Uid, part.Score);
    }
}

/// The id of a chest or prize. The id is the same for every team, so that a player gets each chest and prize
/// of a run only once.
std::string DropId(const std::string& action, const ServerScheduleItem& run) {
    return Format("{}:{}", action, run.Id);
}

std::string ChestAction(int number) {
    return Format("chest_{}", number);
}

/// A run of a team event, as one player sees it now.
struct Sight {
    StandInCall& call;
    const ServerScheduleItem run;
    const SavedTeam* team; ///< null if the player has no team
    /// The player's part in this run with the present team. May be null.
    const Part* const part = OwnPart();
    const TeamPoints points{call.Server, run, call.Now};
    const TeamResult own = team ? points.Of(*team) : TeamResult();

    /// Chooses the run that the player sees. Usually that is the run that is on now, but the player's last
    /// one comes first while it has prizes left for them.
    static std::optional<Sight> Of(StandInCall& call, const std::string& type) {
        const SavedTeam* team = StandInTeams(call.Server).Of(call.Account.Uid);
        ChoosePart(call, type, team);
        LearnPoints(call);
        const auto running = EventCalendar::Running(type, call.Now);
        if (const Part* last = PartsOf(call.Account).Joined.Find(type); last && !last->IsEnded) {
            const Sight ofLast{call, last->Run, team};
            if (!running || !ofLast.DuePrizes().empty()) return ofLast;
        }
        return running ? std::optional(Sight{call, *running, team}) : std::nullopt;
    }

    const Part* OwnPart() const {
        const Part* last = PartsOf(call.Account).Joined.Find(run.Type);
        const bool isHere = last && !last->IsEnded && last->Run.Id == run.Id && team &&
                            last->TeamId == team->Id && team->Members.Get(Uid()).Since < run.TimeEnd;
        return isHere ? last : nullptr;
    }

    const std::string& Uid() const { return call.Account.Uid; }
    bool HasGiven(const std::string& action) const {
        return std::ranges::count(PartsOf(call.Account).Given, DropId(action, run));
    }
    int ChestScore() const { return std::min(own.Total(), Thresholds.back()); }
    int OwnPlace() const {
        const std::vector<std::string> ranking = own.Ranking();
        return 1 + static_cast<int>(std::ranges::find(ranking, Uid()) - ranking.begin());
    }

    /// The members' points and prizes that devices show. A device ranks only present members, so the prizes
    /// of members who have left are taken out.
    struct Standings {
        OrderedMap<std::string, int> Scores;
        std::vector<ItemCount> Prizes = ForMembers;
    };
    Standings Shown() const {
        Standings shown;
        std::size_t place = 0;
        for (const std::string& uid : own.Ranking()) {
            if (team->Members.Has(uid))
                shown.Scores[uid] = own.Points.Get(uid), ++place;
            else if (place < shown.Prizes.size())
                shown.Prizes.erase(shown.Prizes.begin() + place);
        }
        return shown;
    }
    std::string PlaceShown() const {
        const auto scores = Shown().Scores;
        return std::to_string(
            1 + (std::ranges::find(scores, Uid(), &decltype(scores)::Entry::first) - scores.begin()));
    }

    /// The teams that compete in the battle. The player's own team is added last, because devices rank the
    /// last one first among teams with the same score.
    ServerCommunityEventTeamBattleRoom Room() const {
        constexpr std::size_t Rivals = 7;
        ServerCommunityEventTeamBattleRoom room{.TeamPlaceReward = ForTeams};
        const auto add = [&](const TeamResult& one) {
            room.CommunitiesScore[one.Team.Id] = one.Total();
            room.Communities[one.Team.Id] = one.Team;
        };
        for (const TeamResult& other : points.OfAll())
            if (other.Team.Id != team->Id && room.Communities.Count() < Rivals) add(other);
        add(own);
        return room;
    }
    int TeamPlace() const {
        const auto scores = Room().CommunitiesScore;
        return 1 + std::ranges::count_if(
                       scores, [&](const auto& other) { return other.second > scores.Get(team->Id); });
    }

    /// The prize that the player can still take. The action "battle_team" asks for the prize for the team's
    /// place, any other action for the player's own place in the team.
    std::optional<ItemCount> PrizeOf(const std::string& action) const {
        const bool isOfTeam = action == "battle_team";
        const std::vector<ItemCount>& prizes = isOfTeam ? ForTeams : ForMembers;
        const int place = isOfTeam ? TeamPlace() : OwnPlace();
        const bool isDue = place <= std::ssize(prizes) && !HasGiven(action);
        return isDue ? std::optional(prizes[place - 1]) : std::nullopt;
    }
    bool IsChestDue(int number) const {
        const int need = Thresholds[number - 1];
        return ChestScore() >= need && part->TeamScoreOnJoin < need && !HasGiven(ChestAction(number));
    }
    ServerDrop DropOf(const std::string& action, std::vector<ItemCount> items) const {
        return {.Action = action, .Items = std::move(items), .Id = DropId(action, run)};
    }
    /// All that the player can still take: chests and, after the run's end, prizes.
    std::vector<ServerDrop> DuePrizes() const {
        std::vector<ServerDrop> due;
        if (!part || part->Score < 1) return due;
        for (const std::string action : {"battle_team", "battle_place", "chest_place"})
            if (call.Now >= run.TimeEnd && action.starts_with(run.Type))
                if (const auto prize = PrizeOf(action)) due.push_back(DropOf(action, {*prize}));
        for (int number = 1; run.Type == Chest && number <= std::ssize(InChests); ++number)
            if (IsChestDue(number)) due.push_back(DropOf(ChestAction(number), InChests[number - 1]));
        return due;
    }

    ServerSocketChannel BattleChannel() const { return call.Account.Channel(Battle, Format(":{}", run.Id)); }

    /// A text that changes whenever the player has to be told something new about the event.
    std::string Gist() const {
        if (!part) return std::to_string(run.Id);
        std::string gist = Format("{} {}", run.Id, own.Total());
        for (const ItemCount& prize : Shown().Prizes) gist += Format(" {}", prize.Count);
        if (run.Type == Battle)
            for (const auto& [id, score] : Room().CommunitiesScore) gist += Format(" {}", score);
        return gist;
    }

    void Tell(ServerCommunity& record) const {
        const ServerCommunityEventData head{.EventId = run.Id,
                                            .Type = run.Type,
                                            .StartTime = run.TimeStart,
                                            .EndTime = run.TimeEnd,
                                            .NeedLevel = run.LevelNeed};
        ServerCommunityEvents& events = record.Events.Make();
        if (run.Type == Chest) events.TeamChestData = ChestRecord({head});
        if (run.Type == Battle) events.TeamBattleData = BattleRecord({head});
        PartsOf(call.Account).Told[run.Type] = Gist();
    }

    ServerCommunityEventTeamChestData ChestRecord(ServerCommunityEventTeamChestData chest) const {
        if (!part) return chest;
        chest.ChestsValues = Thresholds;
        chest.ChestsRewards = InChests;
        const Standings shown = Shown();
        chest.PositionRewards = shown.Prizes;
        chest.UsersScore = shown.Scores;
        chest.GroupScore = ChestScore();
        chest.GroupScoreOnJoin = part->TeamScoreOnJoin;
        OrderedMap<int, bool>& reached = chest.ChestsInfo[Uid()];
        for (int number = 1; number <= std::ssize(Thresholds); ++number) {
            // The player may have got this chest with another team.
            const bool isGiven = HasGiven(ChestAction(number));
            if (isGiven || chest.GroupScore >= Thresholds[number - 1]) reached[number] = !isGiven;
        }
        if (HasGiven("chest_place")) chest.PlaceRewardInfo[PlaceShown()] = true;
        return chest;
    }

    ServerCommunityEventTeamBattleData BattleRecord(ServerCommunityEventTeamBattleData battle) const {
        if (!part) return battle;
        const Standings shown = Shown();
        battle.PositionRewards = shown.Prizes;
        battle.CurrentCommunityUsersScore = shown.Scores;
        battle.CurrentCommunityScore = own.Total();
        battle.SocketChannel = BattleChannel();
        battle.Room = Room();
        if (HasGiven("battle_team")) battle.CommunityRewardTake[Uid()] = true;
        if (HasGiven("battle_place")) battle.PositionRewardTake[Uid()] = true;
        return battle;
    }
};

// --- Telling ---

/// Adds the team events to the answer, and with them the player's membership.
void TellAll(StandInCall& call, BaseApiResponse& answer) {
    ServerCommunity record;
    TeamEvents::Tell(call, record);
    if (!record.Events) return;
    answer.GetGlobal().Community.Make().Events = record.Events;
    answer.GetUser().Community = StandInTeams(call.Server).MembershipOf(call.Account);
}

void PushNews(StandInCall call, const std::string& type) {
    const std::optional<Sight> sight = Sight::Of(call, type);
    const std::string told = PartsOf(call.Account).Told.Get(type);
    if (!sight || told == sight->Gist()) return;
    BaseApiResponse news;
    // Until the player knows that they take part in this run, a push also has their membership and the
    // timetable.
    const bool isKnownToTakePart = told.starts_with(Format("{} ", sight->run.Id));
    if (isKnownToTakePart) {
        sight->Tell(news.GetGlobal().Community.Make());
    } else {
        TellAll(call, news);
        // The timetable tells the device from which level on the event is open.
        EventCalendar::Tell(call.Account, call.Now, news.GetGlobal());
    }
    const bool isOfRoom = type == Battle && isKnownToTakePart;
    call.Server.Push((isOfRoom ? sight->BattleChannel() : call.Account.Channel()).Name, news);
}

// --- What the player does ---

void Start(StandInCall& call, const CommunityEventStartOperation::Request& request,
           CommunityEventStartOperation::Response& answer) {
    const SavedTeam& team = StandInTeams(call.Server).RequireOf(call.Account.Uid);
    const std::optional<Sight> sight =
        request.Type == Chest || request.Type == Battle ? Sight::Of(call, request.Type) : std::nullopt;
    if (!sight || call.Now >= sight->run.TimeEnd) throw EventCalendar::Over(request.Type, call.Now);
    if (!sight->part) {
        SavedParts& parts = PartsOf(call.Account);
        if (const Part* last = parts.Joined.Find(request.Type)) parts.Earlier.push_back(*last);
        parts.Joined[request.Type] = {
            .Run = sight->run, .TeamId = team.Id, .TeamScoreOnJoin = sight->ChestScore()};
    }
    TellAll(call, answer);
}

void Reward(StandInCall& call, const EventRewardOperation::Request& request,
            EventRewardOperation::Response& answer) {
    const std::optional<Sight> sight = Sight::Of(call, request.Type);
    if (!sight || !sight->part || sight->part->Score < 1) throw StandInRefusal("You have not taken part");
    if (call.Now < sight->run.TimeEnd) throw StandInRefusal("This event is not over");

    const bool ofTeam = request.Type == Battle && request.Team.value_or(false);
    const std::string action = request.Type + (ofTeam ? "_team" : "_place");
    if (const std::optional<ItemCount> prize = sight->PrizeOf(action))
        answer.Server[call.Account.Uid].Drop.emplace_back(sight->DropOf(action, {*prize})).IsHidden = true;

    ServerCommunity& record = answer.GetGlobal().Community.Make();
    sight->Tell(record);
    if (auto& chest = record.Events->TeamChestData) chest->PlaceRewardInfo[sight->PlaceShown()] = true;
    if (auto& battle = record.Events->TeamBattleData)
        (ofTeam ? battle->CommunityRewardTake : battle->PositionRewardTake)[call.Account.Uid] = true;
}

/// Gives the player the chests and prizes that they can still take in this team event. If the event's run is
/// over, the player's part in it ends.
void Settle(StandInCall& call, const std::string& type) {
    SavedParts& parts = PartsOf(call.Account);
    if (const std::optional<Sight> sight = Sight::Of(call, type))
        for (const ServerDrop& prize : sight->DuePrizes()) {
            parts.Given.push_back(prize.Id);
            call.Account.Saved.Get<SavedDebts>().Add(prize);
        }
    if (Part* last = parts.Joined.Find(type)) last->IsEnded = call.Now >= last->Run.TimeEnd;
}

/// Notes the chests and prizes that the device has taken, so that they aren't given again.
void HearPrizes(StandInCall& call, const Json& record, BaseApiResponse&) {
    const Json& request = record["req"];
    const std::string action = request["action"].Text();
    SavedParts& parts = PartsOf(call.Account);

    // Gives the prizes that the device didn't take before it ended the event.
    if (action == LocalEventEndOperation::Kind.Action) Settle(call, request["type"].Text());
    if (const Part* part = parts.Joined.Find(Chest);
        part && action == LocalEventTeamChestThresholdRewardOperation::Kind.Action) {
        parts.Given.push_back(DropId(ChestAction(static_cast<int>(request["i"].Integer())), part->Run));
        call.Account.Saved.Get<SavedMembership>().Record.EventLockChest =
            Format("{}:{}", part->Run.Id, part->TeamId);
    }
    const std::string prize = request["drop"]["action"].Text();
    if (action == AddServerDropOperation::Kind.Action &&
        (prize.starts_with(Chest) || prize.starts_with(Battle)))
        parts.Given.push_back(request["drop"]["id"].Text());
}

const bool KNOWN[] = {
    EventCalendar::Know(
        {{.Type = Chest, .FromLevel = 20, .Begins = 12 * CalendarRow::Hour, .Lasts = 3 * CalendarRow::Day},
         {.Type = Battle,
          .FromLevel = 26,
          .Begins = 3 * CalendarRow::Day + 15 * CalendarRow::Hour,
          .Lasts = 3 * CalendarRow::Day}},
        [](EventCalendar::Runs runs, ServerGlobalData& global) { global.Schedule = std::move(runs); }),
    StandInServer::OnInfo([](StandInCall& call, BaseApiResponse& answer) {
        if (!StandInTeams(call.Server).Of(call.Account.Uid)) TellAll(call, answer);
    }),
    StandInServer::EverySecond([](StandInServer& server) {
        for (StandInAccount& account : server.Accounts.All)
            for (const char* type : {Chest, Battle}) PushNews({server, account, StandInServer::Now()}, type);
    }),
    StandInServer::Answer<CommunityEventStartOperation>(Start),
    StandInServer::Answer<EventRewardOperation>(Reward),
    StandInServer::OnJournal(HearPrizes),
    StandInServer::OnProfile(LearnPoints),
};
} // namespace

void TeamEvents::Tell(StandInCall& call, ServerCommunity& record) {
    ServerUserCommunity& membership = call.Account.Saved.Get<SavedMembership>().Record;
    for (const auto& [type, joinedId] :
         {std::pair{Chest, &membership.EventChestId}, {Battle, &membership.EventTeamBattleId}}) {
        const std::optional<Sight> sight = Sight::Of(call, type);
        *joinedId = sight && sight->part ? sight->run.Id : 0;
        if (sight) sight->Tell(record);
    }
}

void TeamEvents::PrepareLeaving(StandInServer& server, const SavedTeam& team, const std::string& uid) {
    const std::int64_t now = StandInServer::Now();
    TeamPoints::KeepOf(uid, team, server, now);
    StandInAccount* account = server.Accounts.Find(uid);
    if (!account) return;
    StandInCall call{server, *account, now};
    for (const char* type : {Chest, Battle}) Settle(call, type);
}
