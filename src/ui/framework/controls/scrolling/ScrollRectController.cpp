/*
 * Turns page and item numbers into positions of the scrolled content, and back. The snap functions
 * first call Prepare, which ends an earlier movement and rebuilds the layout, then work out a
 * distance from the content's beginning and leave the movement to MoveTo. In the other direction,
 * UpdateScrollBtns derives the present item and page from the real position whenever the
 * ScrollRect reports a change. The page buttons start from these values, so they also work after
 * the player has dragged the content.
 */
#include "ui/framework/controls/scrolling/ScrollRectController.h"

#include "engine/ui/GridGroup.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/ListGroup.h"
#include "engine/ui/ScrollRect.h"
#include "ui/framework/controls/buttons/BasicButton.h"

#include <algorithm>
#include <cmath>

COMPONENT_FIELDS(ScrollRectController, FIELD(scrollRect).Optional(), FIELD(leftBtn).Optional(),
                 FIELD(rightBtn).Optional(), FIELD(itemsCountToScroll), FIELD(itemsVisible), FIELD(duration),
                 FIELD(hideBtn));

static float Along(ScrollRectController::ScrollType type, Vector2 v) {
    return type == ScrollRectController::ScrollType::Vertical ? v.y : v.x;
}

void ScrollRectController::OnCreated() {
    // The page calculations divide by this number, so a 0 from the template becomes 1.
    itemsCountToScroll = std::max(itemsCountToScroll, 1);
    if (!scrollRect) scrollRect = Get<ScrollRect>();
    if (!scrollRect || !scrollRect->Content()) return;
    const Object* content = scrollRect->Content();
    const auto* grid = content->Get<GridGroup>();
    // A grid with a fixed number of columns grows downwards, so it scrolls vertically like a
    // VerticalGroup.
    if (content->Get<VerticalGroup>() || (grid && grid->Fixed() == GridGroup::Constraint::FixedColumns))
        _type = ScrollType::Vertical;
    scrollRect->Changed.Add(this, [this](Vector2) { UpdateScrollBtns(); });
}

void ScrollRectController::OnStart() {
    if (leftBtn) leftBtn->SetOnClick(this, [this] { prevPage(); });
    if (rightBtn) rightBtn->SetOnClick(this, [this] { nextPage(); });
    // The first page state is calculated from the content's length, so the layout must be up to
    // date before.
    if (scrollRect && scrollRect->Content()) Layouts::RebuildNow(scrollRect->Content());
    UpdateScrollBtns();
}

// --- Sizes and positions ---

int ScrollRectController::RowsColumns() const {
    // Counts the items side by side across the scrolling direction. A plain list or a flexible
    // grid has 1.
    const auto* grid = scrollRect->Content()->Get<GridGroup>();
    return grid && grid->Fixed() != GridGroup::Constraint::Flexible ? std::max(grid->ConstraintCount(), 1)
                                                                    : 1;
}

// Rounds to the nearest number of full lines: 8 items with 3 across are 2.67 lines, so 3 lines or
// 9 slots.
int ScrollRectController::Slots(int items) const {
    const int across = RowsColumns();
    return static_cast<int>(std::nearbyint(static_cast<float>(items) / static_cast<float>(across))) * across;
}

int ScrollRectController::AllSlots() const {
    return Slots(static_cast<int>(scrollRect->Content()->ChildCount()));
}

float ScrollRectController::Spacing() const {
    const Object* content = scrollRect->Content();
    if (const auto* grid = content->Get<GridGroup>()) return Along(_type, grid->Spacing());
    const auto* list = content->Get<ListGroup>();
    return list ? list->Spacing() : 0;
}

float ScrollRectController::Length(const Object* object) const {
    return Along(_type, object->Size());
}

// Grows as the content moves up or left, and is negative while the content is pulled past its
// beginning.
float ScrollRectController::Passed() const {
    const Rect content = scrollRect->ContentBounds();
    const Rect view = scrollRect->View();
    return _type == ScrollType::Vertical ? content.Top() - view.Top() : view.x - content.x;
}

// --- Snapping ---

bool ScrollRectController::Prepare() {
    if (!scrollRect || !scrollRect->Content()) return false;
    _tween.Kill();
    scrollRect->Stop();
    Layouts::RebuildNow(scrollRect->Content());
    // SnapToPage and SnapToItem divide by the number of slots, so an empty list must stop here.
    return AllSlots() > 0;
}

Promise<> ScrollRectController::MoveTo(float coord, bool immediately, bool needEvents) {
    const float longest = Length(scrollRect->Content()) - Length(scrollRect->Viewport());
    // The target stays between the beginning and the last position that fills the view. With
    // content of 1000, a view of 300 and `coord` 800, it is 700; if 200 have passed, 500 remain.
    // Content shorter than the view goes to 0.
    const float way = std::clamp(coord, 0.f, std::max(longest, 0.f)) - Passed();
    const Vector2 step = _type == ScrollType::Vertical ? Vector2{0, way} : Vector2{-way, 0};
    Object* content = scrollRect->Content();
    const Promise<> arrived = Promise<>::Pending();
    if (needEvents) onScrollStart.Raise();
    const Vector2 from = content->AnchoredPosition();
    _tween = Tween::Value(content, from, from + step, immediately ? 0 : duration, [content](Vector2 place) {
                 content->SetAnchoredPosition(place);
             }).Tie(this);
    _tween.OnComplete(this, [this, needEvents, arrived] {
        if (needEvents) onScrollComplete.Raise();
        arrived.ResolveOnce();
    });
    return arrived;
}

