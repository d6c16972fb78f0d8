#pragma once

#include "config/items/ItemCount.h"
#include "core/UpCall.h"

#include <optional>
#include <vector>

// Records that are values of the settings.

/// A record with a single number, such as {"cnt": 3}.
template <class T>
struct ObjectCnt {
    T Count{};

    static const FieldTable& Fields() {
        using Self = ObjectCnt;
        static const FieldTable table = MakeRecordTable<Self>("ObjectCnt", nullptr, 0, {KEY("cnt", Count)});
        return table;
    }
};

/// A balloon that appears in the menu. The player gets its reward for watching an advert.
struct BonusChestSettings {
    enum class BalloonType { Box = 0, Lives = 1, X2 = 2 };

    BalloonType Type = BalloonType::Box;
    int AdPoint = 0;
    int dropId = 0;
    std::int64_t refreshTime = 0; ///< seconds after `LastShowing` until this balloon may come

    /// The balloon's random reward. It is drawn anew only after `LastShowing` has changed, so that the player
    /// gets what the balloon has shown.
    const std::vector<ItemCount>& Reward() const;
    int RewardCount() const { return Reward().empty() ? 0 : Reward().front().Count; }

    bool IsAvailbleByTime() const;
    bool IsAdAvailable() const { return IsAdvertThere(AdPoint); }
    bool IsAvailable() const { return IsAvailbleByTime() && IsAdAvailable(); }

    /// Time stamp at which the player last closed the window that a balloon opens; 0 for never.
    static inline ModelCall<std::int64_t()> LastShowing;
    static inline ModelCall<bool(int adPoint)> IsAdvertThere;

    RECORD(BonusChestSettings);

private:
    mutable std::vector<ItemCount> _reward;
    mutable std::optional<std::int64_t> _rolledAfter; ///< value of `LastShowing` when `_reward` was drawn
};

struct BoostAdProbabilityElement {
    int ItemId = 0;
    float Probability = 0;

    ::Item* Item() const { return ItemCount(ItemId, 1).Item(); }

    RECORD(BoostAdProbabilityElement);
};

/// The settings for levels of one difficulty, such as the coins for a win (`Money`) and the factor for points
/// in events (`X`).
class LevelDifficultyFactors {
public:
    int Money = 0;
    int X = 0;
    float MaxWinRate = 0;

    /// An item that the player gets for a win besides the coins; empty if there is none.
    std::optional<ItemCount> AddItem() const;

    RECORD(LevelDifficultyFactors);

private:
    int _itemId = 0;
    int _itemCount = 0;
};

struct StateOptionSettings {
    std::int64_t InterstitialInterval = 0;

    RECORD(StateOptionSettings);
};
