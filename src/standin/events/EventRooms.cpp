#include "standin/events/EventRooms.h"

#include "foundation/Format.h"
#include "net/operations/ItemOperations.h"
#include "net/records/BaseApiResponse.h"
#include "profile/UserData.h"
#include "standin/InventedPlayers.h"
#include "standin/StandInServer.h"
#include "standin/UnconfirmedGifts.h"
#include "standin/events/EventCalendar.h"
#include "standin/events/Rival.h"
#include "standin/teams/SavedTeams.h"
#include "standin/teams/StandInTeams.h"

namespace {
struct Room {
    int Id = 0, RunId = 0;
    std::int64_t Start = 0, End = 0;
    int Stage = 1; ///< the room's stage; after a win, `GoToNextStage` changes it
    int Score = 0;
    std::int64_t LastScored = 0;
    bool IsLeft = false;
    std::vector<ItemCount> StartReward; ///< the start reward, until the journal shows that the device has it
    std::vector<ItemCount> Prize;
    int PushedScores = 0; ///< the sum of the rivals' points when they were last pushed
    std::int64_t RunStart = 0;
    /// The latest time for which the player was told the rivals' points. If the clock is set back, the points
    /// stay as they were at that time.
    std::int64_t ToldUntil = 0;
    std::vector<std::string> Rivals; ///< uids of the rivals; empty in a room that a former version has saved

    RECORD(Room);
};
RECORD_FIELDS(Room, KEY("id", Id), KEY("run", RunId), KEY("start", Start), KEY("end", End),
              KEY("stage", Stage), KEY("score", Score), KEY("last", LastScored), KEY("left", IsLeft),
              KEY("gift", StartReward), KEY("prize", Prize), KEY("pushed", PushedScores),
              KEY("run_start", RunStart), KEY("told", ToldUntil), KEY("rivals", Rivals));

struct SavedRooms {
    static constexpr const char* Key = "rooms";
    OrderedMap<std::string, Room> Last; ///< the player's last room, by type of event
    int Count = 0;

    RECORD(SavedRooms);
};
RECORD_FIELDS(SavedRooms, KEY("last", Last), KEY("count", Count));

OrderedMap<std::string, RoomKind>& Kinds() {
    static OrderedMap<std::string, RoomKind> kinds;
    return kinds;
}

const RoomKind& RequireKind(const std::string& type) {
    if (const RoomKind* kind = Kinds().Find(type)) return *kind;
    throw StandInRefusal("No such event");
}

std::string StartAction(const std::string& type) {
    return type + "_start";
}

std::string PrizeAction(const std::string& type) {
    return type + "_prize";
}

/// A reward from a room. Its id contains the time at which the room began, so the device credits the reward
/// once for each room.
ServerDrop DropOf(const Room& room, const std::string& action, std::vector<ItemCount> items) {
    return {.Action = action, .Items = std::move(items), .Id = Format("{}:{}", action, room.Start)};
}

/// Adds a reward to the answer. The items don't fly to the HUD at once, because a window shows them first.
void Give(const StandInAccount& account, ServerDrop drop, BaseApiResponse& answer) {
    if (drop.Items.empty()) return;
    drop.IsHidden = true;
    answer.Server[account.Uid].Drop.push_back(std::move(drop));
}

/// A player's room, as it is at the time `now`.
struct Seat {
    StandInServer& server;
    StandInAccount& account;
    const RoomKind& kind;
    Room& room;
    const std::int64_t now;

    Rival Follow(const InventedPlayer& player) const {
        const std::int64_t until = std::clamp(std::max(now, room.ToldUntil), room.Start, room.End);
        return Rival::At(until, player, server, kind, {room.RunStart, room.Start});
    }

    std::vector<Rival> Rivals() const {
        std::vector<Rival> rivals;
        for (const std::string& uid : room.Rivals)
            if (const InventedPlayer* player = InventedPlayer::Find(uid)) rivals.push_back(Follow(*player));
        if (!rivals.empty()) return rivals;
        for (const InventedPlayer* player : InventedPlayer::Pick(kind.Players - 1, room.RunId + room.Id))
            rivals.push_back(Follow(*player));
        return rivals;
    }

    ServerSocketChannel Channel() const { return account.Channel(kind.Type, Format(":{}", room.Id)); }

