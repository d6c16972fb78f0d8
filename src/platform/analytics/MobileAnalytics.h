#pragma once

#include "engine/core/Promise.h"

#include <string>
#include <vector>

class AttributionPartner;
class CloudAnalyticsPartner;
class GameCloudServices;
class IAnalyticsPartner;
class Json;

/// The one way to the analytics partners. They get their start, the player's uid, and the events that the
/// server addresses to them; what goes wrong with one doesn't keep the others from theirs.
class MobileAnalytics : public Counted {
public:
    static constexpr const char* IDFA_VIEW_KEY = "idfa_view";

    explicit MobileAnalytics(GameCloudServices* cloud);
    ~MobileAnalytics() override;

    const Keep<AttributionPartner> Attribution;
    const Keep<CloudAnalyticsPartner> CloudAnalytics;

    void Init();
    void SetUserId(const std::string& uid);
    /// The "events" of an answer: lists of records, by the server's code of their partner.
    void HandleServerEvents(const Json& events);

    /// "" when there is none. Where the system asks the person first, it does so once after the install.
    static Promise<std::string> GetAdvertisingId();

private:
    struct Partner {
        std::string serverCode;
        Keep<IAnalyticsPartner> partner;
    };
    std::vector<Partner> _partners;
};
