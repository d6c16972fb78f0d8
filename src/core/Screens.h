#pragma once

#include "core/UpCall.h"
#include "engine/core/Geometry.h"

#include <string>

class Object;

/// Calls by which any model can show something to the player. A call that belongs to one feature is declared
/// by that feature instead. `ShowInfo`, `ShowError` and `ShowNoConnection` are resolved when their window has
/// closed, or at once if there is no window system.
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

    /// The window, level or tab of the menu that the player sees in front. Null if a level is being started
    /// and no window is open.
    static inline ScreenCall<Counted*()> InFront;
    /// True if `place`, an earlier result of `InFront`, is still in front. Code that lets the player go on
    /// during a request asks this before it reports a failure.
    static bool IsStillIn(const Ref<Counted>& place) {
        return !InFront.IsAnswered() || (place && place == InFront());
    }

    // --- All windows ---

    static inline ScreenCall<Promise<>(String reason)> CloseAll;
    static inline ScreenCall<Promise<>()> WhenAllClosed;
    static inline ScreenCall<int()> OpenedWindowsCount;
    static inline ScreenCall<bool()> IsAnyTutorActive;
    /// True if a tutorial guides the player now. False if each active tutorial only waits for its window,
    /// because that window may never open.
    static inline ScreenCall<bool()> IsAnyTutorLeading;

    // --- Over the windows ---

    static inline ScreenCall<void()> ShowSpinner;
    static inline ScreenCall<void()> HideSpinner;
    static inline ScreenCall<void(Object* node, String text, bool fadeIn)> FloatTextIn;
    static inline ScreenCall<void(Vector3 position, String text, bool fadeIn)> FloatTextAt;
};
