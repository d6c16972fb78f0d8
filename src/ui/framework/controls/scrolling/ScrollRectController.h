#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"
#include "engine/ui/PointerHandlers.h"

class BasicButton;
class ScrollRect;

/// Makes pages of a scroll view's items, which a list or a grid lays out: snaps to one, knows which one is
/// shown while people drag, and shows a button at each side as long as there is more on it.
///
/// Items are counted in slots: a grid's rows or columns are always taken as full.
class ScrollRectController : public Component, public DragHandler {
    COMPONENT(ScrollRectController, Component)
public:
    enum class ScrollType { Horizontal = 0, Vertical = 1 };

    int itemsCountToScroll = 1; ///< in one page step
    int itemsVisible = 1;       ///< at once
    float duration = 0.3f;
    bool hideBtn = true; ///< the buttons follow the pages

    int curPageIndex = 0;
    int maxPageIndex = 0;
    int curItemIndex = 0;

    /// With the scroll view's position, as shares, when the pages were worked out anew; see hideBtn.
    Event<Vector2> onValueChanged;
    /// When a drag or a snap begins and ends.
    Event<> onScrollStart;
    Event<> onScrollComplete;

    // Each is resolved when the content has arrived; never, when another one comes first. `needEvents`: with
    // the two events.
    Promise<> SnapToPage(int pageIndex, bool immediately = false, bool needEvents = true);
    Promise<> SnapToItem(int itemIndex, bool immediately = false, bool needEvents = true);
    Promise<> SnapToCoord(float coord, bool immediately = false, bool needEvents = true);
    Promise<> ScrollToPage(int page, bool immediately = false, bool needEvents = true) {
        return SnapToPage(page, immediately, needEvents);
    }
    Promise<> ScrollToItemIndex(int itemIndex, bool immediately = false, bool needEvents = true) {
        return SnapToItem(itemIndex, immediately, needEvents);
    }
    /// To the page on which the item is.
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
    float Passed() const; ///< how much of the content lies before the window
    bool Prepare();
    Promise<> MoveTo(float coord, bool immediately, bool needEvents);

    Ref<ScrollRect> scrollRect;
    Ref<BasicButton> leftBtn;
    Ref<BasicButton> rightBtn;
    ScrollType _type = ScrollType::Horizontal;
    Tween _tween;
};
