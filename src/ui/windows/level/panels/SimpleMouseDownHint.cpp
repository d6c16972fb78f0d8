/*
 * Shows a bubble while a picture is pressed and fades it out after the release. `SetForTarget`
 * puts a `HintTarget` on the picture; its press event leads to `Show`, its release event to
 * `OnRelease`, or straight to `Hide` after a drag. The text and item bubbles pass a fill callback,
 * which `Show` runs at each press. The pictures of a bubble share one fade and one pending hide,
 * so `Show` and `Hide` first cancel both.
 */
#include "ui/windows/level/panels/SimpleMouseDownHint.h"

#include "engine/time/ObjectTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/PointerHandlers.h"
#include "engine/ui/Text.h"

namespace {
constexpr float TIME_SHOW = 0.35f, TIME_HIDE = 0.35f;
constexpr Vector2 Margin(22, 24);

/// Raises an event when the player presses or releases the picture on the same object.
class HintTarget : public Component, public PressHandler {
    COMPONENT(HintTarget, Component)

public:
    Event<> Pressed;
    Event<bool /*isDragging*/> Released;

    void OnPointerDown(const PointerEvent&) override { Pressed.Raise(); }
    void OnPointerUp(const PointerEvent& event) override { Released.Raise(event.dragging); }
};
} // namespace

COMPONENT_FIELDS(HintTarget);
COMPONENT_FIELDS(SimpleMouseDownHint);
COMPONENT_FIELDS(HoldTextHint, FIELD(_textAbout));
COMPONENT_FIELDS(MoreItemsHint, FIELD(_itemTemplate));

void SimpleMouseDownHint::SetForTarget(Image* image, Object* anchor, Callback<> fill) {
    image->catchesTouches = true;
    // The bubble must not take the press from the picture.
    Owner()->GetOrAdd<CanvasGroup>()->blocksTouches = false;
    auto* target = image->Owner()->GetOrAdd<HintTarget>();
    // Removing this bubble's own listeners first lets a repeated setup replace the old anchor and
    // fill, instead of handling each press twice.
    target->Pressed.Remove(this);
    target->Released.Remove(this);
    target->Pressed.Add(this, [this, anchor = Ref(anchor), fill] { Show(&*anchor, fill); });
    target->Released.Add(this, [this](bool scrolls) { scrolls ? Hide(true) : OnRelease(); });
}

void SimpleMouseDownHint::Show(const Object* anchor, const Callback<>& fill) {
    Owner()->SetActive(true);
    // A hide still waiting from the last release would otherwise close the bubble during this
    // press.
    _waitHide.Kill();
    _alphaTween.Kill();
    _alphaTween = FadeTween(Owner()->GetOrAdd<CanvasGroup>(), 1, TIME_SHOW).From(0.f);
    Owner()->SetPosition(anchor->Position());
    // The fill comes after activation because `SetText` rebuilds the layout, and hidden objects
    // get none.
    fill();
}

void SimpleMouseDownHint::OnRelease() {
    if (HideDelay() == 0) return Hide();
    _waitHide.Kill();
    _waitHide = DelayedCall::Tied(this, HideDelay(), [this] { Hide(); });
}

void SimpleMouseDownHint::Hide(bool instantly) {
    _waitHide.Kill();
    _alphaTween.Kill();
    _alphaTween = FadeTween(Owner()->GetOrAdd<CanvasGroup>(), 0, TIME_HIDE).OnComplete(this, [this] {
        Owner()->SetActive(false);
    });
    // Jumps to the end of the fade, so that the bubble is gone at once when the player starts to
    // scroll.
    if (instantly) _alphaTween.Complete();
}

void HoldTextHint::SetForTarget(Image* image, Object* anchor, std::string text) {
    SimpleMouseDownHint::SetForTarget(image, anchor, {this, [this, text] { SetText(text); }});
}

void HoldTextHint::SetText(const std::string& text) const {
    _textAbout->Set(text);
    Layouts::RebuildNow(Owner());
}

void MoreItemsHint::SetForTarget(Image* image, Object* anchor, std::vector<ItemCount> counts) {
    SimpleMouseDownHint::SetForTarget(image, anchor, {this, [this, counts] { SetItems(counts); }});
}

void MoreItemsHint::SetItems(const std::vector<ItemCount>& counts) {
    const int count = static_cast<int>(counts.size());
    // Up to 3 items stand in one row, more in two, with the columns rounded up: 5 items give (5 +
    // 1) / 2 = 3 columns. An empty list still gets one column, and so a bubble one cell wide.
    const int rows = count < 4 ? 1 : 2, columns = std::max((count + rows - 1) / rows, 1);
    const Vector2 cell = _itemTemplate->Owner()->Size();
    Owner()->SetSize(Vector2(cell.x * static_cast<float>(columns), cell.y * static_cast<float>(rows)) +
                     Margin * 2);
    _views.Fill(_itemTemplate, counts, [&](ItemCountViewWithTape* view, const ItemCount& item, int index) {
        const int row = index / columns, inRow = std::min(columns, count - row * columns);
        // Counting in half cells centres each row, even a shorter last one. With 5 items in 3
        // columns, the first row has x -1, 0 and 1, and the second has -0.5 and 0.5; their y
        // values are 0.5 and -0.5.
        const Vector2 place = Vector2(Vector2Int{2 * (index % columns) - inRow + 1, rows - 1 - 2 * row}) / 2;
        view->Owner()->SetAnchoredPosition({place.x * cell.x, place.y * cell.y});
        view->SetItemCount(item);
    });
}
