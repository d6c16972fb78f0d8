#pragma once

#include "config/items/ItemCount.h"
#include "core/UpCall.h"
#include "engine/core/Geometry.h"
#include "engine/core/Observable.h"
#include "engine/core/OrderedMap.h"

#include <map>
#include <set>
#include <span>

class HeldItems;
class UserData;

/// What the player holds, by item. For timed items the value is the second at which they run out.
///
/// Counts change when an answer is applied, and only then. What is read here is what the player sees: the
/// count without what is still being presented, in a window (HeldItems) or in the air (OnDropStart).
class UserItems : public Counted {
public:
    explicit UserItems(UserData* user);

    // --- As shown; 0 for what is unknown ---

    std::int64_t operator[](int itemId) const;
    std::int64_t operator[](const Item* item) const;
    std::int64_t operator[](std::string_view code) const;
    int Money1() const;
    int Stars() const;
    /// Made with 0 when it is missing; null for no item. Lives as long as this object.
    Observable<std::int64_t>* GetReactiveProperty(const Item* item);
    Observable<std::int64_t>* ReactiveMoney1();
    Observable<std::int64_t>* ReactiveStars();
    /// After every single count that was set.
    Event<> Updated;

    // --- With `real`, also what hasn't landed yet ---

    std::int64_t GetCount(int itemId, bool real) const;
    std::int64_t GetCount(const Item* item, bool real) const;
    std::int64_t GetCountWithDroped(int itemId) const { return GetCount(itemId, true); }
    int GetDropedCount(int itemId) const;
    int GetDropedCount(const Item* item) const;

    bool HasActiveUnlimitedLevelBoosts() const;
    Promise<> ItemUse(const Item* item, int count);

    // --- Presenting; none of it changes what the player owns ---

    /// Every start needs its finish. What is held back flies by HeldItems::LetFly.
    void OnDropStart(const ItemCount& flying);
    void OnDropFinish(const ItemCount& landed);
    bool IsAnyDropInFlight() const { return _flights > 0; }
    /// At once while nothing flies.
    Promise<> WhenAllLanded();
    Event<const ItemCount&> OnDropStartEvent;
    Event<const ItemCount&> OnDropFinishEvent;
    Event<> OnAllDropFinishEvent;
    void LogAllForDebug() const;

    /// Lets items that the player owns already fly to the HUD; from the screen's centre for the zero point.
    static inline ScreenCall<void(const std::vector<ItemCount>& items, Vector3 from, bool needUp)> DropItems;

    // --- For answers alone: nothing of this is saved ---

    void Set(int itemId, std::int64_t value);
    void Update(const OrderedMap<int, std::int64_t>& items);
    /// Before OnChanged, and also when nothing changes: a first one that was never presented is old now.
    void OnGranted(int itemId) { _firsts.erase(itemId); }
    /// The saved profile has `count` now, after a change by `change`.
    void OnChanged(int itemId, std::int64_t change, std::int64_t count);
    /// Time prolongs its timed item, from now if that has run out; "live_add" goes to the lives.
    void AddItems(std::span<const ItemCount> items);
    void RemoveItems(std::span<const ItemCount> items);

private:
    friend class HeldItems;
    using Amounts = OrderedMap<int, int>;
    struct Entry {
        std::int64_t owned = 0;
        Observable<std::int64_t> shown;
    };

    /// Gives how much of it was there.
    static int TakeOut(Amounts& from, int itemId, int amount);
    /// Under which item, and by how much, a reward is kept from the screen.
    std::pair<int, int> AmountToHide(const ItemCount& reward) const;
    void Show(int itemId);
    /// As the saved profile counts it.
    void Add(const Item* item, int count);

    const Ref<UserData> _user;
    std::map<int, Entry> _items;
    Amounts _flying;
    int _flights = 0;
    std::map<int, Amounts> _waiting; ///< by the number of their HeldItems
    int _lastHold = 0;
    int _departing = 0;    ///< the number of those that fly off right now
    std::set<int> _firsts; ///< the player has just got their first, and hasn't seen it land
};
