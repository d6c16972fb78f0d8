#pragma once

#include "config/items/ItemCount.h"

#include <vector>

class StaticBattlePassData;
class UserPassBase;

struct PassCafeCashboxThreshold {
    int Need = 0;
    int TotalNeed = 0; ///< points from the pass's first step to the end of this one
    ItemCount Reward;
};

/// The till at the end of the Café Pass. It fills with the points that the player gets after the pass's last
/// step. Players who have bought the golden rewards can take its content when it is full, or when the season
/// is over.
class PassCafeCash {
public:
    explicit PassCafeCash(const UserPassBase& pass)
        : _pass(pass) {}

    /// Reads the till's steps. Must be called after the pass has read its own steps.
    void UpdateThresholdsData(const StaticBattlePassData& track);

    bool IsAvailable() const;
    bool IsLocked() const;
    /// Adds up the points that the till's finished steps needed.
    int Progress() const;
    int TotalNeed() const;
    bool IsFull() const { return Progress() >= std::max(1, TotalNeed()); }
    bool CanTakeReward() const;

    // --- The till's step for a total of points in the pass; null or 0 if the till has no steps ---
    // If there are more points than the last step needs, these functions are about the last step.

    const PassCafeCashboxThreshold* GetThreshold(int points) const;
    const PassCafeCashboxThreshold* Current() const;
    int GetNeedByTotal(int points) const;
    int GetProgressByTotal(int points) const;

    static std::string Title();
    std::string Desc() const;
    /// The text for a player who hasn't finished the pass's last step.
    std::string InactiveDesc() const;

private:
    const UserPassBase& _pass;
    std::vector<PassCafeCashboxThreshold> _thresholds;
};
