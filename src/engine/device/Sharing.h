#pragma once

#include "engine/core/Log.h"
#include "engine/core/Promise.h"

#include <cstdint>
#include <string>

enum class ShareResult : std::uint8_t { Undetermined, Shared, NotShared };

/// The system's dialog for sending a text or picture to other people. This base class stands for a system
/// without such a dialog.
class Sharing : public Counted {
public:
    struct Picture {
        std::string png, fileName;
    };
    virtual Promise<ShareResult> Share(const std::string& title, const std::string& text,
                                       const Picture& picture = {}) {
        LogMessage("No sharing set up for this platform.");
        return Promise<ShareResult>::Resolved(ShareResult::Undetermined);
    }
};

/// The app store's dialog in which the player reviews the game. `Prepare` and `Show` are rejected with a
/// ServiceError if they fail. This base class stands for a store without such a dialog.
class ReviewPrompt : public Counted {
public:
    virtual Promise<> Prepare();
    /// Shows the dialog. Each call needs a new call of Prepare before it.
    virtual Promise<> Show();
};
