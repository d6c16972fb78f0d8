#pragma once

#include "engine/core/Geometry.h"

class Object;

/// An event of the pointer. Positions are in screen pixels.
struct PointerEvent {
    Vector2 position;
    Vector2 pressPosition;
    Vector2 delta;           ///< the pointer's movement from the event before to this one; 0 at a press
    double time = 0;         ///< in seconds; only differences between events matter
    Object* under = nullptr; ///< the front interface object under the pointer during a press; otherwise null
    /// True if the press has become a drag.
    bool dragging = false;
    bool cancelled = false; ///< true if the press has ended without a release, and must have no effect
};

// The interfaces by which a component gets events of the pointer. Most events go to the nearest object with
// the event's interface: the one under the pointer, or a parent.

class PressHandler {
public:
    virtual void OnPointerDown(const PointerEvent&) {}
    /// Called when the press ends, even if the pointer has left the object. Called earlier if a drag of
    /// another object begins.
    virtual void OnPointerUp(const PointerEvent&) {}

protected:
    ~PressHandler() = default;
};

/// Implemented by components whose content may move by itself, such as a scrolling list. A press is reported
/// to the object under the pointer and to all its parents.
class CatchHandler {
public:
    /// Called at a press. True if that press can become a drag, but not a click.
    virtual bool OnPointerCatch(const PointerEvent&) = 0;

protected:
    ~CatchHandler() = default;
};

class ClickHandler {
public:
    /// Called after a press and a release over the same object, with no drag in between.
    virtual void OnPointerClick(const PointerEvent&) = 0;

protected:
    ~ClickHandler() = default;
};

/// Called when a pressed pointer enters or leaves an object. The end of the press counts as leaving. The
/// parents of the object under the pointer get these events, too.
class CrossHandler {
public:
    virtual void OnPointerEnter(const PointerEvent&) {}
    virtual void OnPointerExit(const PointerEvent&) {}

protected:
    ~CrossHandler() = default;
};

/// Follows a drag. OnDrag is called for each position on the way, which may be several times in a frame.
class DragHandler {
public:
    /// True if the handler wants a drag that begins in this direction. The nearest handler that wants the
    /// drag gets it; if none does, the nearest one.
    virtual bool WantsDrag(Vector2 way) const { return false; }
    virtual void OnDragBegin(const PointerEvent&) {}
    virtual void OnDrag(const PointerEvent&) {}
    virtual void OnDragEnd(const PointerEvent&) {}

protected:
    ~DragHandler() = default;
};

class WheelHandler {
public:
    virtual void OnWheel(const PointerEvent& event, float steps) = 0;

protected:
    ~WheelHandler() = default;
};
