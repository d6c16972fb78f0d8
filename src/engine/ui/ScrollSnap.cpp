/*
 * Lines up the panels along one axis, and moves the content so that one of them is in the middle
 * of the viewport. PlaceOf turns a panel's index into a content position; ShowPanelNow jumps
 * there, and GoToPanel moves there with a tween. Both end in Select, which stores the index and
 * raises PanelChanged if it is a new one. After a drag, OnDragEnd picks the panel to rest on.
 */
#include "engine/ui/ScrollSnap.h"

#include "engine/scene/Object.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/LayoutTypes.h"
#include "engine/ui/ScrollRect.h"

#include <algorithm>
#include <cmath>

COMPONENT_FIELDS(ScrollSnap, FIELD(spacing), FIELD(duration), FIELD(startingPanel));

namespace {
/// The speed, in canvas units per second, above which even a short drag goes on to the next panel.
constexpr float FlickSpeed = 400;

// A ScrollRect that scrolls both ways or neither way counts as horizontal, as does a missing one.
Axis AxisOf(const Component& snap) {
    const auto* scroll = snap.Get<ScrollRect>();
    return scroll && scroll->vertical && !scroll->horizontal ? Axis::Vertical : Axis::Horizontal;
}
// Panel indices refer to this filtered list, so hiding a child shifts the indices of those after
// it.
std::vector<Object*> Panels(const Object* content) {
    std::vector<Object*> panels;
    if (content)
        for (const auto& child : content->Children())
            if (child->ActiveSelf() && !child->Doomed()) panels.push_back(child);
    return panels;
}
} // namespace

Object* ScrollSnap::Content() const {
    const auto* scroll = Get<ScrollRect>();
    return scroll ? scroll->Content() : nullptr;
}

int ScrollSnap::PanelCount() const {
    return static_cast<int>(Panels(Content()).size());
}

Object* ScrollSnap::AddToBack(const Object* panel) {
    Object* added = Object::Copy(panel, Content());
    Place();
    ShowPanelNow(_current);
    return added;
}

void ScrollSnap::RemoveFromBack() {
    const auto panels = Panels(Content());
    if (panels.empty()) return;
    panels.back()->DestroyNow();
    Place();
    // If the last panel was the current one, the index is clamped to the one before it.
    ShowPanelNow(_current);
}

void ScrollSnap::SetUp() {
    if (!Content()) return;
    Place();
    ShowPanelNow(startingPanel);
}

void ScrollSnap::Place() {
    const Axis axis = AxisOf(*this);
    const auto panels = Panels(Content());
    float place = 0;
    for (Object* panel : panels) {
        Layout2D layout = panel->Layout();
        const Vector2 size = panel->Size();
        const Vector2 edge = axis == Axis::Horizontal ? Vector2{0, 0.5f} : Vector2{0.5f, 1};
        layout.anchorMin = layout.anchorMax = edge;
        // With both anchors at one point, the offset is the whole size. It was read before the
        // anchors changed, so the panel keeps its size.
        layout.sizeOffset = size;
        // Two panels 300 wide with a pivot of 0.5 and a spacing of 20 are placed at 150 and 470,
        // and the content becomes 620 wide.
        layout.position =
            axis == Axis::Horizontal
                ? Vector2{place + size.x * layout.pivot.x, size.y * (layout.pivot.y - 0.5f)}
                : Vector2{size.x * (layout.pivot.x - 0.5f), -place - size.y * (1 - layout.pivot.y)};
        panel->SetLayout(layout);
        place += Along(axis, size) + spacing;
    }
    Vector2 whole = Content()->Size();
    Along(axis, whole) = std::max(place - spacing, 0.f);
    Content()->SetSize(whole);
}

float ScrollSnap::PlaceOf(int index) const {
    const Axis axis = AxisOf(*this);
    const auto panels = Panels(Content());
    if (panels.empty()) return Along(axis, Content()->AnchoredPosition());
    const Object* panel = panels[static_cast<std::size_t>(index)];
    const Object* view = Get<ScrollRect>()->Viewport();
    // Computed from local positions, because a window that is just opening has a scale of 0 in the world.
    const Vector2 middle =
        Vector2(Content()->LocalPosition() + panel->LocalPosition()) + panel->OwnRect().Center();
    // The sum above holds for content that is a direct child of the viewport, without scale or
    // rotation. If a panel's middle is at 200, the viewport's at 50 and the content at -100, the
    // result is -100 - 150 = -250.
    const Vector2 way = view->OwnRect().Center() - middle;
    return Along(axis, Content()->AnchoredPosition()) + Along(axis, way);
}

void ScrollSnap::Select(int index) {
    // `_current` begins as 0, so showing panel 0 first raises no event.
    if (_current == index) return;
    _current = index;
    PanelChanged.Raise(index);
}

void ScrollSnap::ShowPanelNow(int index) {
    _tween.Kill();
    if (!Content()) return;
    // The inner max keeps the upper bound from falling below the lower one when there are no
    // panels.
    index = std::clamp(index, 0, std::max(PanelCount() - 1, 0));
    Vector2 place = Content()->AnchoredPosition();
    Along(AxisOf(*this), place) = PlaceOf(index);
    Content()->SetAnchoredPosition(place);
    Select(index);
}

void ScrollSnap::GoToPanel(int index) {
    _tween.Kill();
    if (!Content()) return;
    index = std::clamp(index, 0, std::max(PanelCount() - 1, 0));
    // Otherwise the ScrollRect's remaining speed would move the content along with the tween.
    Get<ScrollRect>()->Stop();
    Vector2 place = Content()->AnchoredPosition();
    Along(AxisOf(*this), place) = PlaceOf(index);
    _tween = AnchoredMoveTween(Content(), place, duration).Tie(this).Unscaled();
    // Listeners hear of the new panel when the tween starts, not when it arrives.
    Select(index);
}

void ScrollSnap::OnDragBegin(const PointerEvent&) {
    _tween.Kill();
}

void ScrollSnap::OnDragEnd(const PointerEvent&) {
    if (!Content()) return;
    const Axis axis = AxisOf(*this);
    const float now = Along(axis, Content()->AnchoredPosition());
    int nearest = 0;
    for (int i = 1; i < PanelCount(); ++i)
        if (std::abs(PlaceOf(i) - now) < std::abs(PlaceOf(nearest) - now)) nearest = i;
    // Uses the speed that ScrollRect::OnDragEnd sets, so that must have run before. Later panels
    // come into view when the content moves left or up, hence the sign: -600 along x becomes 600,
    // and panel 2 goes on to 3. GoToPanel clamps an index beyond either end.
    const float speed = Along(axis, Get<ScrollRect>()->Velocity()) * (axis == Axis::Horizontal ? -1.f : 1.f);
    if (nearest == _current && std::abs(speed) > FlickSpeed) nearest += speed > 0 ? 1 : -1;
    GoToPanel(nearest);
}
