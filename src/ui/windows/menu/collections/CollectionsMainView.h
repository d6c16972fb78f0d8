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

/// The open collections: a tab for each bomb and one for the recipes, the time that the shown bomb stays
/// stronger, and the shows of making and of using one. It is set up when it is first seen.
class CollectionsMainView final : public Component {
    COMPONENT(CollectionsMainView, Component)

public:
    static constexpr int TAB_REQUEST_ID = -1;
    static constexpr const char* LOCK_KEY = "CollectionsMainView";

    /// The strongest of the running items that make upgrades last longer, or null.
    static const Item* GetMulty();

    void OnShow();
    /// By the collection's place in the table.
    void OnTabClick(int collectionID);
    /// Of the collection that takes this piece, or null.
    CollectionsScreenTab* TabOf(const Item& piece) const;

    Ref<CollectionsMainCraft> CraftTab;
    /// The last shows, from the tap on.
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
    /// A copy over the image, with a trail.
    Object* LiftCopy(const Image* image, Object* layer) const;

    Ref<CollectionsMainRequest> _requestTab;
    Ref<CollectionsScreenTab> _tabTemplate, _requestTabButton;
    Ref<Object> _timerContainer;
    Ref<Text> _timerText;
    Ref<Image> _timerItem;
    Ref<Object> _frame2Col, _frame3Col, _multyRect;
    Template _particlesTrail, _particlesBoom;

    PrototypeList<CollectionsScreenTab> _tabButtons;
    int _collectionID = -1; ///< stays while the recipes are shown
    const Item* _timedItem = nullptr;
};
