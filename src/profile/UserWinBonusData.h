#pragma once

#include "config/items/ItemCount.h"

#include <vector>

class UserData;
struct ServerWinBonus;

/// The boosters that wins in a row put on the next board, stage by stage. Once it is full and has lived its
/// time, levels are made harder until it breaks.
class UserWinBonusData : public Counted {
public:
    explicit UserWinBonusData(UserData* user);

    void Update(const ServerWinBonus* record);
    void Dispose() { ReactiveProgress.End(); }

    Observable<int> ReactiveProgress;
    int Progress() const { return ReactiveProgress; }
    void SetProgress(int progress);
    /// The stage from which the views move to the present one.
    int LastShownProgress = 0;
    void SetProgressShown() { LastShownProgress = Progress(); }
    int TimeToLive = 0;

    bool IsAvailable() const;
    int Max() const;
    bool IsEmpty() const { return Progress() < 1 || !IsAvailable(); }
    bool IsMax() const { return IsAvailable() && Progress() >= Max(); }
    std::vector<ItemCount> BonusItemCounts() const;
    std::vector<Item*> BonusItems() const;

    /// The player is getting through the section in fewer attempts than it is meant to take.
    bool NeedComplicationLevel() const;

private:
    const Ref<UserData> _user;
    bool _wasUpdated = false;
};
