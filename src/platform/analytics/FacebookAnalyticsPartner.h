#pragma once

#include "platform/analytics/IAnalyticsPartner.h"

/// Facebook's events of applications. They are passed on also when its kit has failed to start.
class FacebookAnalyticsPartner : public IAnalyticsPartner {
public:
    void Init() override { Activate(); }
    void HandleEvent(const std::string& name, const EventValues& data) override;

private:
    Promise<> Activate();

    bool _initialized = false;
};
