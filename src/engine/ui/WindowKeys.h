#pragma once

union SDL_Event;

/// Turns the keys and texts that the window reports into strokes of the Keyboard.
///
/// When an input method lets a key through, it first writes its unfinished text. But the window reports that
/// key before the text. So the key waits here for the text.
class WindowKeys {
public:
    static void Take(const SDL_Event& event);
    /// Handles the keys that still wait for the text of an input method. Called after the last event before a
    /// frame.
    static void Finish();
    /// Notes that the input method was reset, and has no unfinished text any more.
    static void ForgetComposition();
};
