#pragma once

#include "config/items/ItemCount.h"
#include "core/UpCall.h"
#include "engine/core/Geometry.h"
#include "engine/core/Observable.h"
#include "engine/core/OrderedMap.h"

#include <map>
#include <set>
#include <span>

class HiddenRewards;
class UserData;

/// The player's number of each item. For a timed item, the number is the time stamp at which it ends.
///
/// The numbers that the HUD shows lack rewards that a window still presents (see `HiddenRewards`) or that are
/// flying to the HUD (see `OnDropStart`).
class UserItems : public Counted {
public:
    explicit UserItems(UserData* user);

    // --- The numbers that the HUD shows; 0 for an unknown item ---

    std::int64_t operator[](int itemId) const;
    std::int64_t operator[](const Item* item) const;
    std::int64_t operator[](std::string_view code) const;
    int Money1() const;
    int Stars() const;
    /// The number of this item that the HUD shows, as an observable value. The pointer is valid as long as
    /// this object exists. Null if `item` is null.
    Observable<std::int64_t>* GetReactiveProperty(const Item* item);
    Observable<std::int64_t>* ReactiveMoney1();
    Observable<std::int64_t>* ReactiveStars();
    /// Raised after the player's numbers of items were set.
    Event<> Updated;

    // --- With `real`, numbers that include the rewards which the HUD doesn't show yet ---

    std::int64_t GetCount(int itemId, bool real) const;
    std::int64_t GetCount(const Item* item, bool real) const;
    std::int64_t GetCountWithDroped(int itemId) const { return GetCount(itemId, true); }
    int GetDropedCount(int itemId) const;
    int GetDropedCount(const Item* item) const;

    bool HasActiveUnlimitedLevelBoosts() const;
    Promise<> ItemUse(const Item* item, int count);

    // --- Animations of rewards; they don't change what the player owns ---

    /// Hides a flying item from its counter until `OnDropFinish` is called. If a `HiddenRewards` object hides
    /// the item, call this function inside its `LetFly`.
    void OnDropStart(const ItemCount& flying);
    void OnDropFinish(const ItemCount& landed);
    bool IsAnyDropInFlight() const { return _flights > 0; }
    /// Resolved when no item flies to the HUD any more.
    Promise<> WhenAllLanded();
    Event<const ItemCount&> OnDropStartEvent;
    Event<const ItemCount&> OnDropFinishEvent;
    Event<> OnAllDropFinishEvent;
    void LogAllForDebug() const;

    /// Lets items that the player already owns fly to the HUD. They start at `from`, or at the screen's
    /// centre if `from` is the zero point.
    static inline ScreenCall<void(const std::vector<ItemCount>& items, Vector3 from, bool needUp)> DropItems;

    // --- Changes of the player's numbers; these functions save nothing ---

    void Set(int itemId, std::int64_t value);
    void Update(const OrderedMap<int, std::int64_t>& items);
    /// Takes a rewarded item out of `_firsts`, because the player may already have had one.
    void OnGranted(int itemId) { _firsts.erase(itemId); }
    /// Sets the player's number of an item to `count`. `change` is how much was added, or taken if it is
    /// negative.
    void OnChanged(int itemId, std::int64_t change, std::int64_t count);
    /// Adds these items to the player's numbers. An item that gives time prolongs its timed item.
    void AddItems(std::span<const ItemCount> items);
    void RemoveItems(std::span<const ItemCount> items);

private:
    friend class HiddenRewards;
    using Amounts = OrderedMap<int, int>;
    struct Entry {
        std::int64_t owned = 0;
        Observable<std::int64_t> shown;
    };

    /// Takes at most `amount` of an item out of `from`, and returns how much was taken.
    static int TakeOut(Amounts& from, int itemId, int amount);
    /// Returns what to hide from the HUD's counters for this reward: an item's id, and an amount.
    std::pair<int, int> AmountToHide(const ItemCount& reward) const;
    void Show(int itemId);
    /// Adds to the player's number of an item, or takes from it if `count` is negative.
    void Add(const Item* item, int count);

    const Ref<UserData> _user;
    std::map<int, Entry> _items;
    Amounts _flying;
    int _flights = 0;
    std::map<int, Amounts> _waiting; ///< the amounts that each `HiddenRewards` object hides, by its number
    int _lastHold = 0;
    int _departing = 0;    ///< the number of the `HiddenRewards` object whose `LetFly` is running, or 0
    std::set<int> _firsts; ///< items of which the player has just got the first one
};
