#pragma once

#include "engine/scene/Object.h"

class OfferTeamWindowPlashkaView;
class ScrollSnap;
class Text;
class UserOfferTeam;

/// The team's offer as the first row of the shop. The offer's packs stand side by side, the most expensive
/// one first. The row disappears when the offer ends.
class BankOfferTeamItemPanel final : public Component {
    COMPONENT(BankOfferTeamItemPanel, Component)
public:
    void Init(UserOfferTeam* offerTeam);

private:
    Ref<Text> _heading;
    Ref<ScrollSnap> _pages;
    Ref<OfferTeamWindowPlashkaView> _packTemplate;
};
