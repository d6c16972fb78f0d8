#pragma once

#include "engine/core/Event.h"
#include "engine/core/Geometry.h"

/// The screen or window that the game is shown on, in its own pixels, with the origin at the bottom left. The
/// window's loop keeps it up to date; tests and off-screen pictures set it as they like.
class Screen {
public:
    enum class Orientation { Portrait, Landscape };

    /// The interface is drawn for this size, in canvas units; a screen of another shape shows more of it.
    static constexpr Vector2 ReferenceSize{720, 1280};

    static int Width() { return _width; }
    static int Height() { return _height; }
    static Orientation Facing() { return _width > _height ? Orientation::Landscape : Orientation::Portrait; }
    /// Dots per inch; 0 when the device doesn't say.
    static float Density() { return _density; }
    /// How many pixels a finger may stray from where it touched before it means to move: 2.6 mm.
    static int DragThreshold();
    /// What no notch or round corner covers.
    static Rect SafeArea();

    /// Screen pixels for one canvas unit: the largest with which the reference size fits.
    static float PixelsPerUnit();
    /// The whole screen in canvas units, at least the reference size both ways.
    static Vector2 CanvasSize();

    static void SetSize(int width, int height);
    static void SetDensity(float dotsPerInch) { _density = dotsPerInch; }
    /// How much of each edge is covered, in pixels.
    static void SetInsets(float left, float bottom, float right, float top);
    /// Raised when the size or the safe area is another.
    static Event<>& Changed();

    static void Reset();

private:
    static inline int _width = 720;
    static inline int _height = 1280;
    static inline float _density = 96;
    static inline float _insets[4] = {};
};
