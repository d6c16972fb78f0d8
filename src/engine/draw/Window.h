#pragma once

#include <string>

class Picture;

/// The desktop window that shows the renderer's frames: through the graphics card where there is one that
/// works, else as the painter has painted them. It keeps the size of Screen up to date, in real pixels, so
/// that dense displays get crisp pictures.
class Window {
public:
    /// Card also takes a driver that only imitates one. Even then the painter steps in when it fails.
    enum class Drawing { Best, Card, Painter };

    /// False without a display.
    static bool Open(const std::string& title, Drawing drawing = Drawing::Best);
    /// A square one, for task bars and lists of windows.
    static void SetIcon(const Picture& icon);
    static void Close();
    static bool DrawsWithCard();
    static bool IsMinimized();

    /// Call before each frame: takes over the window's size.
    static void Update();
    /// Shows the last drawn frame; a card waits for the display.
    static void Present();

    /// Window units, as pointer events have them, to pixels of Screen.
    static float PixelsPerPoint();
};
