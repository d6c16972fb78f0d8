#pragma once

class HUDContent;
class IItemDropAnimated;
class Item;

/// Implemented by windows, menu tabs and icons to which some rewards fly instead of their usual target.
class IItemDropTargets {
public:
    /// The target for rewards of this item. Null if they should fly to their usual target.
    virtual IItemDropAnimated* DropTargetFor(const Item& item) = 0;

protected:
    ~IItemDropTargets() = default;
};

/// Decides which counter, button or tab each reward flies to.
class DropTargets {
public:
    enum class Place { Profile, Coins, Stars, Lives, CollectionsTab, CardsTab, PlayButton, MainTab };

    /// The usual target for an item in the menu, while this tab is open.
    static Place PlaceOf(const Item& item, int tab);
    /// The target to which a reward of this item flies now. Null if there is none, such as for most items in
    /// a level.
    static IItemDropAnimated* Find(const Item& item, const HUDContent& hud);
};
