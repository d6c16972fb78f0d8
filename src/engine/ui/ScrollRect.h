#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

#include <deque>

/// Scrolls content behind a visible window, by drags, by the mouse wheel or by code. Changes only the
/// content's anchored position, so any layout can arrange what is in the content.
class ScrollRect : public Component, public DragHandler, public WheelHandler, public CatchHandler {
    COMPONENT(ScrollRect, Component)

public:
    bool horizontal = false;
    bool vertical = true;
    bool elastic = true; ///< the content can be dragged beyond its edges, and springs back
    bool inertia = true;

    Object* Content() const { return _content; }
    void SetContent(Object* content) { _content = content; }
    /// The object in whose rectangle the content is visible; by default, the component's own object.
    Object* Viewport() const { return _viewport ? _viewport.Get() : Owner().Get(); }

    /// The scroll position as a share: 0 is the left or lower end of the content, 1 the right or upper end.
    Vector2 Position() const;
    void SetPosition(Vector2 share);
    /// Raised in OnLateUpdate when the content has moved, or when the content or the visible window has
    /// another size.
    Event<Vector2> Changed;

    /// The speed with which the content moves on after a drag, in canvas units per second.
    Vector2 Velocity() const { return _velocity; }
    void Stop() { _velocity = {}; }
    bool Dragging() const { return _dragging; }
    /// True while the content is moving. A press on the content can then become a drag, but not a click.
    bool IsMoving() const { return _isMoving; }

    /// The content's rectangle in the coordinates of the visible window. `View` gives the window's own
    /// rectangle.
    Rect ContentBounds() const;
    Rect View() const { return Viewport()->OwnRect(); }
    /// How far the content must move back to a valid scroll position if it is moved by `moved`.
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
    /// The finger's last positions in a press, from which a flick's speed is measured.
    std::deque<FingerPlace> _fingerWay;
    Vector2 _lastPlace;
    bool _isMoving = false; ///< true if the content has visibly moved in the last frame
    Rect _toldContent;
    Rect _toldView;
};
