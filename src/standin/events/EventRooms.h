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
    int MostAtOnce = 1; ///< the most points that an invented rival gets for each won level
    /// For how many hours the rivals may have scored before the player joins. None of them has reached the
    /// finish by then.
    int HeadStartHours = 0;
    /// True if only players who have won all levels become rivals.
    bool IsAfterLastLevel = false;
    int Finish = 0; ///< the points at which a player has finished; 0 for an event without a finish
    /// The seconds for which a player has to pause after losing a level; 0 if there is no pause.
    int RestAfterLoss = 0;
    bool HasStages() const { return RestAfterLoss > 0; }
    /// The prizes by place; in an event with stages, the winner's prizes by stage. If the event has a finish,
    /// only players who reach it get a prize.
    std::function<RewardsByPlace()> Rewards;
    /// Finds or creates the event's record in a player's data, and fills in values such as the prizes.
    std::function<ServerEventData&(ServerGlobalData&, const RoomKind&)> RecordIn;
    /// Called once when the player's room ends by `End`, or by joining another room. May be null.
    void (*OnResult)(StandInCall&, int score, int place, BaseApiResponse& answer) = nullptr;
};

/// The stand-in server's rooms for events in which players compete. Each real player gets a room of their
/// own, with invented rivals whose points grow with time. The source file of an event registers it by `Know`,
/// and answers its two operations by `Join` and `End`.
class EventRooms {
public:
    static bool Know(RoomKind kind);

    /// Gives the player a room in this run, and the run's start reward.
    static void Join(StandInCall& call, const std::string& type, int runId, BaseApiResponse& answer);
    /// Ends the player's room, and gives the prize for the player's place. If the device asks again because
    /// an answer was lost, it gets the same prize, but credits it only once.
    static void End(StandInCall& call, const std::string& type, BaseApiResponse& answer);

    /// True if an invented player can claim in the chat to have won a race between these two times.
    static bool HasWonRace(const StandInServer& server, const InventedPlayer& player, std::int64_t from,
                           std::int64_t to);

    /// The ids of prizes that the player has won in rooms and may still have to fetch.
    static std::vector<std::string> OwedPrizes(StandInServer& server, StandInAccount& account);
};
