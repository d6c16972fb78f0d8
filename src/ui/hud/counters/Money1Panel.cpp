/*
 * Connects the base counter to the player's coins and decides when the advert dot is visible.
 * Advert events, taps and lifting all end in UpdateAdNotify, which works the dot out afresh from
 * the two flags and the advert's availability.
 */
#include "ui/hud/counters/Money1Panel.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "profile/GameChecks.h"
#include "profile/UserAdType.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/adverts/UserAds.h"

COMPONENT_FIELDS(Money1Panel, FIELD(_adNotify), FIELD(_btnPlus));

// Null without a player, in which case OnCreated of the base class subscribes to nothing.
Observable<std::int64_t>* Money1Panel::Property() const {
    return Game::User ? Game::User->Items->ReactiveMoney1() : nullptr;
}

void Money1Panel::OnStart() {
    EventController::AddListener(this, &Money1Panel::OnAdsUpdated);
    EventController::AddListener(this, &Money1Panel::OnAdWatched);
    UpdateAdNotify();
}

void Money1Panel::OnAddClick() {
    GameChecks::ShowBank(Game::Static->Items->Money1());
    UpdateAdNotify();
}

void Money1Panel::UpdateAdNotify() {
    _adNotify->SetActive(
        !_iconsHided && !_isLifted && Game::User &&
        Game::User->Ads->IsRewardAdAvailable(static_cast<int>(UserAdType::AD_BANK_MONEY), true));
}

void Money1Panel::AddToWindow() {
    ResourcePanel::AddToWindow();
    SetLifted(true);
}

void Money1Panel::AddBackToHud() {
    ResourcePanel::AddBackToHud();
    SetLifted(false);
}

void Money1Panel::SetLifted(bool isLifted) {
    _isLifted = isLifted;
    // HideIcons destroys the plus sign, so it may be gone when the counter is lifted or put back.
    if (_btnPlus) _btnPlus->SetActive(!isLifted);
    UpdateAdNotify();
}

void Money1Panel::HideIcons() {
    // The flag keeps later advert events from showing the dot again.
    _iconsHided = true;
    _adNotify->SetActive(false);
    if (_btnPlus) _btnPlus->Destroy();
}
