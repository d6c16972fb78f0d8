#pragma once

/// Hands on what people do in the desktop window: pointer and keyboard, the closing of the window, and that
/// it is put aside.
class WindowInput {
public:
    static void Poll();
    /// Until something comes, for so many seconds at most: what comes is taken at once, and so at its own
    /// time.
    static void Wait(double seconds);
};
