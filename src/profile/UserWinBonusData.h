#pragma once

#include "config/items/ItemCount.h"

#include <vector>

class UserData;
struct ServerWinBonus;

/// The mouse bonus: boosters that the next level begins with. Wins in a row raise the bonus stage by stage.
/// After some wins with a full bonus, levels may become harder.
class UserWinBonusData : public Counted {
public:
    explicit UserWinBonusData(UserData* user);

    void Update(const ServerWinBonus* record);
    void Dispose() { ReactiveProgress.End(); }

    Observable<int> ReactiveProgress;
    int Progress() const { return ReactiveProgress; }
    void SetProgress(int progress);
    /// MouseBonusPanel animates the change from this stage to the present one.
    int LastShownProgress = 0;
    void SetProgressShown() { LastShownProgress = Progress(); }
    /// The number of levels that the player must still win with a full bonus before levels may become harder.
    int TimeToLive = 0;

    bool IsAvailable() const;
    int Max() const;
    bool IsEmpty() const { return Progress() < 1 || !IsAvailable(); }
    bool IsMax() const { return IsAvailable() && Progress() >= Max(); }
    std::vector<ItemCount> BonusItemCounts() const;
    std::vector<Item*> BonusItems() const;

    /// True if the next level should be made harder: the bonus has been full for long enough, and the player
    /// could finish this section of levels with fewer attempts than planned.
    bool NeedComplicationLevel() const;

private:
    const Ref<UserData> _user;
    bool _wasUpdated = false;
};
