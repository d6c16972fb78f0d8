#pragma once

#include "ui/windows/offers/OfferWindow.h"

class OfferTeamWindowPlashkaView;
class UserOfferTeam;

/// Shows the packs of the team's offer, one below the other. Closes after a purchase.
class OfferTeamWindow final : public OfferWindow {
    COMPONENT(OfferTeamWindow, OfferWindow)
public:
    static OfferTeamWindow* Of(UserOfferTeam* offer);

private:
    void Init(UserOfferTeam* offer);

    std::vector<Ref<OfferTeamWindowPlashkaView>> _packs;
};
