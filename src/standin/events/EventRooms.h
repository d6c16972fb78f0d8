#pragma once

#include "net/records/ServerEventData.h"

struct BaseApiResponse;
struct InventedPlayer;
struct ServerGlobalData;
struct StandInAccount;
struct StandInCall;
class StandInServer;

/// What the rooms of one type of event are like. Its runs stand in the EventCalendar.
struct RoomKind {
    std::string Type;
    int Players = 5;
    double Pace = 1;    ///< points of a rival for each level that they win
    int MostAtOnce = 1; ///< points that a single win can bring
    /// Rivals have been there for up to so long when the player comes, if the run has, but nobody has
    /// finished.
    int HeadStartHours = 0;
    bool IsAfterLastLevel = false; ///< for those who have won them all; else the calendar says who may join
    int Finish = 0;                ///< nobody scores beyond it; 0 for no limit
    /// A lost level ends the player's part for so many seconds; some of the rivals lose one too, and stand at
    /// -1 from then on. 0 where losing costs nothing.
    int RestAfterLoss = 0;
    bool HasStages() const { return RestAfterLoss > 0; }
    /// By place. Where there is a finish, only for those who have reached it. Where there are stages, by
    /// stage: each is a room of its own, pays its winner alone, and leads to the next.
    std::function<RewardsByPlace()> Rewards;
    /// Finds the event's record or makes it, and fills in what only this type has.
    std::function<ServerEventData&(ServerGlobalData&, const RoomKind&)> RecordIn;
    /// Once for each room that the player ends.
    void (*OnResult)(StandInCall&, int score, int place, BaseApiResponse& answer) = nullptr;
};

/// The stand-in server's rooms: each player gets one of their own, filled with invented players who score as
/// the clock goes. It hears the player's points from the device, pushes the rivals', and tells the room again
/// at every start; a feature only answers its two operations with Join and End.
class EventRooms {
public:
    static bool Know(RoomKind kind);

    /// A new room in this run, with the run's start reward. Asked again before the end, it gives the same
    /// room, and the same reward as long as the journal doesn't show that the device has it.
    static void Join(StandInCall& call, const std::string& type, int runId, BaseApiResponse& answer);
    /// Pays the place, and says that the player has left. Whoever asks again is given the same prize: the
    /// answer may have got lost, and a saved game credits it once. Without a room there is no prize, and no
    /// error.
    static void End(StandInCall& call, const std::string& type, BaseApiResponse& answer);

    /// Whether an invented player has come first in a race between these two seconds: against others, as
    /// nobody real races against their own team mates.
    static bool HasWonRace(const StandInServer& server, const InventedPlayer& player, std::int64_t from,
                           std::int64_t to);

    /// The ids by which devices will know the prizes that were won and aren't known to have come.
    static std::vector<std::string> OwedPrizes(StandInServer& server, StandInAccount& account);
};
