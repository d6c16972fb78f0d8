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
    std::string data; ///< a text for the game, which gets it back with the notification
};

/// Notifications that the game schedules on the device. This base class stands for a device that shows none.
class Notifications : public Counted {
public:
    virtual bool IsPermitted() const { return false; }
    virtual Promise<bool> AskPermission() { return Promise<bool>::Resolved(false); }
    virtual void AddChannel(const std::string& id, const std::string& name, const std::string& description) {}
    /// Schedules a notification for its time, and replaces one with the same id.
    virtual void Send(const Notification& notification) {}
    virtual void Cancel(int id) {}
    virtual void CancelAll() {}
    /// The notification that the player has tapped to open the game; nothing if the game was opened in
    /// another way.
    virtual std::optional<Notification> OpenedBy() const { return {}; }

    Event<const Notification&> Received; ///< raised for a notification that falls due while the game runs
};
