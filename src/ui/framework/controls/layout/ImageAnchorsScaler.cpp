/*
 * Turns an object's present place into anchors that are shares of its parent's size. SetupAnchors
 * walks down the tree, parents before children, and SetupRect converts one object at a time.
 * RectTransformUtils instead sets anchors that the caller chooses.
 */
#include "ui/framework/controls/layout/ImageAnchorsScaler.h"

COMPONENT_FIELDS(ImageAnchorsScaler, FIELD(includeSelf));

static void SetupBelow(const Object* parent) {
    for (const auto& child : parent->Children()) {
        // An inactive child is skipped together with everything below it.
        if (!child->Active()) continue;
        ImageAnchorsScaler::SetupRect(child);
        SetupBelow(child);
    }
}

void ImageAnchorsScaler::SetupAnchors() {
    if (includeSelf) SetupRect(Owner());
    SetupBelow(Owner());
}

void ImageAnchorsScaler::SetupRect(Object* t) {
    const Object* parent = t->Parent();
    if (!t->HasRect() || !parent || !parent->HasRect()) return;
    const Rect around = parent->OwnRect();
    if (around.width <= 0 || around.height <= 0) return; // anchors are shares of the parent's size
    const Rect own = t->OwnRect();
    // Measures from the parent's low corner. With a parent from -100 to 100 and a child from -50
    // to 50 at position 0, `low.x` is 50 and `high.x` 150, so the anchors are 0.25 and 0.75.
    const Vector2 low = Vector2(t->LocalPosition()) + Vector2{own.x - around.x, own.y - around.y};
    const Vector2 high = low + Vector2{own.width, own.height};
    t->SetAnchors({low.x / around.width, low.y / around.height},
                  {high.x / around.width, high.y / around.height});
    t->SetOffsets({}, {});
}

Object* RectTransformUtils::SetupAnchors(Object* target, Object* parent, Vector2 anchorMin, Vector2 anchorMax,
                                         Vector2 sizeDelta) {
    target->MoveTo(parent);
    target->SetAnchors(anchorMin, anchorMax);
    target->SetSizeOffset(sizeDelta);
    return target;
}
