#pragma once

/// Hands on what people do in the desktop window: pointer and keyboard, the closing of the window, and that
/// it is put aside.
class WindowInput {
public:
    static void Poll();
};
