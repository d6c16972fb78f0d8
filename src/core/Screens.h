#pragma once

#include "core/UpCall.h"
#include "engine/core/Geometry.h"

#include <string>

class Object;

/// What any model may ask of the screen. A call that belongs to one feature is declared by that feature.
/// Promises are resolved when the window has closed, and at once when there is none.
class Screens {
public:
    using String = const std::string&;

    // --- Dialogs ---

    /// With one button.
    static inline ScreenCall<Promise<>(String title, String text, String button)> ShowInfo;
    /// See InfoWindow::OfError.
    static inline ScreenCall<Promise<>(String key, String message)> ShowError;
    static inline ScreenCall<Promise<>()> ShowNoConnection;
    /// In the browser. Where none opens, the player may copy the address. The title is a key.
    static inline ScreenCall<Promise<>(std::string title, std::string address)> OpenPage;

    // --- Where the player is ---

    /// The top window, the level or the menu's tab; null on the way from one to another.
    static inline ScreenCall<Counted*()> InFront;
    /// Who lets the player go on while the server is asked notes where they were, and tells of a failure only
    /// there.
    static bool IsStillIn(const Ref<Counted>& place) {
        return !InFront.IsAnswered() || (place && place == InFront());
    }

    // --- All windows ---

    static inline ScreenCall<Promise<>(String reason)> CloseAll;
    static inline ScreenCall<Promise<>()> WhenAllClosed;
    static inline ScreenCall<int()> OpenedWindowsCount;
    static inline ScreenCall<bool()> IsAnyTutorActive;
    /// One that only waits for its window doesn't count: it may wait for ever.
    static inline ScreenCall<bool()> IsAnyTutorLeading;

    // --- Over the windows ---

    static inline ScreenCall<void()> ShowSpinner;
    static inline ScreenCall<void()> HideSpinner;
    static inline ScreenCall<void(Object* node, String text, bool fadeIn)> FloatTextIn;
    static inline ScreenCall<void(Vector3 position, String text, bool fadeIn)> FloatTextAt;
};