    /// Writes the rivals' points into the event's record, without the player's own points.
    ServerEventData& TellScores(ServerGlobalData& global) const {
        ServerEventData& record = kind.RecordIn(global, kind);
        record.Id = room.Id;
        if (kind.HasStages()) static_cast<ServerRaceEventData&>(record).Rewards = Rewards();
        room.ToldUntil = std::max(room.ToldUntil, now);
        EventRoomData& scores = record.Room.Make();
        scores.LastActive[account.Uid] = room.LastScored;
        for (const Rival& rival : Rivals()) {
            scores.UsersScores[rival.Uid] = rival.Score;
            scores.LastActive[rival.Uid] = rival.LastScored;
        }
        return record;
    }

    void TellAll(ServerGlobalData& global) const {
        ServerEventData& record = TellScores(global);
        record.Channel = Channel();
        record.Room->ScheduleId = room.RunId;
        record.Room->TimeStart = room.Start;
        record.Room->TimeEnd = room.End;
        record.Room->UsersScores[account.Uid] = room.Score;
        for (const auto& [uid, score] : record.Room->UsersScores) AddCard(uid, record.Users.Make());
    }

    void AddCard(const std::string& uid, ServerUserRatingData& users) const {
        // The player's own record is sent without the team.
        static_cast<ServerUser&>(users.Data[uid]) =
            uid == account.Uid ? *server.CardOf(uid) : StandInTeams(server).CardOf(uid, &users.Communities);
    }

    void PushNews() const {
        int sum = 0;
        for (const Rival& rival : Rivals()) sum += rival.Score;
        if (std::exchange(room.PushedScores, sum) == sum) return;
        BaseApiResponse news;
        TellScores(news.GetGlobal());
        server.Push(Channel().Name, news);
    }

    /// Reads the player's progress from the event's record in an uploaded saved game.
    void Learn(ServerGlobalData device) const {
        const ServerEventData& record = kind.RecordIn(device, kind);
        if (record.Id != room.Id || !record.Room) return;
        const int score = record.Room->UsersScores.Get(account.Uid);
        if (score > room.Score) {
            room.Score = score;
            // The device's clock may be ahead.
            room.LastScored = std::min(now, record.Room->LastActive.Get(account.Uid, now));
        }
        const auto* race = kind.HasStages() ? static_cast<const ServerMidnightRaceData*>(&record) : nullptr;
        if (race && race->CooldownEndTime > 0) Leave();
    }

    void Leave() const {
        room.IsLeft = true;
        if (room.Prize.empty()) EventCalendar::LetGo(account, kind.Type);
    }

    int Place() const {
        const auto isAhead = [&](const Rival& rival) {
            return rival.Score != room.Score ? rival.Score > room.Score : rival.LastScored < room.LastScored;
        };
        return 1 + static_cast<int>(std::ranges::count_if(Rivals(), isAhead));
    }

    RewardsByPlace Rewards() const {
        if (!kind.HasStages()) return kind.Rewards();
        RewardsByPlace ofStage;
        ofStage[1] = kind.Rewards().Get(room.Stage);
        return ofStage;
    }

    std::vector<ItemCount> Prize() const {
        if (room.Score < kind.Finish) return {};
        return Rewards().Get(Place());
    }

    /// Goes on to the next stage; after the last stage, to the first.
    void GoToNextStage() const { room.Stage = kind.Rewards().Has(room.Stage + 1) ? room.Stage + 1 : 1; }

    /// Ends the room, and so decides which prize the player gets. Does nothing if the player has left the
    /// room already.
    void End(StandInCall& call, BaseApiResponse& answer) const {
        if (room.IsLeft) return;
        room.Prize = Prize();
        if (kind.HasStages() && !room.Prize.empty()) GoToNextStage();
        if (kind.OnResult) kind.OnResult(call, room.Score, Place(), answer);
        Leave();
    }

