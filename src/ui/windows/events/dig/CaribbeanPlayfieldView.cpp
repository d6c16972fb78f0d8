/*
 * Draws the current field as sand blocks over fruit and keeps both lists in step with the digging.
 * Init() builds them from the data. After a strike, the window calls FreeItems(), then
 * OpenBlock(), and then CollectItems() with the indexes it got. Those indexes are positions in the
 * field's item list, and they also select the icons in the recipe.
 */
#include "ui/windows/events/dig/CaribbeanPlayfieldView.h"

#include "config/SoundManager.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "ui/framework/windows/AbstractWindow.h"
#include "ui/windows/events/dig/CaribbeanBlockView.h"
#include "ui/windows/events/dig/FieldItemView.h"
#include "ui/windows/events/dig/FieldItemsListView.h"

COMPONENT_FIELDS(CaribbeanPlayfieldView, FIELD(_blockTemplate), FIELD(_itemTemplate));

float CaribbeanPlayfieldView::ScaleOf(Vector2Int size) {
    // A field of 5 by 5 gives 1.6 and is held at 1.5, 6 by 7 gives about 1.14, and 8 or more cells
    // on a side give 1. The extra 1 in max() prevents a division by zero.
    return std::clamp(8.f / static_cast<float>(std::max({size.x, size.y, 1})), 1.f, 1.5f);
}

void CaribbeanPlayfieldView::Init(UserTempleBase* dig, const std::vector<FieldItemTemplate*>& kinds) {
    _dig = dig;
    const LocalTempleField& field = *dig->CurrentField();
    const Vector2Int size{field.Width, field.Height};
    Owner()->SetSize(Vector2(size) * FieldItemView::CELL_SIZE);
    Owner()->SetScale(ScaleOf(size));

    // The loops only append. Before a new field, DestroyAllBlocks() must have emptied _blocks, and
    // CollectItems() must have taken the last fruit out of _items.
    for (int x = 0; x < size.x; ++x)
        for (int y = 0; y < size.y; ++y)
            if (!field.IsCellOpened(x, y))
                _blocks.emplace_back(CopyOfPrototype(_blockTemplate.Get()))
                    ->Init({x, y},
                           {nullptr, [this](CaribbeanBlockView* block) { BlockClicked.Raise(block); }});

    // item.ItemIndex selects the kind of fruit, while `i` becomes the index under which the fruit
    // is collected.
    for (int i = 0; i < std::ssize(field.Items); ++i)
        if (const LocalTempleItem& item = field.Items[i]; !item.IsTaken)
            _items.emplace_back(CopyOfPrototype(_itemTemplate.Get()))
                ->Init(*kinds.at(item.ItemIndex), item, i);
    // Needs both lists complete, because it looks for a block over each cell of each fruit.
    HideCoveredItems();
}

void CaribbeanPlayfieldView::HideCoveredItems() {
    // One uncovered cell is enough to show a fruit: of two cells, the dug one reveals it and sand
    // still hides the other.
    for (const auto& item : _items)
        item->Owner()->SetActive(std::ranges::any_of(item->Data.GetPositionsInField(),
                                                     [this](Vector2Int cell) { return !BlockAt(cell); }));
}

Promise<> CaribbeanPlayfieldView::OpenBlock(Ref<CaribbeanBlockView> block) {
    // The block leaves the list before its animation, so the fruit beneath is already visible
    // while the sand opens.
    std::erase_if(_blocks, [&](const auto& other) { return other.Get() == block.Get(); });
    HideCoveredItems();
    co_await block->Open(true);
}

void CaribbeanPlayfieldView::DestroyAllBlocks() {
    // The list is emptied at once, and the animations run on without being awaited.
    for (const auto& block : std::exchange(_blocks, {})) block->Open(false);
}

// --- Fruit that was found ---

std::vector<int> CaribbeanPlayfieldView::FreeItems() const {
    const LocalTempleField& field = *_dig->CurrentField();
    // Asks the data and not _blocks, because the block just struck is still in _blocks when
    // Harvest() calls this.
    const auto isOpen = [&](Vector2Int cell) { return field.IsCellOpened(cell.x, cell.y); };
    std::vector<int> free;
    for (const auto& item : _items)
        if (std::ranges::all_of(item->Data.GetPositionsInField(), isOpen))
            free.push_back(item->Data.ItemIndex);
    return free;
}

Promise<> CaribbeanPlayfieldView::CollectItems(std::vector<int> found, Ref<FieldItemsListView> list) {
    std::vector<Promise<>> flights;
    // Takes the whole list and puts back the fruits that were not found. Fly() gets its own
    // reference to each of the others.
    for (const auto& item : std::exchange(_items, {})) {
        // The rise takes 0.5 seconds for the first fruit, 0.7 for the second and 0.9 for the
        // third, so they set off one after another.
        if (std::ranges::count(found, item->Data.ItemIndex))
            flights.push_back(Fly(item, list, 0.5f + 0.2f * static_cast<float>(flights.size())));
        else
            _items.push_back(item);
    }
    co_await All(flights);
}

Promise<> CaribbeanPlayfieldView::Fly(Ref<FieldItemView> item, Ref<FieldItemsListView> list, float riseTime) {
    const Ref<FieldItemIconView> icon = list->GetFieldItemIconView(item->Data.ItemIndex);
    Game::Sound->PlaySoundCaribbeanCocktailPartCollect();
    // Collect() computes the landing scale without the field's own scale of up to 1.5, so the
    // fruit moves from the field to the window first.
    item->Owner()->MoveTo(Owner()->NearestAbove<AbstractWindow>()->Owner());
    co_await item->Collect(riseTime, icon->Owner()->Position());
    icon->SetTaken(true);
    Game::Sound->PlaySoundCaribbeanCocktailPartLanding();
    item->Owner()->Destroy(FieldItemIconView::FADE_TIME); // the fruit stays until its icon has faded in
}

// --- Hints ---

CaribbeanBlockView* CaribbeanPlayfieldView::BlockAt(Vector2Int cell) const {
    const auto block = std::ranges::find_if(_blocks, [&](const auto& one) { return one->Position == cell; });
    return block == _blocks.end() ? nullptr : block->Get();
}

CaribbeanBlockView* CaribbeanPlayfieldView::GetRandomBlockForHint() const {
    return Utils::RandomElement(_blocks).Get();
}

/// Returns the sand over a random cell of a fruit, if possible of one that covers two cells. Null if no fruit
/// is left, or if the player has dug up that cell already.
CaribbeanBlockView* CaribbeanPlayfieldView::GetRandomBlockWithItemForHint() const {
    if (_items.empty()) return nullptr;
    // Takes the first fruit of two cells, so the hint stays with the same fruit until it is
    // collected.
    const auto small = std::ranges::find_if(
        _items, [](const auto& item) { return item->Data.Size.x * item->Data.Size.y == 2; });
    const Ref<FieldItemView> item = small != _items.end() ? *small : Utils::RandomElement(_items);
    // If this cell is already dug up, the result is null and CheckHint() tries again at a later
    // tick.
    return BlockAt(Utils::RandomElement(item->Data.GetPositionsInField()));
}
