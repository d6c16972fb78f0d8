#pragma once

#include <string>

/// The desktop window that shows what the renderer drew. It keeps the size of Screen up to date, in real
/// pixels, so that dense displays get crisp pictures.
class Window {
public:
    /// False without a display.
    static bool Open(const std::string& title);
    static void Close();
    static bool IsOpen();

    /// Call before each frame: takes over the window's size.
    static void Update();
    /// Shows the last drawn frame; waits for the display.
    static void Present();

    /// Window units, as pointer events have them, to pixels of Screen.
    static float PixelsPerPoint();
};
