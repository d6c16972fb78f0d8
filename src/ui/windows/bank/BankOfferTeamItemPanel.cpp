/*
 * Builds one page for each pack of the team's offer that has bank data, then checks every second
 * whether the row should go. The pages are added from the highest id down to 1.
 */
#include "ui/windows/bank/BankOfferTeamItemPanel.h"

#include "engine/ui/Pointer.h"
#include "engine/ui/ScrollSnap.h"
#include "engine/ui/Text.h"
#include "foundation/GameTime.h"
#include "offers/kinds/UserOfferTeam.h"
#include "ui/windows/offers/team/OfferTeamWindowPlashkaView.h"

COMPONENT_FIELDS(BankOfferTeamItemPanel, FIELD(_heading), FIELD(_pages), FIELD(_packTemplate));

void BankOfferTeamItemPanel::Init(UserOfferTeam* offerTeam) {
    _heading->Set(offerTeam->Title());
    for (int id = UserOfferTeam::ITEMS_COUNT; id >= 1; --id) {
        if (!offerTeam->GetBankDataById(id)) continue;
        // Read before the page is added, the count is that page's index: with two pages present,
        // the row starts at 2.
        if (id == offerTeam->GetNotBuyYetIndex()) _pages->startingPanel = _pages->PanelCount();
        Object* page = _pages->AddToBack(_packTemplate->Owner());
        page->SetActive(true);
        page->Get<OfferTeamWindowPlashkaView>()->Init(offerTeam, id);
    }
    GameTime::EverySecond(this, [this, offer = Keep(offerTeam)] {
        // The row stays while the player presses something, because the rows below move up when it goes.
        if (!offer->IsAvailable() && !Pointer::Held()) Owner()->Destroy();
    });
}
