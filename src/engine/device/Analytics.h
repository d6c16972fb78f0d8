#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"

#include <optional>
#include <string>
#include <utility>
#include <vector>

using EventValues = std::vector<std::pair<std::string, std::string>>;

/// A service that counts events and sends push messages. This base class stands for a device without such a
/// service.
class Analytics : public Counted {
public:
    static constexpr const char* Available = "Available";

    /// Checks whether the service can be used. Resolved with `Available`, or with the name of the fault.
    virtual Promise<std::string> Check() { return Promise<std::string>::Resolved("UnavailableOther"); }
    virtual void Collect(bool on) {}
    /// Sets the minutes of absence after which the player's return begins a new visit.
    virtual void SetVisitPause(int minutes) {}
    virtual void SetUser(const std::string& id) {}
    virtual void Send(const std::string& event, const EventValues& values) {}

    /// Deletes the player's id and all events from the service.
    virtual void Forget() {}
    virtual Promise<bool> AskPushPermission() { return Promise<bool>::Resolved(false); }
    virtual Promise<std::string> PushToken();
    Event<const std::string&> PushTokenChanged;
};

enum class TrackingStatus : std::uint8_t { NotDetermined, Restricted, Denied, Authorized };

/// A service that finds out which advert has brought the player to the game. This base class stands for a
/// device without such a service.
class Attribution : public Counted {
public:
    virtual void Start(const std::string& key, const std::string& application) {}
    virtual std::string DeviceId() const { return ""; }
    virtual void SetUser(const std::string& id) {}
    virtual void Send(const std::string& event, const EventValues& values) {}
    virtual void SendAdvertIncome(const std::string& network, const std::string& mediation, double income,
                                  const std::string& currency, const EventValues& values) {}

    /// Raised some time after the start, with a JSON text that says where the player came from.
    Event<const std::string&> Answered;
    Event<const std::string&> Failed;

    /// Whether the player allows tracking. Nothing on systems that don't ask the player.
    virtual std::optional<TrackingStatus> Tracking() const { return {}; }
    virtual Promise<TrackingStatus> AskTracking() {
        return Promise<TrackingStatus>::Resolved(TrackingStatus::Restricted);
    }
    /// The identifier of this device for advertisers. Nothing, for example, without the player's consent.
    virtual Promise<std::optional<std::string>> AdvertisingId();
    /// The referrer in the link through which the game was installed, if one is known.
    virtual Promise<std::optional<std::string>> InstallSource();
};
