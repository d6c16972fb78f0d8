#pragma once

#include "offers/UserOffer.h"
#include "ui/framework/windows/AbstractWindow.h"

class BasicButton;
class Text;

/// The base class of windows about one offer. Shows the offer's title and, if the template has a "Timer", the
/// time that is left.
class OfferWindow : public AbstractWindow, public IOfferWindow {
    COMPONENT(OfferWindow, AbstractWindow)
public:
    PopupData* Offer() const override { return _offer; }

protected:
    void SetOffer(UserOffer* offer);
    /// Makes the window close when the offer isn't available any more, but not while the player presses
    /// something.
    void CloseWithOffer();

    Ref<Text> _title;

private:
    Ref<Text> _timer;
    Keep<UserOffer> _offer;
};
