/*
 * Connects the game's analytics interface to the device's attribution service. Init() subscribes
 * to the service's answers and starts it, and StarApp() then stores the device's id in the
 * player's registration data. When a conversion report arrives, it goes to the server log and is
 * kept in the shared ConversionData.
 */
#include "platform/analytics/AttributionPartner.h"

#include "core/Game.h"
#include "core/GameConsts.h"
#include "engine/device/OutsideServices.h"
#include "engine/time/Engine.h"
#include "net/ServerLogs.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"

namespace {
// The report is static and would outlive a reset of the game, so it is cleared there.
const bool KNOWN = RegisterReset([] { AttributionPartner::ConversionData = {}; });

Attribution& Tracker() {
    return *OutsideServices::All().attribution;
}
} // namespace

std::string AttributionPartner::AttributionId() {
    return Tracker().DeviceId();
}

void AttributionPartner::Init() {
    // Init() is called at each load of the game. Without this guard the handlers would be added
    // again and the service started again.
    if (std::exchange(_wasInited, true)) return;
    const AttributionSettings settings = GameConsts().AttributionSettings;
    LogMessage(TAG() + "Init " + settings.AppId);
    // Both handlers are added before Start(), so an early answer can't be missed.
    Tracker().Answered.Add(this, &AttributionPartner::OnConversionData);
    Tracker().Failed.Add(
        this, [this](const std::string& error) { LogMessage(TAG() + "onConversionDataFail " + error); });
    Tracker().Start(settings.DevKey, settings.AppId);
}

void AttributionPartner::StarApp() {
    const std::string id = AttributionId();
    // Without an id there is nothing to register, and an id stored earlier isn't overwritten with
    // an empty one.
    if (id.empty()) return;
    LogMessage(TAG() + "AttributionId " + id);
    if (Game::User) Game::User->RegisterData->SetAttributionId(id);
}

void AttributionPartner::OnConversionData(const std::string& conversionData) {
    LogMessage(TAG() + "onConversionDataSuccess " + conversionData);
    ConversionData = ServerLogs::SendAttributionConversionData(conversionData, AttributionId());
}

void AttributionPartner::SetUserId(const std::string& uid) {
    Tracker().SetUser(uid);
}

void AttributionPartner::HandleEvent(const std::string& name, const EventValues& data) {
    Tracker().Send(name, data);
}

void AttributionPartner::LogAdRevenue(const std::string& monetizationNetwork,
                                      const std::string& mediationNetwork, double eventRevenue,
                                      const std::string& revenueCurrency,
                                      const EventValues& additionalParameters) {
    Tracker().SendAdvertIncome(monetizationNetwork, mediationNetwork, eventRevenue, revenueCurrency,
                               additionalParameters);
}
