#include "engine/time/Streams.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/records/RaceKinds.h"
#include "service/local/LocalHandler.h"
#include "service/local/LocalServiceProvider.h"
#include "service/local/handlers/SparePicks.h"
#include "service/local/handlers/TeamMerge.h"

// Merges the server's data of events, teams and rankings into the profile. The server hears of wins later
// than the device, so MergeRoom() doesn't lower the player's own points.

namespace {
using SaveRequest = LocalSaveServerGlobalDataOperation::Request;

/// Says whose points MergeRoom() doesn't lower while the event is running.
enum class Keeps { Player, Everybody };

template <class Map>
void SetAll(Map& own, const Map& newer) {
    for (const auto& [key, value] : newer) own[key] = value;
}

void MergeRoom(EventRoomData& own, const EventRoomData& newer, Keeps keeps) {
    TakePresent(own, newer, &EventRoomData::TimeStart, &EventRoomData::TimeEnd, &EventRoomData::LastActive);
    const std::string player = CurrentUid();
    for (const auto& [uid, score] : newer.UsersScores) {
        const bool isKept = uid == player || (keeps == Keeps::Everybody && own.Enabled());
        const int before = own.UsersScores.Get(uid, score);
        own.UsersScores[uid] = isKept ? std::max(before, score) : score;
    }
}

/// Lowers the player's points to the server's number if the event had ended by `writtenAt`.
void TakeLastWord(EventRoomData& own, const EventRoomData& newer, std::int64_t writtenAt) {
    const std::optional<std::int64_t> end = newer.TimeEnd ? newer.TimeEnd : own.TimeEnd;
    int* points = own.UsersScores.Find(CurrentUid());
    if (points && end && writtenAt >= *end)
        *points = std::min(*points, newer.UsersScores.Get(CurrentUid(), *points));
}

void MergeEvent(ServerEventData& own, const ServerEventData& newer, Keeps keeps) {
    TakePresent(own, newer, &ServerEventData::Channel, &ServerEventData::Id);
    if (newer.Room) MergeRoom(own.Room.Make(), *newer.Room, keeps);
    if (newer.Users) {
        SetAll(own.Users.Make().Data, newer.Users->Data);
        SetAll(own.Users->Communities, newer.Users->Communities);
    }
}

void MergeScheduledEvent(ServerEventData& own, const ServerEventData& newer, Keeps keeps) {
    MergeEvent(own, newer, keeps);
    if (newer.Room && own.Room->ScheduleId) own.Room->ScheduleId = newer.Room->ScheduleId;
}

// --- Each kind of event ---

void Merge(ServerLeague& own, const ServerLeague& newer) {
    MergeEvent(own, newer, Keeps::Player);
    TakePresent(own, newer, &ServerLeague::Type, &ServerLeague::Reward);
    if (!own.LevelId) own.SetNextLevel();
}

void Merge(ServerCupEventData& own, const ServerCupEventData& newer) {
    MergeScheduledEvent(own, newer, Keeps::Everybody);
    TakeIfPresent(own.Reward, newer.Reward);
}

void Merge(ServerRaceEventData& own, const ServerRaceEventData& newer) {
    MergeScheduledEvent(own, newer, Keeps::Player);
    TakePresent(own, newer, &ServerRaceEventData::Rewards, &ServerRaceEventData::NeedScores);
}

void Merge(ServerMidnightRaceData& own, const ServerMidnightRaceData& newer) {
    using Race = ServerMidnightRaceData;
    Merge(static_cast<ServerRaceEventData&>(own), newer);
    TakePresent(own, newer, &Race::PlayersNeed, &Race::Cooldown, &Race::CooldownEndTime,
                &Race::AllStagesReward, &Race::NeedShowEnd, &Race::NeedReinit);
}

void Merge(ServerContestEventData& own, const ServerContestEventData& newer) {
    MergeScheduledEvent(own, newer, Keeps::Player);
    TakeIfPresent(own.Rewards, newer.Rewards);
}

void Merge(ServerTempleEventData& own, const ServerTempleEventData& newer) {
    MergeScheduledEvent(own, newer, Keeps::Player);
    TakeIfPresent(own.LocalData, newer.LocalData);
    if (!own.LocalData) own.CreateData(newer);
}

/// True if the event `own` has ended, and the player has joined the event `newer`.
bool IsNextRoom(const ServerEventData& own, const ServerEventData& newer) {
    return own.Id >= 1 && newer.Id && own.Id != newer.Id && own.Room && !own.Room->Enabled();
}

/// Saves the profile in the next frame. Before that, it may lack the prize or present that came with the same
/// answer.
void SaveWithGoods(LocalServiceProvider& server) {
    Streams::NextFrame().Then(&server, [&server] { server.Commit(); });
}

/// Returns the event's id, and the number of players in its room.
std::optional<std::pair<int, std::size_t>> RoomOf(const ServerEventData* event) {
    if (!event || !event->Room || !event->Id) return std::nullopt;
    return std::pair(*event->Id, event->Room->UsersScores.Count());
}

/// Merges a family of events, such as the races. A family has a schedule, and one record for each kind of
/// event. An id below 1 in a record means that the player no longer takes part.
template <class Family, class... Kinds>
void MergeFamily(LocalCall& call, const SaveRequest& request, Maybe<Family> ServerGlobalData::* place,
                 Kinds... kinds) {
    const Family* newer = ((*request.Global).*place).Get();
    if (!newer) return;
    Family& own = (call.profile.GetGlobal().*place).Make();
    [[maybe_unused]] const auto mergeKind = [&](auto kind) {
        const auto& event = newer->*kind;
        if (!event) return;
        if (!event->Id || *event->Id >= 1) {
            const auto before = RoomOf((own.*kind).Get());
            if (own.*kind && IsNextRoom(*(own.*kind), *event)) own.*kind = nullptr;
            if (own.*kind && (own.*kind)->Room && event->Room)
                TakeLastWord(*(own.*kind)->Room, *event->Room, request.LastWordAt);
            Merge((own.*kind).Make(), *event);
            if (RoomOf((own.*kind).Get()) != before) SaveWithGoods(call.server);
        } else if (std::exchange(own.*kind, nullptr)) {
            SaveWithGoods(call.server);
        }
        (call.response.GetGlobal().*place).Make().*kind = own.*kind;
    };
    (mergeKind(kinds), ...);
    if (newer->Schedule && WriteJson(own.Schedule) != WriteJson(newer->Schedule)) SaveWithGoods(call.server);
    TakeIfPresent(own.Schedule, newer->Schedule);
}

void MergeTeam(LocalCall& call, const ServerCommunity& newer, std::int64_t lastWordAt) {
    const auto joined = [&] {
        const ServerCommunity* team = call.profile.GetGlobal().Community.Get();
        const ServerCommunityEvents* events = team ? team->Events.Get() : nullptr;
        const bool isInBattle = events && events->TeamBattleData && events->TeamBattleData->Room;
        return std::pair(team ? team->Id : std::nullopt, isInBattle);
    };
    const auto before = joined();
    TeamMerge(call.profile, call.response, lastWordAt).Merge(newer);
    if (joined() != before) SaveWithGoods(call.server);
}

// --- Removing events that are over ---

void DropStaleRaces(ServerRaces& races) {
    for (Maybe<ServerMidnightRaceData>* race : {&races.Picnic, &races.Midnight}) {
        const std::optional<int> id = *race && (*race)->Room ? (*race)->Room->ScheduleId : std::nullopt;
        const auto isItsEntry = [&](const ServerScheduleItem& entry) {
            return entry.Id == id && entry.IsActive();
        };
        if (id && std::ranges::none_of(races.Schedule, isItsEntry)) *race = nullptr;
    }
}

void DropStaleDig(LocalCall& call, const ServerTemples& newer) {
    auto& own = call.profile.GetTemples().Caribbean;
    const auto running = std::ranges::find_if(newer.Schedule, &ServerScheduleItem::IsActive);
    if (!own || running == newer.Schedule.end() || own->Id == running->Id) return;
    own->Id = -1;
    own->LocalData = nullptr;
    call.response.GetTemples().Caribbean = own;
}

// --- Rankings, which come in pages: the first page begins the table anew ---

template <class Table>
void MergePage(Maybe<Table>& table, const Maybe<Table>& page) {
    if (!page) return;
    if (!table || table->Data.Empty() || page->From == 1) table = Table();
    SetAll(table->Data, page->Data);
    if constexpr (requires { page->Communities; }) SetAll(table->Communities, page->Communities);
}

void MergeRating(ServerRating& own, const ServerRating& newer) {
    MergePage(own.ServerUsersWorld, newer.ServerUsersWorld);
    MergePage(own.ServerUsersCountry, newer.ServerUsersCountry);
    MergePage(own.ServerCommunitiesWorld, newer.ServerCommunitiesWorld);
    MergePage(own.ServerCommunitiesCountry, newer.ServerCommunitiesCountry);
}

void SaveGlobalData(LocalCall& call, const SaveRequest& request) {
    if (!request.Global) return;
    using Global = ServerGlobalData;
    const Global& newer = *request.Global;
    if (newer.Community) MergeTeam(call, *newer.Community, request.LastWordAt);
    if (newer.Rating) MergeRating(call.profile.GetRating(), *newer.Rating);
    if (newer.Races) DropStaleRaces(call.profile.GetRaces());
    if (newer.Temples) DropStaleDig(call, *newer.Temples);

    MergeFamily(call, request, &Global::Leagues, &ServerLeagues::LeagueData);
    MergeFamily(call, request, &Global::Cups, &ServerCups::RoyalCup);
    std::apply([&](auto... kinds) { MergeFamily(call, request, &Global::Races, kinds...); }, RaceKinds);
    MergeFamily(call, request, &Global::Contests, &ServerContests::Weekly);
    MergeFamily(call, request, &Global::Temples, &ServerTemples::Caribbean);
    if (newer.Temples) SparePicks::HandOver(call);
    // The Café Pass and the hot kitchen are played on the device. The server only sends their schedules.
    MergeFamily(call, request, &Global::BattlePasses);
    MergeFamily(call, request, &Global::Hunger);
    TakePresent(call.profile.GetGlobal(), newer, &Global::CommunitiesOfFriends, &Global::Schedule);
}

const bool KNOWN =
    LocalHandler::Know({Handle<LocalSaveServerGlobalDataOperation, SaveGlobalData>().WithoutCommit()});
} // namespace
