#pragma once

#include "engine/core/Event.h"
#include "net/records/ServerLiveInfo.h"

/// The player's lives, as the saved profile counts them, and what the screen shows of them. Bonus lives lie
/// on top of those that come back, and are spent first.
class UserLivesInfo : public Counted, public ServerLiveInfo {
public:
    void Update(const ServerLiveInfo* record);
    /// After each record, and when lives take off or land.
    Event<> Updated;

    /// So many come back. Some items raise it for a time.
    static int Max();
    /// Without the bonus.
    int Count() const;
    /// As the player sees it: with the bonus, without those that haven't landed yet.
    int TotalCount() const;
    int CountWithBonus() const { return TotalCount(); }
    bool IsMax() const { return Count() + Bonus >= Max(); }
    bool IsEmpty() const { return Count() + Bonus < 1; }
    /// Seconds until the next one; 0 when they are full.
    std::int64_t TimeLeftForEnergy() const;
    /// 0 when they are full.
    std::int64_t TimeWhenFullEnergy() const;

    /// Until when playing costs no lives.
    std::int64_t EndlessTimer() const;
    bool IsEndless() const;

    std::string GetHelpUser(int index) const;

    // --- In the model alone; nothing of this is saved ---

    void Add(int count);
    void Remove(int count);
    /// Gifts of the team, kept as items until they are needed.
    void AddNotUsedLives(int count);
    void SetUnseen(int count);

private:
    int _unseen = 0;
};
