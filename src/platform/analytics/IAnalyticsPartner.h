#pragma once

#include "engine/core/Counted.h"
#include "engine/device/Analytics.h"

class Json;

/// An outside service that hears of the player. The game's own events don't come here: they go to its server,
/// which picks those that a partner is to get.
class IAnalyticsPartner : public Counted {
public:
    /// Both come with each load.
    virtual void Init() = 0;
    virtual void StarApp() {}
    virtual void SetUserId(const std::string& uid) {}

    /// A list of {"ev_name", "ev_data"}. A record that can't be read ends it, with a warning.
    void HandleServerEvent(const Json& token);
    virtual void HandleEvent(const std::string& name, const EventValues& data) = 0;

protected:
    std::string TAG() const;
};
