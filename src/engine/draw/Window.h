#pragma once

#include <string>

class Picture;

/// The program's window on the desktop. It draws each frame by the graphics card, or shows the Painter's
/// pixels.
class Window {
public:
    /// What draws the frames. Best uses the graphics card if there is a real one; Card also accepts a driver
    /// that imitates one by the processor. If the card fails, the Painter takes over in both cases.
    enum class Drawing { Best, Card, Painter };

    /// Opens the window. False if that fails, as on a computer without a display.
    static bool Open(const std::string& title, Drawing drawing = Drawing::Best);
    /// Sets the icon that the desktop shows for the window. The picture should be square.
    static void SetIcon(const Picture& icon);
    static void Close();
    static bool DrawsWithCard();
    static bool IsMinimized();

    /// Updates the size and pixel density of Screen from the window. Call it before each drawn frame.
    static void Update();
    /// Shows the last drawn frame in the window. With a graphics card, usually waits for the display's next
    /// refresh (vsync).
    static void Present();

    /// The number of Screen's pixels per window unit. The desktop reports the positions of the mouse in
    /// window units.
    static float PixelsPerPoint();
};
