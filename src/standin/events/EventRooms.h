#pragma once

#include "net/records/ServerEventData.h"

struct BaseApiResponse;
struct InventedPlayer;
struct ServerGlobalData;
struct StandInAccount;
struct StandInCall;
class StandInServer;

/// The rules for one type of event in which players compete. A room is a group of players who are ranked
/// together. EventCalendar says when the event runs.
struct RoomKind {
    std::string Type;
    int Players = 5;
    double Pace = 1;    ///< roughly how many points an invented rival gets for each won level
    int MostAtOnce = 1; ///< the most points that one won level can bring
    /// For how many hours the rivals may have scored before the player joins. They begin at the run's
    /// beginning at the earliest, and none of them has reached the finish when the player joins.
    int HeadStartHours = 0;
    /// True if only players who have won all levels become rivals. Otherwise the event's first level is
    /// enough.
    bool IsAfterLastLevel = false;
    int Finish = 0; ///< the points at which a player has finished; 0 for an event without a finish
    /// The seconds for which a player has to pause after losing a level, or 0 if a lost level costs nothing.
    /// Some rivals lose a level, too: their score is -1 from then on.
    int RestAfterLoss = 0;
    bool HasStages() const { return RestAfterLoss > 0; }
    /// The prizes by place. If the event has a finish, only players who reach it get a prize. If the event
    /// has stages, these are the prizes by stage: each stage is a room of its own, and only its winner gets
    /// the prize and goes on to the next stage.
    std::function<RewardsByPlace()> Rewards;
    /// Finds or creates the event's record in a player's data, and fills in the values that only this type of
    /// event has.
    std::function<ServerEventData&(ServerGlobalData&, const RoomKind&)> RecordIn;
    /// Called once when a room ends, by `End` or because the player joins another room. May be null.
    void (*OnResult)(StandInCall&, int score, int place, BaseApiResponse& answer) = nullptr;
};

/// The stand-in server's rooms for events in which players compete. Each real player gets a room of their
/// own, with invented rivals whose points grow with time. The server reads the player's points from uploaded
/// saved games, pushes the rivals' points, and describes the room when the device connects. The source of an
/// event registers it by `Know`, and answers its two operations by `Join` and `End`.
class EventRooms {
public:
    static bool Know(RoomKind kind);

    /// Gives the player a room in this run, and the run's start reward. If the device asks again because the
    /// first answer was lost, it gets the same room. The reward is then given again, too, until the journal
    /// shows that the device has it.
    static void Join(StandInCall& call, const std::string& type, int runId, BaseApiResponse& answer);
    /// Ends the player's room, and gives the prize for the player's place. If the device asks again because
    /// the first answer was lost, it gets the same prize, which the saved game credits only once. Without a
    /// room there is no prize, and no error.
    static void End(StandInCall& call, const std::string& type, BaseApiResponse& answer);

    /// True if an invented player has won a race between these two times, and may tell their team about it.
    /// It was a race against other invented players, without real ones.
    static bool HasWonRace(const StandInServer& server, const InventedPlayer& player, std::int64_t from,
                           std::int64_t to);

    /// The ids of prizes that the player has won, but hasn't received yet as far as the server knows.
    static std::vector<std::string> OwedPrizes(StandInServer& server, StandInAccount& account);
};
