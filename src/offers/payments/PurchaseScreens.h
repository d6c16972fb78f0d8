#pragma once

#include "core/Game.h"
#include "core/Screens.h"
#include "engine/core/Callback.h"

#include <memory>
#include <string>

/// What a purchase asks of the screen. A window that isn't open is skipped: the purchase may end long after
/// it, or in another run.
class PurchaseScreens {
public:
    /// A line that floats over everything, also over the shop.
    static void Tell(const char* textKey) { Screens::FloatTextAt({}, Game::Localize(textKey), false); }
    /// The spinner; a tap on it gives up waiting.
    static inline ScreenCall<void(Callback<> onTap)> ShowLoader;
    /// Closes the window of this class, even if the window forbids that. False when it isn't open.
    static inline ScreenCall<bool(const std::string& window)> CloseWindow;
    /// The player has done in it what it was opened for.
    static inline ScreenCall<void(const std::string& window)> DispatchWindowAction;
    /// The money box's window breaks its box, and then calls `showReward`. False when it isn't open.
    static inline ScreenCall<bool(Callback<Promise<>()> showReward)> BreakMoneyBox;
    /// No window opens while the result lives.
    static inline ScreenCall<std::shared_ptr<void>()> RefuseWindows;
};
