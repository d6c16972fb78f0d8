#pragma once

#include "config/items/ItemCount.h"
#include "core/UpCall.h"

#include <optional>
#include <vector>

// The records that the settings hold in lists.

/// One counted value.
template <class T>
struct ObjectCnt {
    T Count{};

    static const FieldTable& Fields() {
        using Self = ObjectCnt;
        static const FieldTable table = MakeRecordTable<Self>("ObjectCnt", nullptr, 0, {KEY("cnt", Count)});
        return table;
    }
};

/// A balloon on the map with a reward behind an advert.
struct BonusChestSettings {
    enum class BalloonType { Box = 0, Lives = 1, X2 = 2 };

    BalloonType Type = BalloonType::Box;
    int AdPoint = 0;
    int dropId = 0;
    std::int64_t refreshTime = 0; ///< seconds between two showings

    /// Rolled once for each chest that is offered, so that the player gets what was shown.
    const std::vector<ItemCount>& Reward() const;
    int RewardCount() const { return Reward().empty() ? 0 : Reward().front().Count; }

    bool IsAvailbleByTime() const;
    bool IsAdAvailable() const { return IsAdvertThere(AdPoint); }
    bool IsAvailable() const { return IsAvailbleByTime() && IsAdAvailable(); }

    /// 0 until the player has seen one.
    static inline ModelCall<std::int64_t()> LastShowing;
    static inline ModelCall<bool(int adPoint)> IsAdvertThere;

    RECORD(BonusChestSettings);

private:
    mutable std::vector<ItemCount> _reward;
    mutable std::optional<std::int64_t> _rolledAfter; ///< the showing before the chest that _reward is for
};

struct BoostAdProbabilityElement {
    int ItemId = 0;
    float Probability = 0;

    ::Item* Item() const { return ItemCount(ItemId, 1).Item(); }

    RECORD(BoostAdProbabilityElement);
};

/// What one difficulty of levels changes.
class LevelDifficultyFactors {
public:
    int Money = 0;
    int X = 0;
    float MaxWinRate = 0;

    /// One more item in the reward.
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
