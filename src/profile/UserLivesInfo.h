#pragma once

#include "engine/core/Event.h"
#include "net/records/ServerLiveInfo.h"

/// The player's lives. Lost lives come back one by one with time, up to a maximum. Bonus lives come on top of
/// that maximum, and are lost first.
class UserLivesInfo : public Counted, public ServerLiveInfo {
public:
    void Update(const ServerLiveInfo* record);
    /// Not raised when a life comes back with time.
    Event<> Updated;

    /// The maximum number of lives that come back with time. A timed item can raise this number.
    static int Max();
    /// The number of lives without the bonus lives.
    int Count() const;
    /// The number of lives that the HUD shows: with bonus lives, but without rewards that a window still
    /// presents or that are flying to the HUD.
    int TotalCount() const;
    int CountWithBonus() const { return TotalCount(); }
    bool IsMax() const { return Count() + Bonus >= Max(); }
    bool IsEmpty() const { return Count() + Bonus < 1; }
    /// The number of seconds until the next life comes back; 0 if the player has all lives.
    std::int64_t TimeLeftForEnergy() const;
    /// The time stamp at which the player will have all lives again; 0 if that is so now.
    std::int64_t TimeWhenFullEnergy() const;

    /// The time stamp until which a lost level costs no life.
    std::int64_t EndlessTimer() const;
    bool IsEndless() const;

    std::string GetHelpUser(int index) const;

    // --- Changes that aren't saved ---

    void Add(int count);
    void Remove(int count);
    /// Adds lives that are kept as items until the player uses them.
    void AddNotUsedLives(int count);
    void SetUnseen(int count);

private:
    int _unseen = 0;
};
