#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Promise.h"
#include "engine/time/TweenSequence.h"

#include <optional>

class HUDController;
class IItemDropAnimated;
class Object;

/// Options for the flight of an object. Positions are in the local space of the object's parent.
struct FlightPlan {
    bool needUp = false; ///< the object first hops a short way aside
    bool needRandTime = true;
    bool fades = false;       ///< the object fades out instead of flying to a target
    float randomizeSpawn = 0; ///< greatest random offset of the start, on each axis
    float speedUp = 1;
    std::optional<Vector2> bezierControlPoint;
    std::optional<float> customDuration; ///< seconds of the hop that `needUp` adds
};

/// Options for the flight of stars, which set off one after another.
struct StarFlight {
    std::optional<Vector2> destScale;
    Callback<> onDropStart; ///< called as each star sets off
    Callback<> onDropEnd;
    Ref<Component> target; ///< an IItemDropAnimated that is told when each star lands
    float speedUp = 1;
    /// True if the player has already paid with these stars. The counter then still includes them at first,
    /// and falls as each star sets off.
    bool needRemoveStars = false;
};

/// Lets rewards fly to the counter, button or tab that stands for them. The player owns the rewards before
/// they set off: the counter only hides them until the flight ends or is cut off.
///
/// Positions of type Vector3 are in world space. DropItem and DropItems start in the middle of the screen if
/// `from` is zero. If the target is zero, an item fades out; for coins, only their sum is shown.
class DropController : public Counted {
public:
    static constexpr const char* TAG = "[DropController]";
    static constexpr float DROP_ITEM_UP_TIME = 0.4f, DROP_ITEM_UP_RND_AMPLITUDE = 0.1f;
    static constexpr float DROP_ITEM_TIME = 1, DROP_ITEM_RND_AMPLITUDE = 0.1f;
    static constexpr float MIN_DROP_LAY_TIME = 0.1f, MAX_DROP_LAY_TIME = 0.2f;

    /// The HUD's controller for flying rewards. Null while the HUD has no content.
    static Ref<DropController> Current();
    /// Puts an object of the HUD's top layer below all windows, in the drawing order.
    static void PutUnderWindows(Object* object);
    explicit DropController(HUDController* hud);

    // --- Items. If `moneyPiles` is 0, the number of piles of coins depends on the sum. ---
    void DropItems(const std::vector<ItemCount>& items, Vector3 from = {}, bool needUp = false,
                   int moneyPiles = 0);
    void DropItem(const ItemCount& item, Vector3 from = {}, bool needUp = false, bool bonus = false,
                  int moneyPiles = 0);
    void DropItem(const ItemCount& item, Vector3 from, Vector3 to, bool needUp, bool bonus = false,
                  int moneyPiles = 0);
    /// Lets the caller's object fly to the item's counter, button or tab, and destroys the object there. For
    /// coins, piles of coins fly instead, and the object stays.
    void DropItemsWithTransform(const ItemCount& item, Object* object, Vector3 from, bool needUp = false);
    /// Lets coins fly in piles, and gives the tween of each pile. With `isFake` the player's counter of coins
    /// doesn't change.
    std::vector<Tween> DropSpecialMoney1(int count, int piles, Vector3 from, Vector3 to,
                                         bool showCurrency = true, bool isFake = false);
    /// Lets stars fly, which set off one after another. Resolved one frame after the last star has landed;
    /// rejected if a star is destroyed on its way.
    Promise<> DropSpecialStar(int count, Vector3 from, Vector3 to, const StarFlight& flight = {});

    // --- Effects that carry no reward ---
    /// Lets an object fly to `to`, and destroys it there. Resolved at that moment.
    Promise<> DropClip(Object* clip, Vector3 from, Vector3 to, bool needUp = false);
    /// Shows a text that floats away above all windows.
    void DropText(const std::string& text);

    IItemDropAnimated* GetTargetObj(const Item* item) const;
    /// The world position to which a reward of this item flies. Zero if the item has no target now.
    Vector3 GetTargetPosition(const Item* item) const;

    /// Cuts off all flights of rewards that are under way.
    void Free();

    static TweenSequence TweenTransform(Object* object, Vector2 from, Vector2 to,
                                        const FlightPlan& plan = {});
    /// Splits a sum of coins into piles, and gives the number of coins in each. If `piles` is below 1, the
    /// number of piles depends on the sum.
    static std::vector<int> SplitIntoPiles(int count, int piles);

private:
    struct Flight {
        Ref<Object> object;
        ItemCount cargo;
        Tween tween;
    };

    Object* Layer() const;
    Vector2 InLayer(Vector3 world) const;
    Tween FlyPile(const ItemCount& coins, Vector2 from, Vector2 to, bool isFake);
    void Flash(const Object& pile) const;
    Tween FlyStar(const ItemCount& star, Vector2 from, Vector2 to, const StarFlight& flight);
    void FlyView(const ItemCount& item, Object* view, Vector3 from, Vector3 to, bool needUp);
    /// Hides the flight's items from the player's counters until the flight ends, and then destroys the
    /// flying object. With `isFake`, the counters don't change.
    void Carry(const Flight& flight, bool isFake);
    void Pulse(const ItemCount& landed) const;

    Ref<HUDController> _hud;
    std::vector<Flight> _floatingItems;
};