    /// The prize that the player has won in this room and may still have to fetch. It has no items if there
    /// is none.
    ServerDrop Owed() const {
        const bool isDecided = kind.Finish > 0 || now >= room.End;
        std::vector<ItemCount> prize;
        if (!room.IsLeft && isDecided) prize = Prize();
        if (room.IsLeft && EventCalendar::IsKeptListed(account, kind.Type)) prize = room.Prize;
        return DropOf(room, PrizeAction(kind.Type), std::move(prize));
    }
    /// Gives the player the prize that `Owed` returns. Called when the device won't ask for it any more, such
    /// as when another room replaces this one.
    void PayOwed() const {
        if (ServerDrop owed = Owed(); !owed.Items.empty())
            account.Saved.Get<SavedDebts>().Add(std::move(owed));
        EventCalendar::LetGo(account, kind.Type);
    }
};

/// Calls `action` for each room that the player hasn't left.
void ForEachSeat(StandInServer& server, StandInAccount& account,
                 const std::function<void(const Seat&)>& action) {
    for (auto& [type, room] : account.Saved.Get<SavedRooms>().Last)
        if (const RoomKind* kind = Kinds().Find(type); kind && !room.IsLeft)
            action({server, account, *kind, room, StandInServer::Now()});
}

/// Reads the player's points from the uploaded saved game, because the journal lacks them.
void LearnFromProfile(StandInCall& call) {
    if (!call.Account.Global) return;
    ForEachSeat(call.Server, call.Account, [&](const Seat& seat) { seat.Learn(*call.Account.Global); });
}

/// Closes rooms that the player joined while the clock was ahead, unless the room's run is on now.
void CloseRoomsOfTheFuture(StandInCall& call, BaseApiResponse& answer) {
    for (auto& [type, room] : call.Account.Saved.Get<SavedRooms>().Last) {
        const RoomKind* kind = Kinds().Find(type);
        if (!kind || !call.IsOfTheFuture(room.Start)) continue;
        if (const auto run = EventCalendar::Running(type, call.Now); run && run->Id == room.RunId) continue;
        // Pays the player's prize as if the room had ended.
        Seat{call.Server, call.Account, *kind, room, std::max(call.Now, room.End)}.PayOwed();
        room.IsLeft = true;
        kind->RecordIn(answer.GetGlobal(), *kind).Id = -1;
    }
}

/// Pays prizes for which the device won't ask any more, because its saved game doesn't know the room.
void PayForLostRooms(StandInCall& call) {
    if (!call.Account.Global) return;
    for (auto& [type, room] : call.Account.Saved.Get<SavedRooms>().Last) {
        const RoomKind* kind = Kinds().Find(type);
        if (!kind || !room.IsLeft) continue;
        ServerGlobalData device = *call.Account.Global;
        if (kind->RecordIn(device, *kind).Id != room.Id)
            Seat{call.Server, call.Account, *kind, room, call.Now}.PayOwed();
    }
}

/// Draws the player's rivals among the invented players whose level is high enough for the event. Members of
/// the player's own team are only taken if there are too few others.
std::vector<std::string> DrawRivals(StandInCall& call, const RoomKind& kind, const ServerScheduleItem& run,
                                    int seed) {
    const int fromLevel = kind.IsAfterLastLevel ? call.Server.Rules.LastLevel + 1 : run.LevelNeed.value_or(1);
    std::vector<std::string> strangers, mates;
    const SavedTeam* team = StandInTeams(call.Server).Of(call.Account.Uid);
    for (const InventedPlayer* player : InventedPlayer::Pick(InventedPlayer::All().size(), seed))
        if (call.Server.LevelOf(*player) >= fromLevel)
            (team && team->Members.Has(player->Uid) ? mates : strangers).push_back(player->Uid);
    strangers.insert(strangers.end(), mates.begin(), mates.end());
    strangers.resize(std::min<std::size_t>(strangers.size(), kind.Players - 1));
    return strangers;
}

void HearArrival(StandInCall& call, const Json& record, BaseApiResponse&) {
    const Json& request = record["req"];
    if (request["action"].Text() != AddServerDropOperation::Kind.Action) return;
    const std::string arrived = request["drop"]["id"].Text();
    for (auto& [type, room] : call.Account.Saved.Get<SavedRooms>().Last) {
        if (arrived == DropOf(room, StartAction(type), {}).Id) room.StartReward.clear();
        // `room.Prize` isn't cleared, because another device may still ask for the prize.
        if (arrived == DropOf(room, PrizeAction(type), {}).Id) EventCalendar::LetGo(call.Account, type);
    }
}

const bool KNOWN[] = {
    StandInServer::OnJournal(HearArrival),
    StandInServer::OnProfile(LearnFromProfile),
    StandInServer::OnInfo([](StandInCall& call, BaseApiResponse& answer) {
        CloseRoomsOfTheFuture(call, answer);
        PayForLostRooms(call);
        ForEachSeat(call.Server, call.Account, [&](const Seat& seat) {
            // A device that may still lack the start reward isn't told of its room, so that it joins again
            // and gets the reward. After the room's end it can't join, but there may be a prize to fetch.
            if (seat.room.StartReward.empty() || seat.now >= seat.room.End) seat.TellAll(answer.GetGlobal());
        });
    }),
    StandInServer::EverySecond([](StandInServer& server) {
        for (StandInAccount& account : server.Accounts.All) ForEachSeat(server, account, &Seat::PushNews);
    }),
};
} // namespace

