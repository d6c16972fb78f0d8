#pragma once

/// Passes the events of the desktop window on to the game, such as those of the mouse and the keyboard.
class WindowInput {
public:
    static void Poll();
    /// Waits for an event of the window, at most for this many seconds, and passes the event on to the game.
    static void Wait(double seconds);
};
