#pragma once

#include "engine/core/Promise.h"

#include <string>
#include <vector>

class AttributionPartner;
class CloudAnalyticsPartner;
class GameCloudServices;
class IAnalyticsPartner;
class Json;

/// Keeps the analytics partners. It starts them, tells them the player's uid, and gives them the events that
/// the server has chosen for them.
class MobileAnalytics : public Counted {
public:
    static constexpr const char* IDFA_VIEW_KEY = "idfa_view";

    explicit MobileAnalytics(GameCloudServices* cloud);
    ~MobileAnalytics() override;

    const Keep<AttributionPartner> Attribution;
    const Keep<CloudAnalyticsPartner> CloudAnalytics;

    void Init();
    void SetUserId(const std::string& uid);
    /// Gives the partners their events. `events` comes from an answer of the server: lists of events, by the
    /// partners' codes.
    void HandleServerEvents(const Json& events);

    /// Returns the device's advertising id, or "" if it isn't available. Some systems first ask the player
    /// for permission.
    static Promise<std::string> GetAdvertisingId();

private:
    struct Partner {
        std::string serverCode;
        Keep<IAnalyticsPartner> partner;
    };
    std::vector<Partner> _partners;
};
