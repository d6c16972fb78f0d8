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
    /// The prize for this place: the server's, or that of leagues.json if the server names none. Empty if the
    /// place wins nothing.
    std::vector<ItemCount> GetRewardForPlace(int place) const;

    void Update(const ServerLeague& record, bool byServer);
    /// Fetches the league's prize, and shows it, or tells the player that there is none. Does nothing while
    /// the league runs.
    Promise<> End();
    /// Notes that the league's rounds must begin anew in the player group `needGroup`. They do so when the
    /// league's list of levels is filled anew.
    void ResetRoundsCount(int needGroup);
    void Dispose();

private:
    Promise<EventPrize> AskForEnd();
};
