#pragma once

#include "offers/kinds/UserOfferLadder.h"
#include "ui/windows/offers/OfferWindow.h"

#include <deque>

class LadderOfferItemPanel;

/// The next three steps of the ladder. When the first is taken the others move up, and one more appears.
class LadderOfferWindow final : public OfferWindow {
    COMPONENT(LadderOfferWindow, OfferWindow)
public:
    static constexpr std::size_t PANELS_COUNT_ON_SCREEN = 3;

    /// Opens when the store is ready.
    static Promise<> Of(Keep<UserOfferLadder> offer);
    /// The first step was taken, and has given these.
    Promise<> HidePanelAndUpdate(std::vector<ItemCount> items);

private:
    void Init(UserOfferLadder* offer);
    /// Gives those that it has added.
    std::vector<LadderOfferItemPanel*> FillUp();
    void TakeFirst();

    Ref<Text> _desc;
    Ref<LadderOfferItemPanel> _stepTemplate;
    float _stepDistance = 0;

    Keep<UserOfferLadder> _ladder;
    std::deque<Ref<LadderOfferItemPanel>> _panels;
};
