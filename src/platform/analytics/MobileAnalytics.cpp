/*
 * Runs the analytics partners as one group and looks up the advertising id. Server events reach
 * HandleServerEvents() through the handler registered below, and are handed out by the partners'
 * codes. A failure in one partner is logged and doesn't keep the others from their turn, except
 * during Init(). The id lookup may first ask the player about tracking, and its callers share one
 * open question.
 */
#include "platform/analytics/MobileAnalytics.h"

#include "core/Game.h"
#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/ServiceError.h"
#include "engine/time/Engine.h"
#include "net/operations/Operation.h"
#include "platform/PlatformMobile.h"
#include "platform/analytics/AttributionPartner.h"
#include "platform/analytics/CloudAnalyticsPartner.h"
#include "platform/analytics/FacebookAnalyticsPartner.h"

#include <algorithm>

namespace {
const std::string TAG = "[MobileAnalytics] ";

// Indexed by the number of a TrackingStatus, so the order here must match that enum.
constexpr const char* StatusNames[] = {"NOT_DETERMINED", "RESTRICTED", "DENIED", "AUTHORIZED"};

/// The open question whether the player allows tracking; all callers wait for the same answer.
Promise<> trackingPrompt;
const bool KNOWN = RegisterReset([] { trackingPrompt = nullptr; });

const bool KNOWN = Operation::HandleServerEvents.Answer([](const Json& events) {
    if (Game::Mobile) Game::Mobile->Analytics->HandleServerEvents(events);
});

Promise<> AskForTracking() {
    const TrackingStatus status = co_await OutsideServices::All().attribution->AskTracking();
    // Set only after the player has answered, so a question that was cut short can be asked again.
    Preferences::SetNumber(MobileAnalytics::IDFA_VIEW_KEY, 1);
    LogMessage(std::string("AuthorizationStatus: ") + StatusNames[static_cast<int>(status)]);
}
} // namespace

// The list shares the two partners that are also public members. This works because _partners is
// declared after them and members are initialised in the order of declaration.
MobileAnalytics::MobileAnalytics(GameCloudServices* cloud)
    : Attribution(Make<AttributionPartner>())
    , CloudAnalytics(Make<CloudAnalyticsPartner>(cloud))
    , _partners{{"af_event", Attribution},
                {"fb_event", CloudAnalytics}, // "fb" doesn't stand for Facebook here
                {"facebook_event", Make<FacebookAnalyticsPartner>()}} {}

// Defined here because the header only declares the partner classes, and Keep needs them complete
// to release them.
MobileAnalytics::~MobileAnalytics() = default;

void MobileAnalytics::Init() {
    for (const Partner& entry : _partners) entry.partner->Init();
    // A second loop, so that every partner has been through Init() before the first StarApp().
    for (const Partner& entry : _partners) entry.partner->StarApp();
}

void MobileAnalytics::SetUserId(const std::string& uid) {
    // The try stands inside the loop, so a partner that throws is skipped and the next one still
    // gets the uid.
    for (const Partner& entry : _partners) try {
            entry.partner->SetUserId(uid);
        } catch (...) {
            LogError(TAG + "SetUserId Error: " + Failure::Current().Text());
        }
}

void MobileAnalytics::HandleServerEvents(const Json& events) {
    for (const auto& [code, records] : events.Members()) {
        const auto found = std::ranges::find(_partners, code, &Partner::serverCode);
        if (found == _partners.end()) {
            LogWarning(TAG + "Unknown ServerCode " + code);
            continue;
        }
        try {
            found->partner->HandleServerEvent(records);
        } catch (...) {
            LogError(TAG + "Error HandleServerEvents\n" + Failure::Current().Text());
        }
    }
}

Promise<std::string> MobileAnalytics::GetAdvertisingId() {
    LogMessage("Try get advertising id");
    // The leading :: is needed, because inside this class the plain name means the member
    // Attribution.
    const Keep<::Attribution> service = OutsideServices::All().attribution;
    try {
        const std::optional<TrackingStatus> status = service->Tracking();
        if (status)
            LogMessage(std::string("Current authorization status: ") +
                       StatusNames[static_cast<int>(*status)]);
        // An empty status, from a system that reports none, never equals NotDetermined, so no
        // question is asked. The stored key prevents a second question in a later session.
        if (status == TrackingStatus::NotDetermined && !Preferences::Has(IDFA_VIEW_KEY)) {
            if (!trackingPrompt.IsPending()) trackingPrompt = AskForTracking();
            co_await trackingPrompt;
        }
        const std::optional<std::string> id = co_await service->AdvertisingId();
        // The id itself stays out of the log.
        LogMessage(std::string("AdvertId = ") + (id ? "***" : ""));
        co_return id.value_or("");
    } catch (const ServiceError& error) {
        LogWarning("Can't get advert id on " + Device::About().platform + ": " + error.what());
    }
    co_return "";
}
