#pragma once

#include "engine/scene/Object.h"

class CanvasGroup;
class ScrollRect;

/// An item of a scroll view that stays in sight; see StickyScrollController. Also the copy that stands in for
/// it.
class StickyScrollElement : public Component {
    COMPONENT(StickyScrollElement, Component)
public:
    void SetAlpha(float alpha);
    void OnCreated() override;

private:
    Ref<CanvasGroup> _canvasGroup;
};

/// Beside a scroll view: as soon as a part of its sticky item leaves, a copy of the item is pinned to that
/// edge, until the item is back. The player's own place in a ranking is always seen in this way.
class StickyScrollController : public Component {
    COMPONENT(StickyScrollController, Component)
public:
    enum Sides { None = 0, Top = 1, Bot = 2, Left = 4, Right = 8 };
    /// The item may leave by these.
    int ignoreSides = None;

    /// The item, found when it is first asked for; null while there is none.
    StickyScrollElement* Element();
    StickyScrollElement* Clone() const { return clone; }
    /// Which sides of the scroll view some part of the item lies beyond.
    int SidesOut(const Object* target) const;
    /// How many of its four corners lie in this rectangle of the world.
    static int CountInsideCorners(const Object* target, const Rect& bounds);

    void OnStart() override;
    void OnLateUpdate() override;

private:
    void Pin(int sides);

    Ref<ScrollRect> scroll;
    Ref<StickyScrollElement> element;
    Ref<StickyScrollElement> clone;
};
