#pragma once

#include "events/EventRewards.h"
#include "events/EventRoom.h"

class ServerLeaguesData;
struct ServerLeague;

/// The league that the player has joined: its room of players, and the level for the next round.
class GlobalLeague : public Counted {
public:
    EventRoom Room;
    std::string Type;
    int NextLevelId = 0;
    Observable<int> Round;
    bool IsDisposed = false;

    /// The league's entry in leagues.json; null if there is none.
    const ServerLeaguesData* Static() const;
    bool IsActive() const { return Room.TimeLeft() > 0; }
    int NextRound() const { return Round.Get() + 1; }
    /// The prize for this rank, from leagues.json if the server has sent no prizes. Empty if the rank wins
    /// nothing.
    std::vector<ItemCount> GetRewardForPlace(int place) const;

    void Update(const ServerLeague& record, bool byServer);
    /// Fetches the league's prize, and shows it, or tells the player that there is none. Does nothing while
    /// the league runs.
    Promise<> End();
    /// Makes the league choose its levels as in the first rounds again. This begins when the league next
    /// fills its list of levels for the player group `needGroup`. `Round` isn't reset.
    void ResetRoundsCount(int needGroup);
    void Dispose();

private:
    Promise<EventPrize> AskForEnd();
};
