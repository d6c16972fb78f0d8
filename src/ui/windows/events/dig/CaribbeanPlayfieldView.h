#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "events/dig/UserTempleBase.h"

class CaribbeanBlockView;
class FieldItemTemplate;
class FieldItemView;
class FieldItemsListView;

/// The field of sand in the island party, with hidden fruit. This class shows the field and reports taps on
/// the sand: CaribbeanPartyWindow does the digging.
class CaribbeanPlayfieldView final : public Component {
    COMPONENT(CaribbeanPlayfieldView, Component)
public:
    /// The scale at which a field of `size` cells is drawn: larger for small fields.
    static float ScaleOf(Vector2Int size);

    Event<CaribbeanBlockView*> BlockClicked;

    /// Shows the event's current field, as far as the player has dug it up.
    void Init(UserTempleBase* dig, const std::vector<FieldItemTemplate*>& kinds);
    Promise<> OpenBlock(Ref<CaribbeanBlockView> block);
    /// The indexes of the fruits that lie free of sand, but that the player hasn't received yet.
    std::vector<int> FreeItems() const;
    /// Lets the found fruits fly to their icons in the list. Resolved when all have arrived.
    Promise<> CollectItems(std::vector<int> found, Ref<FieldItemsListView> list);
    void DestroyAllBlocks();

    // Functions that choose a random cell of sand, for the hint where to dig. Null if they find none.
    CaribbeanBlockView* GetRandomBlockForHint() const;
    CaribbeanBlockView* GetRandomBlockWithItemForHint() const;
    /// The sand over this cell. Null if there is none.
    CaribbeanBlockView* BlockAt(Vector2Int cell) const;

private:
    /// Hides the fruits that lie wholly under sand: they would shine through while the window fades.
    void HideCoveredItems();
    Promise<> Fly(Ref<FieldItemView> item, Ref<FieldItemsListView> list, float riseTime);

    Ref<CaribbeanBlockView> _blockTemplate;
    Ref<FieldItemView> _itemTemplate;

    Keep<UserTempleBase> _dig;
    std::vector<Ref<CaribbeanBlockView>> _blocks; ///< cells that are still covered
    std::vector<Ref<FieldItemView>> _items;       ///< fruits that are still in the ground
};
