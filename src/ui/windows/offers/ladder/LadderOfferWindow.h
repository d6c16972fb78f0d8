#pragma once

#include "offers/kinds/UserOfferLadder.h"
#include "ui/windows/offers/OfferWindow.h"

#include <deque>

class LadderOfferItemPanel;

/// Shows the next steps of the ladder offer. When the player has taken the first one, the others move up.
class LadderOfferWindow final : public OfferWindow {
    COMPONENT(LadderOfferWindow, OfferWindow)
public:
    static constexpr std::size_t PANELS_COUNT_ON_SCREEN = 3;

    /// Opens the window when the steps' prices are known.
    static Promise<> Of(Keep<UserOfferLadder> offer);
    /// Removes the first step, which the player has taken, and lets its items fly to their counters.
    Promise<> HidePanelAndUpdate(std::vector<ItemCount> items);

private:
    void Init(UserOfferLadder* offer);
    /// Adds steps until three are visible, or until the offer has no more. Returns the added ones.
    std::vector<LadderOfferItemPanel*> FillUp();
    void TakeFirst();

    Ref<Text> _desc;
    Ref<LadderOfferItemPanel> _stepTemplate;
    float _stepDistance = 0;

    Keep<UserOfferLadder> _ladder;
    std::deque<Ref<LadderOfferItemPanel>> _panels;
};
