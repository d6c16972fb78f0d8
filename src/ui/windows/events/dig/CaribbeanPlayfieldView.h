#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "events/dig/UserTempleBase.h"

class CaribbeanBlockView;
class FieldItemTemplate;
class FieldItemView;
class FieldItemsListView;

/// The field of the dig: sand over the things that it hides. It makes the moves, and changes on the screen
/// only after they were granted.
class CaribbeanPlayfieldView final : public Component {
    COMPONENT(CaribbeanPlayfieldView, Component)
public:
    /// Small fields are drawn larger.
    static float ScaleOf(Vector2Int size);

    Event<CaribbeanBlockView*> BlockClicked;

    /// The current field as it stands.
    void Init(UserTempleBase* dig, const std::vector<FieldItemTemplate*>& kinds);
    /// Rejected, with the cell as it was, when the move is refused.
    Promise<> OpenBlock(Ref<CaribbeanBlockView> block);
    /// What lies free flies to its icon. Gives their indexes when all have landed.
    Promise<std::vector<int>> CheckCollected(Ref<FieldItemsListView> list);
    void DestroyAllBlocks();

    // Covered cells for the pointing hand; null where there is none.
    CaribbeanBlockView* GetRandomBlockForHint() const;
    CaribbeanBlockView* GetRandomBlockWithItemForHint() const;
    CaribbeanBlockView* BlockAt(Vector2Int cell) const;

private:
    bool CanCollectFieldItem(const FieldItemView& item) const;
    Promise<> Fly(Ref<FieldItemView> item, Ref<FieldItemsListView> list, float riseTime);

    Ref<CaribbeanBlockView> _blockTemplate;
    Ref<FieldItemView> _itemTemplate;

    Keep<UserTempleBase> _dig;
    int _currentFieldIndex = -1;
    std::vector<Ref<CaribbeanBlockView>> _blocks; ///< still whole
    std::vector<Ref<FieldItemView>> _items;       ///< still in the ground
};
