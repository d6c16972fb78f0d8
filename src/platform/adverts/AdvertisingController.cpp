#include "platform/adverts/AdvertisingController.h"

#include "core/Game.h"
#include "core/GameEvents.h"
#include "core/Screens.h"
#include "engine/time/Streams.h"
#include "foundation/GameTime.h"
#include "platform/adverts/MediationAdvertising.h"
#include "profile/UserData.h"
#include "profile/adverts/UserAds.h"

#include <algorithm>

void AdvertisingController::UpdatePartner(const std::string& name,
                                          const AbstractMobileAdvertising::ServerSettings& data) {
    if (name == MediationAdvertising::NAME && !Partners.Has(name))
        Partners[name] = Make<MediationAdvertising>();
    const Keep<AbstractMobileAdvertising> partner = Partners.Get(name);
    if (!partner) return;
    partner->UpdateData(data);
    partner->UpdateServerSettings(data);
}

void AdvertisingController::DestroyPartners() {
    for (const auto& [name, partner] : std::exchange(Partners, {})) partner->Destroy();
}

bool AdvertisingController::IsAdShowing() const {
    return std::ranges::any_of(Partners, [](const auto& entry) { return entry.second->IsAdShowing; });
}

void AdvertisingController::SetViewTime() {
    StartAdvTime = GameTime::Now();
}

void AdvertisingController::DropText() {
    Screens::FloatTextAt({}, Game::Localize("no_reward_text"), false);
}

void AdvertisingController::OnEmptyVideo() {
    Screens::ShowInfo(Game::Localize("attention"), Game::Localize("no_reward_text"), Game::Localize("ok"));
}

bool AdvertisingController::IsRewardAvailable(AdPointId point) const {
    return Game::User && Game::User->Ads && Game::User->Ads->IsRewardAdAvailable(point.id, false);
}
