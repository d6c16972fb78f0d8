#pragma once

#include "engine/core/Promise.h"

#include <optional>
#include <string>

/// Asks the player what to do if the saved game can't be read, or if the server refuses its account.
class SavedGameCheck {
public:
    /// Looks for saved files that can't be opened now. Returns a text that names the first one; nothing if
    /// all can be opened. A start without these files could begin a new game.
    static std::optional<std::string> FindClosed();
    /// Tells the player that saved files can't be opened, and tries again after each press of the button.
    /// Resolved when they can be opened.
    static Promise<> WaitUntilOpen();

    /// Asks the player whether to try again or to begin a new game. Called if every copy of the saved game is
    /// too damaged to be used.
    static Promise<> AskToBeginAnew();

    /// Tells the player that the server has lost the account, or refuses it. If the player wants to go on
    /// under a new account, the program quits, because that needs a new start.
    static Promise<> TellOfLostAccount();
};
