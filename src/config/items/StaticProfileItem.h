#pragma once

#include "config/items/Item.h"

/// An avatar, or a frame for one.
class StaticProfileItem : public Item {
public:
    static constexpr const char* FRAME_GOLD = "frame_gold";
    enum class GetWay { NotRequired = 0, Inventory = 1 };

    GetWay NeedToGet = GetWay::NotRequired;
    float RandomGenerationWeight = 0;

    /// An avatar and a frame that every player has. They aren't in the table of items.
    static Keep<StaticProfileItem> DefaultAvatar();
    static Keep<StaticProfileItem> DefaultFrame();

    std::string IconPath() const override { return IconIn("img/profile/"); }
    bool IsProfileItem() const override { return true; }

    bool IsAvailable() const;
    /// True if players don't have the item from the beginning.
    bool IsWasLocked() const { return NeedLevel >= 1 || NeedToGet != GetWay::NotRequired; }
    /// True if the player has unlocked the item, but hasn't looked at it yet.
    bool IsUnseen() const { return IsWasLocked() && IsAvailable() && IsNotViewed(); }
    void SetViewed(bool value) const { SaveViewed(value); }

    RECORD(StaticProfileItem);
};
