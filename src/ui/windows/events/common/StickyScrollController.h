#pragma once

#include "engine/scene/Object.h"

class CanvasGroup;
class ScrollRect;

/// Marks the item of a scroll view that must stay in sight, and the copy that replaces the item at the view's
/// edge. See StickyScrollController.
class StickyScrollElement : public Component {
    COMPONENT(StickyScrollElement, Component)
public:
    void SetAlpha(float alpha);
    void OnCreated() override;

private:
    Ref<CanvasGroup> _canvasGroup;
};

/// Keeps one item of a scroll view in sight. When a part of the item is scrolled out, a copy of the item is
/// pinned to the view's edge until the whole item is back. The component belongs on the same object as the
/// ScrollRect.
class StickyScrollController : public Component {
    COMPONENT(StickyScrollController, Component)
public:
    enum Sides { None = 0, Top = 1, Bot = 2, Left = 4, Right = 8 };
    /// The sides, as a sum of `Sides`, at which the item may be scrolled out of sight.
    int ignoreSides = None;

    /// The item that must stay in sight. Null until the scroll view has one.
    StickyScrollElement* Element();
    StickyScrollElement* Clone() const { return clone; }
    /// The sides of the scroll view, as a sum of `Sides`, beyond which a part of `target` lies. `ignoreSides`
    /// are left out.
    int SidesOut(const Object* target) const;
    /// The number of corners of `target` that lie inside `bounds`, a rectangle in world coordinates.
    static int CountInsideCorners(const Object* target, const Rect& bounds);

    void OnStart() override;
    void OnLateUpdate() override;

private:
    void Pin(int sides);

    Ref<ScrollRect> scroll;
    Ref<StickyScrollElement> element;
    Ref<StickyScrollElement> clone;
};
