#pragma once

#include "engine/core/FieldTable.h"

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

    RECORD(BonusChestSettings);
};

struct BoostAdProbabilityElement {
    int ItemId = 0;
    float Probability = 0;

    RECORD(BoostAdProbabilityElement);
};

/// An offer of more moves when they run out.
struct AddMovesSetting {
    int ShopItemId = 0;
    int DropId = 0; ///< boosters that come with the moves
    bool NeedAdvertOption = false;

    RECORD(AddMovesSetting);
};

struct AddMovesAdvertSetting {
    int ShopItemId = 0;

    RECORD(AddMovesAdvertSetting);
};

/// What one difficulty of levels changes.
struct LevelDifficultyFactors {
    int Money = 0;
    int X = 0;
    float MaxWinRate = 0;
    int ItemId = 0; ///< one more item in the reward; 0 for none
    int ItemCount = 0;

    RECORD(LevelDifficultyFactors);
};

struct StateOptionSettings {
    std::int64_t InterstitialInterval = 0;

    RECORD(StateOptionSettings);
};
