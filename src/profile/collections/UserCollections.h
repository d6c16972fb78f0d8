#pragma once

#include "core/ChipTypeForward.h"
#include "engine/core/Event.h"
#include "engine/core/Geometry.h"
#include "engine/core/Promise.h"
#include "profile/UserAdType.h"

class Item;
struct AdOptions;
struct StaticChipCollection;

/// Upgrades of the four bombs: tokens become pieces, pieces are crafted step by step, and what was crafted
/// makes its bomb stronger for a while. All of that is items; this class has no state of its own.
class UserCollections : public Counted {
public:
    static constexpr UserAdType AD_POINT = UserAdType::AD_COLLECTION_EXCHANGE;

    /// The upgrade that runs, by which step of crafting.
    struct Boost {
        Item* TimeItem = nullptr;
        Item* OutItem = nullptr;
        int Index = -1;
    };

    int VirtualItemsCount() const;
    /// 1 to 3. Both line bombs share one collection.
    int GetChipLevel(ChipType chipType) const;
    Boost GetCurrentBoostItem(int chipID) const;
    bool IsSomeCollectionAvailable() const;

    // --- Operations; rejected when the player lacks what they take ---

    /// Shows an advert and swaps the token for one of another kind, which it gives.
    Promise<Item*> AdVirtualItem(Item* virtualItem);
    Promise<Item*> ChangeItem(Item* virtualItem, const AdOptions* adOptions);
    /// The piece flies off from `startDropPos`. Without an advert a full row refuses it, and says so at
    /// `dropTextPos`.
    Promise<> TakeVirtualItem(Item* virtualItem, const AdOptions* adOptions, Vector3 startDropPos,
                              Vector3 dropTextPos);
    Promise<> CraftElement(int collectionChipID, int craftItemIndex);
    Promise<> UseElement(int collectionChipID, int useItemIndex);
    /// After each of them.
    Event<> Updated;
};

/// For the badges that call the player to a collection.
class ChipCollectionCraftItemExtencion {
public:
    /// A step has its input, and its output is still needed.
    static bool CanCraft(const StaticChipCollection& collection);
    static bool CanUse(const StaticChipCollection& collection);
};
