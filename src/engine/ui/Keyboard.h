#pragma once

#include <string>
#include <string_view>

/// Keys that mean something to the game itself.
enum class Key {
    Back,
    Enter,
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    Tab,
    MarkAll,
    Console,
    KeypadMultiply,
    Count
};

/// The keyboard of the desktop window, and the back key of a phone. What was typed counts for one frame.
class Keyboard {
public:
    static void Press(Key key);
    /// For the keys that count as long as they are down.
    static void Hold(Key key, bool isDown);
    static void Type(std::string_view text);

    static bool Pressed(Key key); ///< in this frame
    static bool IsHeld(Key key);
    /// UTF-8, "" when nothing was typed in this frame.
    static const std::string& Typed();

    static void BeginFrame();
    static void Reset();
};
