/*
 * Opens the window of a team's offer and hands the offer to the pack views in its template. The
 * views fill themselves, and those without a pack remove themselves.
 */
#include "ui/windows/offers/team/OfferTeamWindow.h"

#include "core/Game.h"
#include "offers/kinds/UserOfferTeam.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/offers/team/OfferTeamWindowPlashkaView.h"

COMPONENT_FIELDS(OfferTeamWindow, FIELD(_packs));

static const bool KNOWN =
    UserOfferTeam::ShowWindow.Answer([](UserOfferTeam* offer) { OfferTeamWindow::Of(offer); });

OfferTeamWindow* OfferTeamWindow::Of(UserOfferTeam* offer) {
    return Game::Windows->ScreenChange<OfferTeamWindow>(OtherWindows::Close,
                                                        [&](auto* window) { window->Init(offer); });
}

void OfferTeamWindow::Init(UserOfferTeam* offer) {
    SetOffer(offer);
    int pack = 0;
    // Pack numbers start at 1 and follow the order of the views: the first view gets pack 1, the
    // third pack 3.
    for (OfferTeamWindowPlashkaView* view : _packs) view->Init(offer, ++pack);
    CloseWithOffer();
}
