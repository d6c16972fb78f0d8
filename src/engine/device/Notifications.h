#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"

#include <cstdint>
#include <optional>
#include <string>

struct Notification {
    int id = 0;
    std::int64_t time = 0; ///< seconds since 1970, UTC
    std::string channel, title, text, smallIcon, largeIcon;
    std::string data; ///< comes back with the notification
};

/// What the device shows while the game isn't running. This class itself is the device that shows nothing.
class Notifications : public Counted {
public:
    virtual bool IsPermitted() const { return false; }
    virtual Promise<bool> AskPermission() { return Promise<bool>::Resolved(false); }
    virtual void AddChannel(const std::string& id, const std::string& name, const std::string& description) {}
    /// Replaces one with the same id.
    virtual void Send(const Notification& notification) {}
    virtual void Cancel(int id) {}
    virtual void CancelAll() {}
    /// The one that was tapped to open the game.
    virtual std::optional<Notification> OpenedBy() const { return {}; }

    Event<const Notification&> Received; ///< one that fell due while the game runs
};
