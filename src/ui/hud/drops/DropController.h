#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Promise.h"
#include "engine/time/TweenSequence.h"

#include <optional>

class HUDController;
class IItemDropAnimated;
class Object;

/// How an object flies. Points are in its parent's space.
struct FlightPlan {
    bool needUp = false; ///< it hops aside before it sets off
    bool needRandTime = true;
    bool fades = false;       ///< it fades where it would set off
    float randomizeSpawn = 0; ///< it starts up to so far from its point
    float speedUp = 1;
    std::optional<Vector2> bezierControlPoint;
    std::optional<float> customDuration; ///< of the hop
};

/// What goes with stars that fly one after another.
struct StarFlight {
    std::optional<Vector2> destScale;
    Callback<> onDropStart; ///< for each star
    Callback<> onDropEnd;
    Ref<Component> target; ///< an IItemDropAnimated that each star lands on
    float speedUp = 1;
    /// The player has paid them already: the counter goes back up, and falls as each star leaves.
    bool needRemoveStars = false;
};

/// Lets rewards fly over everything to the part of the HUD that counts them. The player owns them before they
/// take off: a flight only keeps its amount out of the counter until it ends, however it ends.
///
/// Points are in the world; a start of zero is the middle of the screen. A target of zero means that there is
/// none: an item then fades where it is, and of coins only the sum is shown.
class DropController : public Counted {
public:
    static constexpr const char* TAG = "[DropController]";
    static constexpr float DROP_ITEM_UP_TIME = 0.4f, DROP_ITEM_UP_RND_AMPLITUDE = 0.1f;
    static constexpr float DROP_ITEM_TIME = 1, DROP_ITEM_RND_AMPLITUDE = 0.1f;
    static constexpr float MIN_DROP_LAY_TIME = 0.1f, MAX_DROP_LAY_TIME = 0.2f;

    /// The HUD's; null while there is none.
    static Ref<DropController> Current();
    /// Something in the top layer that belongs to the HUD, which windows cover.
    static void PutUnderWindows(Object* object);
    explicit DropController(HUDController* hud);

    // --- Items. Coins fly in piles: as many as suit their number, unless it is said. ---
    void DropItems(const std::vector<ItemCount>& items, Vector3 from = {}, bool needUp = false,
                   int moneyPiles = 0);
    void DropItem(const ItemCount& item, Vector3 from = {}, bool needUp = false, bool bonus = false,
                  int moneyPiles = 0);
    void DropItem(const ItemCount& item, Vector3 from, Vector3 to, bool needUp, bool bonus = false,
                  int moneyPiles = 0);
    /// The caller's own object flies, and is destroyed where it lands. Coins leave it where it is.
    void DropItemsWithTransform(const ItemCount& item, Object* object, Vector3 from, bool needUp = false);
    /// Gives the flight of each pile. Fake ones leave the counter alone.
    std::vector<Tween> DropSpecialMoney1(int count, int piles, Vector3 from, Vector3 to,
                                         bool showCurrency = true, bool isFake = false);
    /// Resolved a frame after the last star has landed; rejected when one of them is taken away.
    Promise<> DropSpecialStar(int count, Vector3 from, Vector3 to, const StarFlight& flight = {});

    // --- What is only seen ---
    /// Resolved when it lands, where it is destroyed.
    Promise<> DropClip(Object* clip, Vector3 from, Vector3 to, bool needUp = false);
    /// Over all windows.
    void DropText(const std::string& text);

    IItemDropAnimated* GetTargetObj(const Item* item) const;
    /// Zero without a target.
    Vector3 GetTargetPosition(const Item* item) const;

    /// Ends every flight where it is.
    void Free();

    static TweenSequence TweenTransform(Object* object, Vector2 from, Vector2 to,
                                        const FlightPlan& plan = {});
    /// What each pile carries; with `piles` below 1, as many as suit the count.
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
    /// Looks after an object until its flight is over.
    void Carry(const Flight& flight, bool isFake);
    void Pulse(const ItemCount& landed) const;

    Ref<HUDController> _hud;
    std::vector<Flight> _floatingItems;
};
