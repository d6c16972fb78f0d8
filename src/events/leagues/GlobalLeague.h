#pragma once

#include "events/EventRewards.h"
#include "events/EventRoom.h"

class ServerLeaguesData;
struct ServerLeague;

/// The league that the player is in: a room, and the level that was drawn for the next round.
class GlobalLeague : public Counted {
public:
    EventRoom Room;
    std::string Type;
    int NextLevelId = 0;
    Observable<int> Round;
    bool IsDisposed = false;

    /// Null for a type that the configuration lacks.
    const ServerLeaguesData* Static() const;
    bool IsActive() const { return Room.TimeLeft() > 0; }
    int NextRound() const { return Round.Get() + 1; }
    /// The server's, or else the configuration's; empty for a place that wins nothing.
    std::vector<ItemCount> GetRewardForPlace(int place) const;

    void Update(const ServerLeague& record, bool byServer);
    /// Fetches the prize and presents it; nothing while the league runs.
    Promise<> End();
    /// Rounds are to be counted anew once the player is in this group.
    void ResetRoundsCount(int needGroup);
    void Dispose();

private:
    Promise<EventPrize> AskForEnd();
};
