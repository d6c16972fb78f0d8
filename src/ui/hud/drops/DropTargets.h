#pragma once

class HUDContent;
class IItemDropAnimated;
class Item;

/// A window, a tab or an icon with a place of its own for some rewards. While it is the current one (an icon:
/// while it is in its panel), they land there. In a level only windows are asked.
class IItemDropTargets {
public:
    /// Null for what should fly to its usual place.
    virtual IItemDropAnimated* DropTargetFor(const Item& item) = 0;

protected:
    ~IItemDropTargets() = default;
};

/// Where each reward lands.
class DropTargets {
public:
    enum class Place { Profile, Coins, Stars, Lives, CollectionsTab, CardsTab, PlayButton, MainTab };

    /// The usual place in the menu, while it is on this tab.
    static Place PlaceOf(const Item& item, int tab);
    /// Null in a level for what isn't counted there.
    static IItemDropAnimated* Find(const Item& item, const HUDContent& hud);
};
