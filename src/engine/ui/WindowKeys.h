#pragma once

union SDL_Event;

/// Turns the window's keys and texts into strokes of the Keyboard.
///
/// An input method writes its text down when it lets a key pass, but the window tells of that key first. So
/// the keys that pass it wait for its text.
class WindowKeys {
public:
    static void Take(const SDL_Event& event);
    /// After the last event before a frame: nothing more is to be waited for.
    static void Finish();
    /// Whoever wrote has ended, or somebody begins.
    static void ForgetComposition();
};
