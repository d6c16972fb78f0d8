/*
 * Declares the partner that puts its calls off until the cloud services have started.
 */
#pragma once

#include "platform/GameCloudServices.h"
#include "platform/analytics/IAnalyticsPartner.h"

#include <functional>

struct AdvertInfo;

/// The service that counts events. Events wait until the service has started.
class CloudAnalyticsPartner : public IAnalyticsPartner {
public:
    explicit CloudAnalyticsPartner(GameCloudServices* cloud)
        : _cloud(cloud) {}

    void Init() override;
    void SetUserId(const std::string& uid) override;
    void HandleEvent(const std::string& name, const EventValues& data) override;
    void LogMediationImpressionData(const AdvertInfo& impressionData);
    void ResetAnalyticsData();

private:
    // Use this for any new call to the service. The action may run later, so it must capture
    // copies, not references to arguments.
    void WhenStarted(std::function<void(Analytics&)> action);

    Keep<GameCloudServices> _cloud;
};
