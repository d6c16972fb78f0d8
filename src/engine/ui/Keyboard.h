#pragma once

#include "engine/core/Geometry.h"

#include <string>
#include <string_view>
#include <variant>
#include <vector>

/// Keys to which the game reacts, and commands such as Ctrl+C. Typed letters are reported as text instead.
enum class Key {
    // Keys that edit a text: only a selected text field reacts to these.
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
    // Other keys. Some end the typing in a text field, such as Enter.
    Back,
    Enter,
    Up,
    Down,
    Tab,
    Console,
    KeypadMultiply,
    Count
};

/// The unfinished text of an input method. It replaces the unfinished text that was reported before.
struct Composition {
    std::string text;
    int caret = 0; ///< the number of letters before the caret
};

/// A pressed key, a typed text, or an input method's unfinished text.
using KeyStroke = std::variant<Key, std::string, Composition>;

/// The keyboard of the desktop window, and the back key of a phone. Key strokes are handled from the next
/// frame on, in their order. A key that may end the typing, such as Enter, gets a frame of its own: the
/// strokes after it may be for another text field.
class Keyboard {
public:
    static void Press(Key key);
    /// Reports that a key went down or up. A held key may be reported as down several times. Only keys that
    /// edit a text then repeat.
    static void Hold(Key key, bool isDown);
    static void Type(std::string_view text);
    static void Compose(std::string_view text, int caret);

    /// The key strokes of this frame.
    static const std::vector<KeyStroke>& Strokes();
    static bool Pressed(Key key);
    static bool IsHeld(Key key);

    /// Makes the input method drop its unfinished text.
    static void EndComposition();
    static bool TakeEndOfComposition();
    /// The caret's rectangle in screen pixels. An input method shows its suggestions beside it.
    static inline Rect CaretPlace;

    static void BeginFrame();
    static void Reset();
};
