#pragma once

/// Passes the input of the desktop window on to the game: the pointer, the keyboard, and that the window was
/// closed or minimised.
class WindowInput {
public:
    static void Poll();
    /// Waits for an event of the window, at most for this many seconds, and passes the event on to the game.
    static void Wait(double seconds);
};
