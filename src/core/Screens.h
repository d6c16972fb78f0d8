#pragma once

#include "core/UpCall.h"
#include "engine/core/Geometry.h"

#include <string>

class Object;

/// Calls by which any model can show something to the player. `ShowInfo`, `ShowError` and `ShowNoConnection`
/// are resolved when their window has closed.
class Screens {
public:
    using String = const std::string&;

    // --- Dialogs ---

    /// Opens a window with a title, a text and one button.
    static inline ScreenCall<Promise<>(String title, String text, String button)> ShowInfo;
    /// Opens a window about an error: with the text that belongs to `key`, or with `message` while no texts
    /// are loaded.
    static inline ScreenCall<Promise<>(String key, String message)> ShowError;
    static inline ScreenCall<Promise<>()> ShowNoConnection;
    /// Opens a web page in the browser. If that fails, a window shows the address, and the player can copy
    /// it. `title` is the key of that window's title.
    static inline ScreenCall<Promise<>(std::string title, std::string address)> OpenPage;

    // --- Where the player is ---

    /// The window, level or tab of the menu that the player sees in front. Can be null, such as while a level
    /// is being started.
    static inline ScreenCall<Counted*()> InFront;
    /// True if `place`, an earlier result of `InFront`, is still in front.
    static bool IsStillIn(const Ref<Counted>& place) {
        return !InFront.IsAnswered() || (place && place == InFront());
    }

    // --- All windows ---

    static inline ScreenCall<Promise<>(String reason)> CloseAll;
    static inline ScreenCall<Promise<>()> WhenAllClosed;
    static inline ScreenCall<int()> OpenedWindowsCount;
    static inline ScreenCall<bool()> IsAnyTutorActive;
    /// True if a tutorial of the menu guides the player now. A tutorial that only waits for its window
    /// doesn't count.
    static inline ScreenCall<bool()> IsAnyTutorLeading;

    // --- Over the windows ---

    static inline ScreenCall<void()> ShowSpinner;
    static inline ScreenCall<void()> HideSpinner;
    static inline ScreenCall<void(Object* node, String text, bool fadeIn)> FloatTextIn;
    static inline ScreenCall<void(Vector3 position, String text, bool fadeIn)> FloatTextAt;
};
