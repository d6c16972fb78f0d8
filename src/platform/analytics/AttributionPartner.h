#pragma once

#include "engine/data/Json.h"
#include "platform/analytics/IAnalyticsPartner.h"

/// The service that finds out which advert brought the player, and what the player's own adverts earn.
class AttributionPartner : public IAnalyticsPartner {
public:
    /// {"data", "uid"} of its last report; null until there is one. A guest's registration carries it.
    static inline Json ConversionData;
    /// The service's name for this device.
    static std::string AttributionId();

    void Init() override;
    void StarApp() override;
    void SetUserId(const std::string& uid) override;
    void HandleEvent(const std::string& name, const EventValues& data) override;
    void LogAdRevenue(const std::string& monetizationNetwork, const std::string& mediationNetwork,
                      double eventRevenue, const std::string& revenueCurrency,
                      const EventValues& additionalParameters);

private:
    void OnConversionData(const std::string& conversionData);

    bool _wasInited = false;
};
