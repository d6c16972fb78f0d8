#pragma once

class HUDContent;
class IItemDropAnimated;
class Item;

/// A window, a tab or an icon with a place of its own for some rewards. While it is the current one (an icon:
/// while it is in its panel), they land there.
class IItemDropTargets {
public:
    /// Null for what should fly to its usual place.
    virtual IItemDropAnimated* DropTargetFor(const Item& item) = 0;

protected:
    ~IItemDropTargets() = default;
};

/// Where in the menu each reward belongs.
class DropTargets {
public:
    enum class Place { Profile, Coins, Stars, Lives, CollectionsTab, CardsTab, PlayButton, MainTab };

    /// The usual place while the menu is on this tab.
    static Place PlaceOf(const Item& item, int tab);
    static IItemDropAnimated* Find(const Item& item, const HUDContent& hud);
};
