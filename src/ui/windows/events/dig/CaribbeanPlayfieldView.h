#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "events/dig/UserTempleBase.h"

class CaribbeanBlockView;
class FieldItemTemplate;
class FieldItemView;
class FieldItemsListView;

/// The field of the dig: sand over the things that it hides. Its window makes the moves, and has them shown
/// when they were granted.
class CaribbeanPlayfieldView final : public Component {
    COMPONENT(CaribbeanPlayfieldView, Component)
public:
    /// Small fields are drawn larger.
    static float ScaleOf(Vector2Int size);

    Event<CaribbeanBlockView*> BlockClicked;

    /// The current field as it stands.
    void Init(UserTempleBase* dig, const std::vector<FieldItemTemplate*>& kinds);
    Promise<> OpenBlock(Ref<CaribbeanBlockView> block);
    /// The indexes of what lies open but is still in the ground.
    std::vector<int> FreeItems() const;
    /// They fly to their icons.
    Promise<> CollectItems(std::vector<int> found, Ref<FieldItemsListView> list);
    void DestroyAllBlocks();

    // Covered cells for the pointing hand; null where there is none.
    CaribbeanBlockView* GetRandomBlockForHint() const;
    CaribbeanBlockView* GetRandomBlockWithItemForHint() const;
    CaribbeanBlockView* BlockAt(Vector2Int cell) const;

private:
    /// Hides what lies wholly under sand: it would shine through while the window fades.
    void HideCoveredItems();
    Promise<> Fly(Ref<FieldItemView> item, Ref<FieldItemsListView> list, float riseTime);

    Ref<CaribbeanBlockView> _blockTemplate;
    Ref<FieldItemView> _itemTemplate;

    Keep<UserTempleBase> _dig;
    std::vector<Ref<CaribbeanBlockView>> _blocks; ///< still whole
    std::vector<Ref<FieldItemView>> _items;       ///< still in the ground
};
