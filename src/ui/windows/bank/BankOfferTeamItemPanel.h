#pragma once

#include "engine/scene/Object.h"

class OfferTeamWindowPlashkaView;
class ScrollSnap;
class Text;
class UserOfferTeam;

/// The team's offer at the top of the bank: its packs side by side, the dearest first. It goes when the offer
/// does.
class BankOfferTeamItemPanel final : public Component {
    COMPONENT(BankOfferTeamItemPanel, Component)
public:
    void Init(UserOfferTeam* offerTeam);

private:
    Ref<Text> _heading;
    Ref<ScrollSnap> _pages;
    Ref<OfferTeamWindowPlashkaView> _packTemplate;
};
