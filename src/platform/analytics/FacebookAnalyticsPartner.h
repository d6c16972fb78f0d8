#pragma once

#include "platform/analytics/IAnalyticsPartner.h"

/// Sends events to Facebook's analytics, even if its library has failed to start.
class FacebookAnalyticsPartner : public IAnalyticsPartner {
public:
    void Init() override { Activate(); }
    void HandleEvent(const std::string& name, const EventValues& data) override;

private:
    Promise<> Activate();

    bool _initialized = false;
};
