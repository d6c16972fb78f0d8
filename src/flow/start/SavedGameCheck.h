#pragma once

#include "engine/core/Promise.h"

#include <optional>
#include <string>

/// Stands between the start and a new game that would take the place of an old one.
class SavedGameCheck {
public:
    /// What lies in the folder and can't be opened now: it belongs to another user of the device, or the disk
    /// fails. A start without it would begin anew, here and at the server. Gives the reason.
    static std::optional<std::string> FindClosed();
    /// The player is told, and tries again.
    static Promise<> WaitUntilOpen();

    /// Every copy is damaged, and the server had nothing to offer in time.
    static Promise<> AskToBeginAnew();

    /// The server has lost the account, or doesn't let it in. To go on without it the game has to start
    /// again, so it ends then.
    static Promise<> TellOfLostAccount();
};
