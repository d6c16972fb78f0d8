/*
 * Keeps an item of a scroll view in sight by swapping it with a copy. Each late update measures
 * which sides of the view the item crosses, shows either the item or the copy through their alpha,
 * and pins the copy if it is the one shown. The copy is made when the item is found, so later
 * changes to the item's content must be applied to both.
 */
#include "ui/windows/events/common/StickyScrollController.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/ScrollRect.h"

COMPONENT_FIELDS(StickyScrollElement);
COMPONENT_FIELDS(StickyScrollController, FIELD(ignoreSides), FIELD(element).Optional(),
                 FIELD(clone).Optional());

void StickyScrollElement::OnCreated() {
    _canvasGroup = Owner()->GetOrAdd<CanvasGroup>();
}

void StickyScrollElement::SetAlpha(float alpha) {
    if (!_canvasGroup) return;
    _canvasGroup->alpha = alpha;
    // The hidden one of the pair lets touches through, so it can't take a tap meant for something
    // else.
    _canvasGroup->blocksTouches = alpha > 0;
}

void StickyScrollController::OnStart() {
    scroll = Get<ScrollRect>();
}

StickyScrollElement* StickyScrollController::Element() {
    if (element) return element;
    element = Owner()->FirstBelow<StickyScrollElement>();
    if (!element) return nullptr;
    Object* copy = Object::Copy(element->Owner(), Owner());
    // Pin sets the copy's position, so a layout must not move it.
    copy->GetOrAdd<LayoutElement>()->SetIgnoresLayout(true);
    clone = copy->Get<StickyScrollElement>();
    return element;
}

int StickyScrollController::SidesOut(const Object* target) const {
    constexpr float rounding = 0.01f;
    const Rect view = Owner()->OwnRect();
    Vector3 corners[4];
    target->Corners(corners);
    int sides = None;
    for (const Vector3& corner : corners) {
        const Vector2 place = Owner()->ToLocal(corner);
        if (place.x > view.Right() + rounding) sides |= Right;
        if (place.x < view.x - rounding) sides |= Left;
        if (place.y > view.Top() + rounding) sides |= Top;
        if (place.y < view.y - rounding) sides |= Bot;
    }
    // With Top and Left ignored (5), an item out at Top and Right (9) gives 8, which is Right.
    return sides & ~ignoreSides;
}

int StickyScrollController::CountInsideCorners(const Object* target, const Rect& bounds) {
    Vector3 corners[4];
    target->Corners(corners);
    return static_cast<int>(
        std::ranges::count_if(corners, [&](Vector2 corner) { return bounds.Contains(corner); }));
}

void StickyScrollController::OnLateUpdate() {
    if (!scroll || !Element() || !clone) return;
    clone->Owner()->SetSize(element->Owner()->Size());
    const int sides = SidesOut(element->Owner());
    element->SetAlpha(sides ? 0 : 1);
    clone->SetAlpha(sides ? 1 : 0);
    if (sides) Pin(sides);
}

void StickyScrollController::Pin(int sides) {
    const auto edge = [sides](int low, int high) {
        // The high side gives 1, the low side 0, and neither or both 0.5. Top and Right together
        // give the pivot (1, 1), the view's top right corner.
        return (sides & high && !(sides & low)) ? 1.f : (sides & low && !(sides & high)) ? 0.f : 0.5f;
    };
    const Vector2 pivot{edge(Left, Right), edge(Bot, Top)};
    Object* copy = clone->Owner();
    copy->SetPivot(pivot);
    copy->SetAnchors(pivot, pivot);
    copy->SetAnchoredPosition({});
    const bool beside = sides & (Left | Right);
    const bool above = sides & (Top | Bot);
    if (beside && above) return;
    // Along the edge of the view, the copy has the same position as the item.
    const Vector2 own = Owner()->OwnRect().Center();
    // Both centres are in the view's local coordinates. Along the free axis the anchor is the
    // view's middle, so their difference is the offset: a view centre at 100 and an item at 130
    // give 30.
    const Vector2 item = Owner()->ToLocal(element->Owner()->ToWorld(element->Owner()->OwnRect().Center()));
    copy->SetAnchoredPosition(above ? Vector2{item.x - own.x, 0} : Vector2{0, item.y - own.y});
}
