/*
 * Answers the calls through which the models ask about the player, using plain fields that a test
 * can set at any time. The answers last as long as the object and read the fields anew on each
 * call.
 */
#pragma once

#include "config/SettingsRecords.h"
#include "config/items/Item.h"
#include "config/items/ItemOwner.h"
#include "core/CurrentPlayer.h"
#include "engine/core/OrderedMap.h"

/// Stands in for the player, whom only the models know.
class SomePlayer {
public:
    int level = 1;
    OrderedMap<int, std::int64_t> items;
    OrderedMap<int, bool> viewed;
    std::int64_t lastBalloon = 0;

private:
    template <class Call>
    using Answer = typename Call::StandIn;

    // The answers point back to this object and stand below the fields, so they are built after
    // them and removed before them.
    const Answer<decltype(CurrentLevel)> _level{CurrentLevel, [this] { return level; }};
    // No item counts as an amount of 0.
    const Answer<decltype(ItemOwner::Amount)> _amount{
        ItemOwner::Amount, [this](const Item* item) { return item ? items.Get(item->Id) : 0; }};
    const Answer<decltype(ItemOwner::IsNotViewed)> _isNotViewed{ItemOwner::IsNotViewed,
                                                                [this](int id) { return !viewed.Get(id); }};
    const Answer<decltype(ItemOwner::SetViewed)> _setViewed{
        ItemOwner::SetViewed, [this](int id, bool value) { viewed[id] = value; }};
    const Answer<decltype(BonusChestSettings::LastShowing)> _lastBalloon{BonusChestSettings::LastShowing,
                                                                         [this] { return lastBalloon; }};
};
