#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"
#include "engine/ui/PointerHandlers.h"

class BasicButton;
class ScrollRect;

/// Divides the items of a scroll view into pages. Scrolls to a page, and shows a button at each end while
/// there are more pages in that direction.
class ScrollRectController : public Component, public DragHandler {
    COMPONENT(ScrollRectController, Component)
public:
    enum class ScrollType { Horizontal = 0, Vertical = 1 };

    int itemsCountToScroll = 1; ///< how many items a page step scrolls by
    int itemsVisible = 1;       ///< how many items are visible at once
    float duration = 0.3f;
    bool hideBtn = true; ///< true to hide a button if there are no more pages in its direction

    int curPageIndex = 0;
    int maxPageIndex = 0;
    int curItemIndex = 0;

    /// Raised after the present page has been calculated, with the ScrollRect's `Position`. Never raised if
    /// `hideBtn` is false.
    Event<Vector2> onValueChanged;
    /// Raised when the player begins to drag, or when one of the functions below begins to scroll the
    /// content. `onScrollComplete` is raised when the player lets go, or when the content has arrived.
    Event<> onScrollStart;
    Event<> onScrollComplete;

    // These functions scroll the content, and their promises are resolved when it has arrived. If another
    // call interrupts the scrolling, the promise stays pending. Without `needEvents`, `onScrollStart` and
    // `onScrollComplete` aren't raised.
    Promise<> SnapToPage(int pageIndex, bool immediately = false, bool needEvents = true);
    Promise<> SnapToItem(int itemIndex, bool immediately = false, bool needEvents = true);
    Promise<> SnapToCoord(float coord, bool immediately = false, bool needEvents = true);
    Promise<> ScrollToPage(int page, bool immediately = false, bool needEvents = true) {
        return SnapToPage(page, immediately, needEvents);
    }
    Promise<> ScrollToItemIndex(int itemIndex, bool immediately = false, bool needEvents = true) {
        return SnapToItem(itemIndex, immediately, needEvents);
    }
    /// Scrolls to the page that contains the item.
    Promise<> ScrollToItemIndexPage(int itemIndex, bool immediately = false, bool needEvents = true);
    void prevPage();
    void nextPage();

    void UpdateScrollBtns();
    void SetItemsVisible(int count) { itemsVisible = count; }
    ScrollRect* Scroll() const { return scrollRect; }

    void OnCreated() override;
    void OnStart() override;
    void OnDestroyed() override { _tween.Kill(); }
    void OnDragBegin(const PointerEvent&) override { onScrollStart.Raise(); }
    void OnDragEnd(const PointerEvent&) override { onScrollComplete.Raise(); }

private:
    int RowsColumns() const;
    int Slots(int items) const;
    int AllSlots() const;
    float Spacing() const;
    float Length(const Object* object) const;
    float Passed() const; ///< the length of the content that is scrolled out of sight at its beginning
    bool Prepare();
    Promise<> MoveTo(float coord, bool immediately, bool needEvents);

    Ref<ScrollRect> scrollRect;
    Ref<BasicButton> leftBtn;
    Ref<BasicButton> rightBtn;
    ScrollType _type = ScrollType::Horizontal;
    Tween _tween;
};
