/*
 * Keeps the size, density and covered edges of the screen, and derives the layout's measures from
 * them. The setters store new values before they raise Changed, so listeners already see them.
 */
#include "engine/device/Screen.h"

#include "engine/time/Engine.h"

#include <algorithm>

static const bool KNOWN = RegisterReset(&Screen::Reset);

Rect Screen::SafeArea() {
    const auto [left, bottom, right, top] = _insets;
    // Insets larger than the screen give an empty area, not a negative one.
    return {left, bottom, std::max(0.f, _width - left - right), std::max(0.f, _height - bottom - top)};
}

// Ten pixels at a density of 96, so 320 gives 33.
int Screen::DragThreshold() {
    constexpr float baseThreshold = 10, baseDensity = 96;
    // If the density isn't known, the screen is taken for a phone's: the reference size is then 2.7 inches
    // wide.
    constexpr float phoneWidth = 2.7f;
    const float density = _density > 0 ? _density : PixelsPerUnit() * ReferenceSize.x / phoneWidth;
    return static_cast<int>(density * baseThreshold / baseDensity);
}

// The smaller ratio lets the whole reference size fit. The canvas is then larger than it in one
// direction at most.
float Screen::PixelsPerUnit() {
    return std::min(_width / ReferenceSize.x, _height / ReferenceSize.y);
}

Vector2 Screen::CanvasSize() {
    return Vector2(_width, _height) / PixelsPerUnit();
}

void Screen::SetSize(int width, int height) {
    // At least 1, because CanvasSize divides by a value that would be 0 for an empty window.
    width = std::max(width, 1);
    height = std::max(height, 1);
    if (width == _width && height == _height) return;
    _width = width;
    _height = height;
    Changed().Raise();
}

void Screen::SetInsets(float left, float bottom, float right, float top) {
    const float insets[4] = {left, bottom, right, top};
    if (std::equal(insets, insets + 4, _insets)) return;
    std::copy(insets, insets + 4, _insets);
    Changed().Raise();
}

Event<>& Screen::Changed() {
    static Event<> changed;
    return changed;
}

void Screen::Reset() {
    // Listeners must be added again after a reset.
    Changed().RemoveAll();
    _width = 720;
    _height = 1280;
    _density = 96;
    std::fill(_insets, _insets + 4, 0.f);
}
