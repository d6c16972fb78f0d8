#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/time/Tween.h"
#include "engine/ui/PointerHandlers.h"

class ScrollRect;

/// Makes the ScrollRect of the same object rest on one panel at a time. The panels are the content's active
/// children. This component places them in a row or column with equal gaps, and keeps their sizes.
class ScrollSnap final : public Component, public DragHandler, public WheelHandler {
    COMPONENT(ScrollSnap, Component)

public:
    float spacing = 0;
    float duration = 0.3f;
    int startingPanel = 0;

    int PanelCount() const;
    /// Adds a copy of a panel at the end.
    Object* AddToBack(const Object* panel);
    void RemoveFromBack();
    /// Places the panels that the content has now, and shows the starting one.
    void SetUp();

    int CurrentPanel() const { return _current; }
    void GoToPanel(int index);
    void ShowPanelNow(int index);
    Event<int> PanelChanged;

    void OnStart() override { SetUp(); }
    void OnRectChanged() override { SetUp(); }
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent&) override {}
    void OnDragEnd(const PointerEvent& event) override;
    void OnWheel(const PointerEvent&, float steps) override { GoToPanel(_current + (steps > 0 ? -1 : 1)); }

private:
    Object* Content() const;
    void Place();
    /// The position of the content at which a panel is in the middle of the ScrollRect's viewport.
    float PlaceOf(int index) const;
    void Select(int index);

    int _current = 0;
    Tween _tween;
};
