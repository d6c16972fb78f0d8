#pragma once

#include "config/items/Item.h"

/// An avatar, or a frame for one.
class StaticProfileItem : public Item {
public:
    static constexpr const char* FRAME_GOLD = "frame_gold";
    enum class GetWay { NotRequired = 0, Inventory = 1 };

    GetWay NeedToGet = GetWay::NotRequired;
    float RandomGenerationWeight = 0;

    /// What everybody has; in no catalogue.
    static Keep<StaticProfileItem> DefaultAvatar();
    static Keep<StaticProfileItem> DefaultFrame();

    std::string IconPath() const override { return IconIn("img/profile/"); }
    bool IsProfileItem() const override { return true; }

    bool IsAvailable() const;
    /// There is, or was, something to do for it.
    bool IsWasLocked() const { return NeedLevel >= 1 || NeedToGet != GetWay::NotRequired; }
    /// The player got it, and hasn't seen it yet.
    bool IsUnseen() const { return IsWasLocked() && IsAvailable() && IsNotViewed(); }
    void SetViewed(bool value) const { SaveViewed(value); }

    RECORD(StaticProfileItem);
};
