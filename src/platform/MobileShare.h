#pragma once

#include "engine/core/Promise.h"
#include "engine/device/Sharing.h"

/// Opens the system's dialog for sending a text to other people.
class MobileShare : public Counted {
public:
    /// Seconds after which a dialog counts as closed, even if the device hasn't reported that.
    static constexpr float LongestWait = 10;

    /// Resolved when the player has shared the text, or closed the dialog. While another dialog counts as
    /// open (see LongestWait), resolved at once with NotShared.
    Promise<ShareResult> ShareText(std::string title, std::string text, Sharing::Picture picture = {});

private:
    bool _isProcessing = false;
};