bool EventRooms::Know(RoomKind kind) {
    Kinds()[kind.Type] = kind;
    return true;
}

void EventRooms::Join(StandInCall& call, const std::string& type, int runId, BaseApiResponse& answer) {
    const RoomKind& kind = RequireKind(type);
    const ServerScheduleItem run = EventCalendar::Require(type, runId, call.Now);
    SavedRooms& saved = call.Account.Saved.Get<SavedRooms>();
    Room& room = saved.Last[type];
    // The server perhaps hasn't heard that the player has lost a level, and guesses it from the time: after a
    // loss, a player has to pause for `RestAfterLoss` seconds before joining again.
    const bool hasLost = kind.HasStages() && call.Now >= room.Start + kind.RestAfterLoss;
    const Seat seat{call.Server, call.Account, kind, room, call.Now};
    if (room.RunId != runId || room.IsLeft || hasLost) {
        if (room.Id > 0) {
            seat.PayOwed();
            seat.End(call, answer);
        }
        room = {.Id = ++saved.Count,
                .RunId = runId,
                .Start = call.Now,
                .End = run.TimeEnd,
                .Stage = room.RunId == runId ? room.Stage : 1,
                .LastScored = call.Now,
                .RunStart = run.TimeStart,
                .Rivals = DrawRivals(call, kind, run, runId + saved.Count)};
        if (run.StartReward) room.StartReward = {*run.StartReward};
    }
    Give(call.Account, DropOf(room, StartAction(type), room.StartReward), answer);
    EventCalendar::KeepListed(call.Account, run);
    seat.TellAll(answer.GetGlobal());
}

void EventRooms::End(StandInCall& call, const std::string& type, BaseApiResponse& answer) {
    const RoomKind& kind = RequireKind(type);
    if (Room* room = call.Account.Saved.Get<SavedRooms>().Last.Find(type)) {
        Seat{call.Server, call.Account, kind, *room, call.Now}.End(call, answer);
        Give(call.Account, DropOf(*room, PrizeAction(type), room->Prize), answer);
    }
    kind.RecordIn(answer.GetGlobal(), kind).Id = -1;
}

bool EventRooms::HasWonRace(const StandInServer& server, const InventedPlayer& player, std::int64_t from,
                            std::int64_t to) {
    constexpr double OneInFive = 0.2;
    return std::ranges::any_of(Kinds(), [&](const auto& entry) {
        const RoomKind& kind = entry.second;
        if (kind.Finish == 0 || kind.HasStages()) return false;
        const auto run = EventCalendar::Running(kind.Type, to);
        if (!run || player.Luck(run->Id) > OneInFive) return false;
        const auto hasFinished = [&](std::int64_t time) {
            return server.WinsBetween(player, run->TimeStart, time) * kind.Pace >= kind.Finish;
        };
        return hasFinished(to) && !hasFinished(from);
    });
}

std::vector<std::string> EventRooms::OwedPrizes(StandInServer& server, StandInAccount& account) {
    std::vector<std::string> ids;
    for (auto& [type, room] : account.Saved.Get<SavedRooms>().Last)
        if (const RoomKind* kind = Kinds().Find(type)) {
            const ServerDrop owed = Seat{server, account, *kind, room, StandInServer::Now()}.Owed();
            if (!owed.Items.empty()) ids.push_back(owed.Id);
        }
    return ids;
}
