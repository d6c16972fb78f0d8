#pragma once

class HUDContent;
class IItemDropAnimated;
class Item;

/// Implemented by windows, menu tabs and icons to which some rewards fly instead of their usual target.
class IItemDropTargets {
public:
    /// The target for rewards of this item. Null if this object has none for them.
    virtual IItemDropAnimated* DropTargetFor(const Item& item) = 0;

protected:
    ~IItemDropTargets() = default;
};

/// Finds the target of a flying reward, such as a counter, button or tab.
class DropTargets {
public:
    enum class Place { Profile, Coins, Stars, Lives, CollectionsTab, CardsTab, PlayButton, MainTab };

    /// Returns the menu's usual target for a reward of this item, while this tab is open.
    static Place PlaceOf(const Item& item, int tab);
    /// The target to which a reward of this item flies now. Null if there is none, such as for most items in
    /// a level.
    static IItemDropAnimated* Find(const Item& item, const HUDContent& hud);
};
