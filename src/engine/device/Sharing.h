#pragma once

#include "engine/core/Log.h"
#include "engine/core/Promise.h"

#include <cstdint>
#include <string>

enum class ShareResult : std::uint8_t { Undetermined, Shared, NotShared };

/// The system's sheet for passing something on to others. Every call has exactly one result. This class
/// itself is the system without one.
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

/// The store's own window for a review, in two steps. Both are rejected with a ServiceError that bears a
/// code. This class itself is the store without one.
class ReviewPrompt : public Counted {
public:
    virtual Promise<> Prepare();
    /// Serves once for every Prepare.
    virtual Promise<> Show();
};
