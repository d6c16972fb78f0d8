#pragma once

#include "engine/core/Promise.h"
#include "engine/data/Template.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/windows/menu/collections/CollectionsScreenTab.h"

class CollectionsMainCraft;
class CollectionsMainRequest;
class CollectionsScreenItem;
class Item;
class Text;

/// The content of the menu's tab in which bombs are upgraded. Has a tab of its own for each kind of bomb, and
/// one for pieces from the team.
class CollectionsMainView final : public Component {
    COMPONENT(CollectionsMainView, Component)

public:
    static constexpr int TAB_REQUEST_ID = -1;
    static constexpr const char* LOCK_KEY = "CollectionsMainView";

    /// The strongest active item that makes upgrades last longer, or null if there is none.
    static const Item* GetMulty();

    void OnShow();
    /// Selects the tab of the collection with this index. TAB_REQUEST_ID selects the tab for pieces from the
    /// team.
    void OnTabClick(int collectionID);
    /// The tab of the collection that uses or makes this item, or null if there is none.
    CollectionsScreenTab* TabOf(const Item& piece) const;

    Ref<CollectionsMainCraft> CraftTab;
    /// Pending while a bomb is being made or used, from the player's tap to the end of the animation.
    Promise<> CraftAnim = Promise<>::Resolved(), UseAnim = Promise<>::Resolved();

private:
    void Init();
    int ShownChipType() const;
    void UpdateTimer();

    Promise<> Craft(Ref<CollectionsScreenItem> cell, int recipe);
    Promise<> ShowCraftAnim(int recipe, Ref<CollectionsScreenItem> cell, std::vector<Image*> pieces);
    Promise<> Use(Ref<CollectionsScreenItem> cell, int recipe);
    Promise<> ShowUseAnim(Ref<CollectionsScreenItem> cell);
    Promise<> FlyMultiplier(const Item* multiplier, std::int64_t seconds);
    /// Creates a copy of the image at the same position on the screen, with a trail of particles.
    Object* LiftCopy(const Image* image, Object* layer) const;

    Ref<CollectionsMainRequest> _requestTab;
    Ref<CollectionsScreenTab> _tabTemplate, _requestTabButton;
    Ref<Object> _timerContainer;
    Ref<Text> _timerText;
    Ref<Image> _timerItem;
    Ref<Object> _frame2Col, _frame3Col, _multyRect;
    Template _particlesTrail, _particlesBoom;

    PrototypeList<CollectionsScreenTab> _tabButtons;
    int _collectionID = -1; ///< index of the collection that was selected last
    const Item* _timedItem = nullptr;
};
