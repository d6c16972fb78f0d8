#pragma once

#include "engine/core/Event.h"
#include "engine/core/Geometry.h"

/// The screen or window that shows the game. Sizes are in its pixels, except those in canvas units. The
/// origin is at the bottom left.
class Screen {
public:
    enum class Orientation { Portrait, Landscape };

    /// The size for which the interface is drawn, in canvas units. A screen of another shape shows more than
    /// that in one direction.
    static constexpr Vector2 ReferenceSize{720, 1280};

    static int Width() { return _width; }
    static int Height() { return _height; }
    static Orientation Facing() { return _width > _height ? Orientation::Landscape : Orientation::Portrait; }
    /// The dots per inch; 0 if the device doesn't tell them.
    static float Density() { return _density; }
    /// The distance, in pixels, that a finger may move before it drags a part of the interface.
    static int DragThreshold();
    /// The part of the screen that no notch or round corner covers.
    static Rect SafeArea();

    /// The screen pixels for one canvas unit: the largest number with which the reference size fits on the
    /// screen.
    static float PixelsPerUnit();
    /// The size of the whole screen in canvas units. Neither side is shorter than that of the reference size.
    static Vector2 CanvasSize();

    static void SetSize(int width, int height);
    static void SetDensity(float dotsPerInch) { _density = dotsPerInch; }
    /// Sets how many pixels are covered at each edge of the screen, for example by a notch.
    static void SetInsets(float left, float bottom, float right, float top);
    /// Raised when the screen's size or its safe area has changed.
    static Event<>& Changed();

    static void Reset();

private:
    static inline int _width = 720;
    static inline int _height = 1280;
    static inline float _density = 96;
    static inline float _insets[4] = {};
};
