#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

#include <deque>

/// Moves its content behind a window: by drags, with a swing that runs out and edges that give way and pull
/// back, or by code. The content is laid out by whatever it likes; only its anchored position is changed.
class ScrollRect : public Component, public DragHandler, public WheelHandler, public CatchHandler {
    COMPONENT(ScrollRect, Component)

public:
    bool horizontal = false;
    bool vertical = true;
    bool elastic = true; ///< the edges give way; otherwise they are hard
    bool inertia = true;

    Object* Content() const { return _content; }
    void SetContent(Object* content) { _content = content; }
    /// The window; the own object when none is set.
    Object* Viewport() const { return _viewport ? _viewport.Get() : Owner().Get(); }

    /// The content's place as a share: 0 is the left or lower end, 1 the right or upper one.
    Vector2 Position() const;
    void SetPosition(Vector2 share);
    /// Told before drawing whenever the content has moved or changed its size, whoever did it.
    Event<Vector2> Changed;

    /// Canvas units a second.
    Vector2 Velocity() const { return _velocity; }
    void Stop() { _velocity = {}; }
    bool Dragging() const { return _dragging; }
    /// By itself or by code: a press on its content only stops it.
    bool IsMoving() const { return _isMoving; }

    /// The content's rectangle, and the window's, both as the window sees them.
    Rect ContentBounds() const;
    Rect View() const { return Viewport()->OwnRect(); }
    /// How far the content, once moved by this, must still move for its edges to lie right.
    Vector2 Overshoot(Vector2 moved = {}) const;

    bool OnPointerCatch(const PointerEvent& event) override;
    bool WantsDrag(Vector2 way) const override;
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent& event) override;
    void OnWheel(const PointerEvent& event, float steps) override;
    void OnLateUpdate() override;
    void OnDisabled() override;

private:
    void Move(Vector2 by);
    void Swing(float seconds);
    Vector2 PointerPlace(const PointerEvent& event) const;
    void NoteFinger(const PointerEvent& event);
    Vector2 FlickSpeed(double end) const;

    Ref<Object> _content;
    Ref<Object> _viewport;

    Vector2 _velocity;
    bool _dragging = false;
    Vector2 _dragPointer;
    Vector2 _dragContent;
    struct FingerPlace {
        double time;
        Vector2 place;
    };
    std::deque<FingerPlace> _fingerWay; ///< in the last moments, beginning with the press
    Vector2 _lastPlace;
    bool _isMoving = false; ///< seen in the last frame, whoever did it
    Rect _toldContent;
    Rect _toldView;
};
