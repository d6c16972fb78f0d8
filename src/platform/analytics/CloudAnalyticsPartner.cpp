/*
 * Passes events, the player's uid and advert income to the cloud analytics service. Every call
 * goes through WhenStarted(), which runs its action once the cloud services' Init() promise
 * resolves. Callers therefore needn't know whether the service is ready.
 */
#include "platform/analytics/CloudAnalyticsPartner.h"

#include "core/Game.h"
#include "engine/device/Adverts.h"
#include "engine/device/OutsideServices.h"
#include "net/ServerLogs.h"

namespace {
constexpr int MinutesBetweenVisits = 30;
} // namespace

void CloudAnalyticsPartner::WhenStarted(std::function<void(Analytics&)> action) {
    // The service is looked up when the action runs, not when the action is queued.
    _cloud->Init().Then(this, [action = std::move(action)] { action(*OutsideServices::All().analytics); });
}

void CloudAnalyticsPartner::Init() {
    WhenStarted([this](Analytics& service) {
        service.Collect(true);
        service.SetVisitPause(MinutesBetweenVisits);
        LogMessage(TAG() + "initialized");
    });
}

void CloudAnalyticsPartner::SetUserId(const std::string& uid) {
    // The uid is captured by copy, since the caller's string may be gone when the action runs.
    // HandleEvent() copies its arguments for the same reason.
    WhenStarted([uid](Analytics& service) { service.SetUser(uid); });
}

void CloudAnalyticsPartner::HandleEvent(const std::string& name, const EventValues& data) {
    WhenStarted([name, data](Analytics& service) { service.Send(name, data); });
}

void CloudAnalyticsPartner::LogMediationImpressionData(const AdvertInfo& impressionData) {
    // The values are taken at once, while impressionData is valid. Missing revenue is counted as
    // 0.
    const Json::Map values{{"ad_platform", "mediation"},
                           {"ad_source", impressionData.adNetwork},
                           {"ad_unit_name", impressionData.instanceName},
                           {"ad_format", impressionData.adUnit},
                           {"currency", "USD"},
                           {"value", impressionData.revenue.value_or(0)}};
    WhenStarted([values](Analytics& service) {
        ServerLogs::SendLog("fb_ad_impression", values);
        EventValues texts;
        // The service takes its values as text, so a revenue number is converted here, while the
        // server log gets the original values.
        for (const auto& [key, value] : values) texts.emplace_back(key, value.Text());
        service.Send("ad_impression", texts);
    });
}

void CloudAnalyticsPartner::ResetAnalyticsData() {
    LogMessage(TAG() + "Reset analytics data");
    WhenStarted([](Analytics& service) { service.Forget(); });
}
