#pragma once

#include "engine/scene/Object.h"

class OfferTeamWindowPlashkaView;
class ScrollSnap;
class Text;
class UserOfferTeam;

/// The row of the shop for the team's offer, with the offer's packs side by side. The row disappears when the
/// offer ends.
class BankOfferTeamItemPanel final : public Component {
    COMPONENT(BankOfferTeamItemPanel, Component)
public:
    void Init(UserOfferTeam* offerTeam);

private:
    Ref<Text> _heading;
    Ref<ScrollSnap> _pages;
    Ref<OfferTeamWindowPlashkaView> _packTemplate;
};
