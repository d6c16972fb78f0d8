#pragma once

#include "core/Game.h"
#include "core/Screens.h"
#include "engine/core/Callback.h"

#include <memory>
#include <string>

/// What a purchase does on the screen, such as closing a window. A call for a window that isn't open does
/// nothing.
class PurchaseScreens {
public:
    /// Shows a line of text that floats over all windows.
    static void Tell(const char* textKey) { Screens::FloatTextAt({}, Game::Localize(textKey), false); }
    /// Shows the spinner. A tap calls `onTap` and hides the spinner.
    static inline ScreenCall<void(Callback<> onTap)> ShowLoader;
    /// Closes the window whose class has this name, even if the window forbids that. False if it isn't open.
    static inline ScreenCall<bool(const std::string& window)> CloseWindow;
    /// Raises WindowsController::WindowSomeAction for the window whose class has this name.
    static inline ScreenCall<void(const std::string& window)> DispatchWindowAction;
    /// Breaks the money box in its window, and then calls `showReward`. False if that window isn't open.
    static inline ScreenCall<bool(Callback<Promise<>()> showReward)> BreakMoneyBox;
    /// Keeps new windows from opening as long as the returned object exists.
    static inline ScreenCall<std::shared_ptr<void>()> RefuseWindows;
};
