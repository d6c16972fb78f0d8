#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"

#include <optional>
#include <string>
#include <utility>
#include <vector>

using EventValues = std::vector<std::pair<std::string, std::string>>;

/// A service that counts events and sends push messages. This class itself is the one that isn't there.
class Analytics : public Counted {
public:
    static constexpr const char* Available = "Available";

    /// Asked once, before everything else: Available, or the name of what is wrong.
    virtual Promise<std::string> Check() { return Promise<std::string>::Resolved("UnavailableOther"); }
    virtual void Collect(bool on) {}
    /// After so long without the game, coming back counts as a new visit.
    virtual void SetVisitPause(int minutes) {}
    virtual void SetUser(const std::string& id) {}
    virtual void Send(const std::string& event, const EventValues& values) {}

    /// Forgets the person, and all that it hasn't sent on yet.
    virtual void Forget() {}
    virtual Promise<bool> AskPushPermission() { return Promise<bool>::Resolved(false); }
    virtual Promise<std::string> PushToken();
    Event<const std::string&> PushTokenChanged;
};

enum class TrackingStatus : std::uint8_t { NotDetermined, Restricted, Denied, Authorized };

/// Finds out which advert brought the person to the game. This class itself is the one that isn't there.
class Attribution : public Counted {
public:
    virtual void Start(const std::string& key, const std::string& application) {}
    virtual std::string DeviceId() const { return ""; }
    virtual void SetUser(const std::string& id) {}
    virtual void Send(const std::string& event, const EventValues& values) {}
    virtual void SendAdvertIncome(const std::string& network, const std::string& mediation, double income,
                                  const std::string& currency, const EventValues& values) {}

    /// Where the person came from, some time after the start: a JSON text.
    Event<const std::string&> Answered;
    Event<const std::string&> Failed;

    /// What the person has said about being tracked; nothing on systems that don't ask.
    virtual std::optional<TrackingStatus> Tracking() const { return {}; }
    virtual Promise<TrackingStatus> AskTracking() {
        return Promise<TrackingStatus>::Resolved(TrackingStatus::Restricted);
    }
    /// The device's name for advertisers; nothing without the person's consent.
    virtual Promise<std::optional<std::string>> AdvertisingId();
    /// The mark of the link through which the game was installed, when there was one.
    virtual Promise<std::optional<std::string>> InstallSource();
};
