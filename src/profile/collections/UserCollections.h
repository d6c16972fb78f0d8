#pragma once

#include "core/ChipTypeForward.h"
#include "engine/core/Event.h"
#include "engine/core/Geometry.h"
#include "engine/core/Promise.h"
#include "profile/UserAdType.h"

class Item;
struct AdOptions;
struct StaticChipCollection;

/// Upgrades of the bombs. The player exchanges virtual items for pieces, crafts upgrades from pieces, and
/// uses an upgrade to make a bomb stronger for a while. All of these are items of the player.
class UserCollections : public Counted {
public:
    static constexpr UserAdType AD_POINT = UserAdType::AD_COLLECTION_EXCHANGE;

    /// An upgrade in use. Without one, the pointers are null and `Index` is -1. Otherwise `Index` is the step
    /// of crafting that makes the upgrade.
    struct Boost {
        Item* TimeItem = nullptr;
        Item* OutItem = nullptr;
        int Index = -1;
    };

    int VirtualItemsCount() const;
    /// The strength of a bomb: 1 without an upgrade, and 3 with the best one. Both line bombs share their
    /// upgrades.
    int GetChipLevel(ChipType chipType) const;
    Boost GetCurrentBoostItem(int chipID) const;
    bool IsSomeCollectionAvailable() const;

    // --- Operations; rejected if the player lacks the items for them ---

    /// Shows an advert, then swaps the virtual item for one of another kind. Returns the new item.
    Promise<Item*> AdVirtualItem(Item* virtualItem);
    Promise<Item*> ChangeItem(Item* virtualItem, const AdOptions* adOptions);
    /// Exchanges the virtual item for a piece, whose flight begins at `startDropPos`. Without `adOptions`,
    /// the settings limit the number of pieces: if the player has that many, a text appears at `dropTextPos`.
    Promise<> TakeVirtualItem(Item* virtualItem, const AdOptions* adOptions, Vector3 startDropPos,
                              Vector3 dropTextPos);
    Promise<> CraftElement(int collectionChipID, int craftItemIndex);
    Promise<> UseElement(int collectionChipID, int useItemIndex);
    /// Raised after each operation of this class that has succeeded.
    Event<> Updated;
};

/// Finds out for the menu's badges whether the player can craft or use an upgrade.
class ChipCollectionCraftItemExtencion {
public:
    /// True if the player can make a step of crafting without jokers, and still needs what the step makes.
    static bool CanCraft(const StaticChipCollection& collection);
    static bool CanUse(const StaticChipCollection& collection);
};
