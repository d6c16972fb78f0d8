#pragma once

#include "offers/UserOffer.h"
#include "ui/framework/windows/AbstractWindow.h"

class BasicButton;
class Text;

/// The base of the windows about one offer: its title, and its countdown where the template has a "Timer".
class OfferWindow : public AbstractWindow, public IOfferWindow {
    COMPONENT(OfferWindow, AbstractWindow)
public:
    PopupData* Offer() const override { return _offer; }

protected:
    void SetOffer(UserOffer* offer);
    /// Within a second of the offer's end, or of a press that lasts longer.
    void CloseWithOffer();

    Ref<Text> _title;

private:
    Ref<Text> _timer;
    Keep<UserOffer> _offer;
};
