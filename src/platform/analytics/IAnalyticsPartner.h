#pragma once

#include "engine/core/Counted.h"
#include "engine/device/Analytics.h"

class Json;

/// An outside service that gets events about the player. HandleServerEvent() passes on those that the game's
/// server has chosen.
class IAnalyticsPartner : public Counted {
public:
    /// Called at each load of the game, before `StarApp`. Not called in a web page.
    virtual void Init() = 0;
    virtual void StarApp() {}
    virtual void SetUserId(const std::string& uid) {}

    /// Sends the partner the events that the server has chosen: a list of {"ev_name", "ev_data"}. If a record
    /// can't be read, a warning is logged, and the rest of the list is left out.
    void HandleServerEvent(const Json& token);
    virtual void HandleEvent(const std::string& name, const EventValues& data) = 0;

protected:
    std::string TAG() const;
};