Promise<> ScrollRectController::SnapToPage(int pageIndex, bool immediately, bool needEvents) {
    if (!Prepare()) return Promise<>::Resolved();
    const int slots = AllSlots();
    // The last pages begin early enough to fill the view: with 10 slots, 3 visible and steps of 4,
    // page 2 begins at item 7, not 8. A negative result is raised to 0 by MoveTo.
    int item = std::min(pageIndex * itemsCountToScroll, slots - itemsVisible);
    if (item > 0 && item == curItemIndex) {
        // Near the end of the list, two neighbouring pages can begin at the same item. If the content is
        // already there, a step to a neighbouring page goes one page further.
        if (pageIndex == curPageIndex + 1)
            ++pageIndex;
        else if (pageIndex == curPageIndex - 1)
            --pageIndex;
        // With 8 slots, 5 visible and steps of 2, pages 2 and 3 both begin at item 3, so a step
        // back from page 3 goes to page 1, at item 2. A start too near the end is limited by
        // MoveTo.
        item = pageIndex * itemsCountToScroll;
    }
    curPageIndex = pageIndex;
    // The gaps are one fewer than the items, so one more spacing makes all shares equal. Ten items
    // of 90 with gaps of 10 have 990 + 10, so item 3 begins at 300.
    const float length = Length(scrollRect->Content()) + Spacing();
    return MoveTo(length * static_cast<float>(item) / static_cast<float>(slots), immediately, needEvents);
}

Promise<> ScrollRectController::SnapToItem(int itemIndex, bool immediately, bool needEvents) {
    if (!Prepare()) return Promise<>::Resolved();
    const int slots = AllSlots();
    const int item = std::min(itemIndex, slots - itemsVisible);
    const float length = Length(scrollRect->Content()) + Spacing();
    return MoveTo(length * static_cast<float>(item) / static_cast<float>(slots), immediately, needEvents);
}

Promise<> ScrollRectController::SnapToCoord(float coord, bool immediately, bool needEvents) {
    return Prepare() ? MoveTo(coord, immediately, needEvents) : Promise<>::Resolved();
}

Promise<> ScrollRectController::ScrollToItemIndexPage(int itemIndex, bool immediately, bool needEvents) {
    return SnapToPage(itemIndex / itemsCountToScroll, immediately, needEvents);
}

// At item 7 with steps of 3, (7 - 1) / 3 leads to page 2, which begins at item 6; from item 6 it
// leads to page 1.
void ScrollRectController::prevPage() {
    // Not `curPageIndex - 1`: at the end of the list, `curPageIndex` is the last page, even if the first
    // visible item belongs to an earlier one.
    SnapToPage(std::max(curItemIndex - 1, 0) / itemsCountToScroll);
}

void ScrollRectController::nextPage() {
    // Between two pages, the next boundary is the target: item 4 with steps of 3 leads to page 2,
    // at item 6.
    const bool betweenPages = curItemIndex % itemsCountToScroll;
    const int page = betweenPages ? curItemIndex / itemsCountToScroll + 1 : curPageIndex + 1;
    SnapToPage(std::min(page, maxPageIndex));
}

// --- The present page ---

void ScrollRectController::UpdateScrollBtns() {
    if (!scrollRect || !scrollRect->Content()) return;
    const auto& children = scrollRect->Content()->Children();
    const int slots = Slots(
        static_cast<int>(std::ranges::count_if(children, [](auto& child) { return child->ActiveSelf(); })));
    // With 10 slots, 3 visible and steps of 4, this is 3, and the last page is 7 / 4 rounded up,
    // so 2.
    const int shared = (itemsCountToScroll + itemsVisible) / 2;
    maxPageIndex = static_cast<int>(
        std::ceil(static_cast<float>(slots - shared) / static_cast<float>(itemsCountToScroll)));
    const float length = Length(scrollRect->Content()) + Spacing();
    // Reverses the calculation of the snap functions: 300 of 1000 with 10 slots is item 3.
    // Rounding means that an item more than half passed no longer counts as the first.
    curItemIndex =
        length > 0 ? static_cast<int>(std::nearbyint(static_cast<float>(slots) * Passed() / length)) : 0;
    const int page = static_cast<int>(
        std::floor(static_cast<float>(curItemIndex) / static_cast<float>(itemsCountToScroll)));
    curPageIndex = std::clamp(page, 0, std::max(maxPageIndex, 0));
    // The last page's first item may never reach the beginning of the view, so the page counts as
    // reached once the last slot is visible. Otherwise the right button would stay.
    if (slots <= curItemIndex + itemsVisible) curPageIndex = maxPageIndex;
    if (!hideBtn) return;
    if (rightBtn) rightBtn->Owner()->SetActive(curPageIndex < maxPageIndex);
    if (leftBtn) leftBtn->Owner()->SetActive(curItemIndex > 0);
    onValueChanged.Raise(scrollRect->Position());
}
