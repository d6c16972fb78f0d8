#include "ui/hud/icons/IconSources.h"

#include "core/Game.h"
#include "offers/UserNewEvents.h"
#include "offers/UserOffers.h"
#include "offers/kinds/UserOfferInviteFriends.h"
#include "profile/UserData.h"
#include "ui/hud/icons/OffersController.h"

IconSources::IconSources() {
    OffersController::OfferAddEvent.Add(this, [this](IOfferData* data) { IconAdded.Raise(data); });
}

std::vector<Keep<IOfferData>> IconSources::All() {
    std::vector<Keep<IOfferData>> all;
    if (!Game::User || !Game::User->Offers) return all;
    all.assign(Game::User->Offers->All.begin(), Game::User->Offers->All.end());
    if (!Game::Global) return all;
    // TODO(teams): the player's team events
    for (const auto& [id, notice] : Game::User->NewEvents->All) all.push_back(notice);
    // TODO(cups): the cups
    // TODO(races): the races
    // TODO(pass): the passes
    // TODO(hunger): the hunger events
    // TODO(dig): the dig events
    return all;
}

std::vector<PopupData*> IconSources::Offers(std::string_view type) const {
    std::vector<PopupData*> found;
    for (IOfferData* data : All())
        if (data->Type() == type) found.push_back(data);
    return found;
}

PopupData* IconSources::InviteFriends() const {
    auto* offer = Game::User->Offers->GetByType<UserOfferInviteFriends3>(true);
    return offer && offer->Progress < 1 ? offer : nullptr;
}

PopupData* IconSources::SoftUpdate() const {
    const auto notices = Offers("soft_update");
    return notices.empty() ? nullptr : notices.front();
}
