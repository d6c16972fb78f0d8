#pragma once

#include "engine/data/Json.h"
#include "platform/analytics/IAnalyticsPartner.h"

/// The service that finds out which advert has brought the player to the game. It is also told what the
/// adverts in the game earn.
class AttributionPartner : public IAnalyticsPartner {
public:
    /// The service's last report, as {"data", "uid"}, for the registration with the server. Null until there
    /// is one.
    static inline Json ConversionData;
    /// Returns the id by which the service knows this device.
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
