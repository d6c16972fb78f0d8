/*
 * Starts Facebook's analytics and forwards events to it.
 */
#include "platform/analytics/FacebookAnalyticsPartner.h"

#include "engine/core/Log.h"
#include "engine/device/OutsideServices.h"

Promise<> FacebookAnalyticsPartner::Activate() {
    const Keep<Analytics> service = OutsideServices::All().socialAnalytics;
    // The check is awaited only until it has succeeded once, so a failed start is tried again at
    // the next Init(). Collection is switched on at each successful call.
    if (!_initialized) {
        _initialized = co_await service->Check() == Analytics::Available;
        LogMessage(TAG() + (_initialized ? "initialized" : "Failed to Initialize the Facebook SDK"));
    }
    if (_initialized) service->Collect(true);
}

void FacebookAnalyticsPartner::HandleEvent(const std::string& name, const EventValues& data) {
    OutsideServices::All().socialAnalytics->Send(name, data);
}
