#pragma once

#include "config/StaticCollection.h"
#include "config/items/ItemCount.h"

#include <vector>

/// One field of the wheel of fortune, for players from `StartLevel` to `EndLevel`.
struct WheelSection {
    static constexpr const char* JACKPOT_ICON = "jackpot";

    int StartLevel = 0;
    int EndLevel = 0; ///< last level at which the wheel has this field; below 1 for no limit
    std::string Icon;
    ItemCount Reward;
    int Chance = 0;

    bool IsJackpot() const { return Icon == JACKPOT_ICON; }
    WheelSection Clone() const;
    WheelSection& SetReward(ItemCount reward);

    RECORD(WheelSection);
};

class StaticWheel : public Counted {
public:
    ItemCount SpinPrice;
    std::vector<WheelSection> Sections;

    /// Returns a copy of the wheel with only the `Sections` for players of this level.
    Keep<StaticWheel> ByLevel(int targetLevel) const;
    Keep<StaticWheel> GetWheelWithMultipliedRewards(float goldMult, int itemsMult) const;

    RECORD(StaticWheel);
};

class WheelsData : public StaticCollection<StaticWheel> {
public:
    static constexpr int NOT_PAYED_USER = 1;
    static constexpr int PAYED_USER = 2;

    using StaticCollection::StaticCollection;

    /// The wheel for players without a purchase of at least `Settings::PayWheelWeight`, and the wheel for the
    /// others. Both have only the fields for the player's level. Null if the table has no such wheel.
    Keep<StaticWheel> NotPayedWheel() const { return ForUser(NOT_PAYED_USER); }
    Keep<StaticWheel> PayedUserWheel() const { return ForUser(PAYED_USER); }

private:
    Keep<StaticWheel> ForUser(int id) const;
};
