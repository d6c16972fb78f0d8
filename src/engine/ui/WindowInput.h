#pragma once

/// Passes the events of the desktop window on to the game, such as those of the mouse and the keyboard.
class WindowInput {
public:
    static void Poll();
    /// Waits for at most this many seconds. If an event of the window ends the wait, passes that event on to
    /// the game.
    static void Wait(double seconds);
};
