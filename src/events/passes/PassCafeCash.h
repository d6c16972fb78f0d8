#pragma once

#include "config/items/ItemCount.h"

#include <vector>

class StaticBattlePassData;
class UserPassBase;

struct PassCafeCashboxThreshold {
    int Need = 0;
    int TotalNeed = 0; ///< with all points of the pass's track
    ItemCount Reward;
};

/// The cash box at the end of the café pass. It fills with the points beyond the last step, and pays those
/// who have the premium pass when the pass is closed.
class PassCafeCash {
public:
    explicit PassCafeCash(const UserPassBase& pass)
        : _pass(pass) {}

    /// After the pass has taken its own steps from the same track.
    void UpdateThresholdsData(const StaticBattlePassData& track);

    bool IsAvailable() const;
    bool IsLocked() const;
    /// Points; only whole steps count.
    int Progress() const;
    int TotalNeed() const;
    bool IsFull() const { return Progress() >= std::max(1, TotalNeed()); }
    bool CanTakeReward() const;

    // --- By all points of the pass. Beyond the last step it stays the last; null and 0 without steps. ---

    const PassCafeCashboxThreshold* GetThreshold(int points) const;
    const PassCafeCashboxThreshold* Current() const;
    int GetNeedByTotal(int points) const;
    int GetProgressByTotal(int points) const;

    static std::string Title();
    std::string Desc() const;
    /// While the pass's own steps aren't done.
    std::string InactiveDesc() const;

private:
    const UserPassBase& _pass;
    std::vector<PassCafeCashboxThreshold> _thresholds;
};
