#pragma once

#include "engine/core/Geometry.h"

#include <string>
#include <string_view>
#include <variant>
#include <vector>

/// Keys that mean something to the game itself.
enum class Key {
    // Only who writes hears these.
    Backspace,
    Delete,
    Left,
    Right,
    Home,
    End,
    MarkAll,
    Copy,
    Cut,
    Paste,
    // The others may end the writing.
    Back,
    Enter,
    Up,
    Down,
    Tab,
    Console,
    KeypadMultiply,
    Count
};

/// What an input method is still working on. It takes the place of what it was before.
struct Composition {
    std::string text;
    int caret = 0; ///< letters before it
};

/// A key, what was typed, or what may become of it.
using KeyStroke = std::variant<Key, std::string, Composition>;

/// The keyboard of the desktop window, and the back key of a phone. Its strokes wait for the next frame, in
/// their order. A key that may end the writing, such as Enter, has a frame of its own: a text field still
/// gets what was typed before it, and what was typed after it goes to whoever listens then.
class Keyboard {
public:
    static void Press(Key key);
    /// Down, perhaps again and again while it is held, and up. Only the keys for writing repeat themselves.
    static void Hold(Key key, bool isDown);
    static void Type(std::string_view text);
    static void Compose(std::string_view text, int caret);

    /// Those of this frame.
    static const std::vector<KeyStroke>& Strokes();
    static bool Pressed(Key key);
    static bool IsHeld(Key key);

    /// Somebody begins or ends to write: an input method forgets what it was working on.
    static void EndComposition();
    static bool TakeEndOfComposition();
    /// In screen pixels. An input method shows its choices beside it.
    static inline Rect CaretPlace;

    static void BeginFrame();
    static void Reset();
};
