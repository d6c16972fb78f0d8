#pragma once

#include "engine/core/Geometry.h"

class Object;

/// What the pointer is doing, in screen pixels.
struct PointerEvent {
    Vector2 position;
    Vector2 pressPosition;
    Vector2 delta;           ///< since the last place that was told
    double time = 0;         ///< seconds from anywhere, to be compared with those of other events
    Object* under = nullptr; ///< the front interface object at this place
    bool dragging = false;   ///< a drag began since the press, perhaps of a scroll view behind a button
    bool cancelled = false;  ///< the press has ended without a release, and nothing may come of it
};

// Components that want to hear of the pointer derive from these as well. An event goes to the object under
// the pointer, or to the nearest one above it whose components hear such events.

class PressHandler {
public:
    virtual void OnPointerDown(const PointerEvent&) {}
    /// Also where the pointer has left, and early when a drag of something else begins.
    virtual void OnPointerUp(const PointerEvent&) {}

protected:
    ~PressHandler() = default;
};

/// What may move by itself. This goes to all objects above the one under the pointer.
class CatchHandler {
public:
    /// A press. True when it was needed to stop what moved: then nothing else comes of it but a drag.
    virtual bool OnPointerCatch(const PointerEvent&) = 0;

protected:
    ~CatchHandler() = default;
};

class ClickHandler {
public:
    /// After the release, over the object that was pressed, with no drag in between.
    virtual void OnPointerClick(const PointerEvent&) = 0;

protected:
    ~ClickHandler() = default;
};

/// While the pointer is held. These go to all objects above the one under the pointer.
class CrossHandler {
public:
    virtual void OnPointerEnter(const PointerEvent&) {}
    virtual void OnPointerExit(const PointerEvent&) {}

protected:
    ~CrossHandler() = default;
};

/// Hears of every place on the way, several in a frame when the finger is quick.
class DragHandler {
public:
    /// Does it want a drag that begins this way? The nearest handler that does gets it, else the nearest one.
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
