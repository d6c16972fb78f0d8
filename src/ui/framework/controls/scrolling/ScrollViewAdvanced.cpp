/*
 * Shows long lists with few views. Init gives each data element a placeholder, which keeps its
 * place in the layout, and Check gives a view only to placeholders inside the window. Changes of
 * the ScrollRect merely set a flag, so that OnLateUpdate checks at most once per frame. Hide puts
 * views into `_spare`, and Show takes them from there before it copies the template, so a view can
 * show different elements in turn.
 */
#include "ui/framework/controls/scrolling/ScrollViewAdvanced.h"

#include "engine/ui/Layouts.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/ScrollSnap.h"

COMPONENT_FIELDS(ScrollItemViewContent);
COMPONENT_FIELDS(ScrollViewAdvanced, FIELD(scrollContent), FIELD(containerTemplate), FIELD(contentTemplate));

ScrollViewAdvanced* ScrollItemViewContent::Scroll() {
    // The list is looked up once and kept. A search without success is repeated at the next call.
    if (!_scroll) _scroll = Owner()->NearestAbove<ScrollViewAdvanced>();
    return _scroll;
}

void ScrollViewAdvanced::OnCreated() {
    _scroll = Get<ScrollRect>();
    if (!_scroll) return;
    if (!scrollContent) scrollContent = _scroll->Content();
    _scroll->Changed.Add(this, [this](Vector2) { _changed = true; });
    SetTemplates(containerTemplate, contentTemplate);
}

void ScrollViewAdvanced::SetTemplates(Object* container, ScrollItemViewContent* content) {
    containerTemplate = container;
    contentTemplate = content;
    if (container) container->SetActive(false);
    if (content) content->Owner()->SetActive(false);
}

void ScrollViewAdvanced::Init(const List& data, Counted* container) {
    _owner = container;
    Clear();
    if (!scrollContent || !containerTemplate) return;
    _items.reserve(data.size());
    for (const Keep<Counted>& element : data) {
        Object* place = Object::Copy(containerTemplate, scrollContent);
        place->SetActive(true);
        _items.push_back({element, place, nullptr});
    }
    // Check compares the placeholders with the window, so they need their final places first.
    Layouts::RebuildNow(scrollContent);
    // ScrollSnap takes the placeholders as its panels, and arranges them.
    if (auto* snap = Get<ScrollSnap>()) snap->SetUp();
    Check();
}

// Views on show lie below their placeholders and go with them, so only the spare ones are
// destroyed separately.
void ScrollViewAdvanced::Clear() {
    for (const auto& view : _spare)
        if (view) view->Owner()->Destroy();
    for (const Item& item : _items) {
        if (!item.place) continue;
        // Hidden at once, so that an old placeholder doesn't show beside the new ones until it is
        // destroyed.
        item.place->SetActive(false);
        item.place->Destroy();
    }
    _spare.clear();
    _items.clear();
}

void ScrollViewAdvanced::OnLateUpdate() {
    if (std::exchange(_changed, false)) Check();
}

/// First frees the views of items that have scrolled out, then gives views to items that have scrolled in.
void ScrollViewAdvanced::Check() {
    if (!_scroll || !scrollContent) return;
    const Affine toView = [&] {
        Affine back;
        return _scroll->Owner()->ToWorld().Inverse(back) ? back * scrollContent->ToWorld() : Affine();
    }();
    const Rect window = _scroll->Owner()->OwnRect();
    const auto isSeen = [&](const Item& item) {
        const Vector2 place = item.place->LocalPosition();
        const Rect own = item.place->OwnRect();
        // Two corners are enough only while the content is neither rotated nor mirrored against
        // the view.
        const Vector2 low = toView * (place + Vector2{own.x, own.y});
        const Vector2 high = toView * (place + Vector2{own.Right(), own.Top()});
        return low.x < window.Right() && high.x > window.x && low.y < window.Top() && high.y > window.y;
    };
    // Showing waits until the loop has ended, so that views freed by later items can be reused
    // too. The pointers lead into `_items`, so handlers of OnCreate and SetData must not call Init
    // or Clear.
    std::vector<Item*> coming;
    for (Item& item : _items) {
        const bool seen = item.place && isSeen(item);
        if (seen && !item.view) coming.push_back(&item);
        if (!seen && item.view) Hide(item);
    }
    for (Item* item : coming) Show(*item);
}

void ScrollViewAdvanced::Show(Item& item) {
    if (!contentTemplate) return;
    ScrollItemViewContent* view = nullptr;
    // A spare view may have been destroyed in the meantime, so empty references are skipped.
    while (!view && !_spare.empty()) {
        view = _spare.front();
        _spare.pop_front();
    }
    if (view) {
        view->Owner()->PlaceIn(item.place);
        view->Owner()->SetActive(true);
    } else {
        Object* made = Object::Copy(contentTemplate->Owner(), item.place);
        made->SetActive(true);
        view = made->Get<ScrollItemViewContent>();
        // Raised only for a new copy, not for a reused view, and before the view has its data.
        OnCreate.Raise(view);
    }
    item.view = view;
    view->Data = item.data;
    view->SetData(item.data);
}

void ScrollViewAdvanced::Hide(Item& item) {
    Object* view = item.view->Owner();
    view->SetActive(false);
    view->SetParent(Owner());
    _spare.push_back(item.view);
    item.view = nullptr;
}

ScrollItemViewContent* ScrollViewAdvanced::ViewOf(std::size_t index) const {
    return index < _items.size() ? _items[index].view.Get() : nullptr;
}

// Finds only hidden views, which keep the `Data` of their last use. A view on show isn't found
// here.
ScrollItemViewContent* ScrollViewAdvanced::GetFromCache(const Counted* data) const {
    for (const Ref<ScrollItemViewContent>& view : _spare)
        if (view && view->Data.Get() == data) return view;
    return nullptr;
}

void ScrollViewAdvanced::ScrollToItem(std::size_t index) {
    if (!_scroll || index >= _items.size() || !_items[index].place) return;
    const Object* view = _scroll->Owner();
    // The difference between the two places doesn't depend on how far the content is scrolled.
    // With the content at 0 and the item at -300, the shift is 300 upwards.
    const Vector2 shift =
        view->ToLocal(scrollContent->Position()) - view->ToLocal(_items[index].place->Position());
    const Vector2 now = scrollContent->AnchoredPosition();
    // An axis that the ScrollRect doesn't scroll keeps its position.
    scrollContent->SetAnchoredPosition(
        {_scroll->horizontal ? shift.x : now.x, _scroll->vertical ? shift.y : now.y});
}
