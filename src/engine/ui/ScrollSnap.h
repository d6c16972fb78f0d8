#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/time/Tween.h"
#include "engine/ui/PointerHandlers.h"

class ScrollRect;

/// Makes the ScrollRect beside it rest on one panel at a time. Panels are the content's children, in a row or
/// a column; it places them itself, each as large as it is, with the same gap.
class ScrollSnap final : public Component, public DragHandler, public WheelHandler {
    COMPONENT(ScrollSnap, Component)

public:
    float spacing = 0;
    float duration = 0.3f;
    int startingPanel = 0;

    int PanelCount() const;
    /// Copies the panel to the end.
    Object* AddToBack(const Object* panel);
    void RemoveFromBack();
    /// Takes up the panels as they now are, and rests on the starting one.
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
    /// Where the content must lie for a panel to be in the middle.
    float PlaceOf(int index) const;
    void Select(int index);

    int _current = 0;
    Tween _tween;
};
