/*
 * Holds what offer windows share: the title, an optional countdown and closing with the offer.
 * Call SetOffer before CloseWithOffer, because the check made every second reads the offer that
 * SetOffer stores.
 */
#include "ui/windows/offers/OfferWindow.h"

#include "engine/ui/Pointer.h"
#include "engine/ui/Text.h"
#include "foundation/GameTime.h"

COMPONENT_FIELDS(OfferWindow, FIELD(_title), FIELD(_timer).Optional());

void OfferWindow::SetOffer(UserOffer* offer) {
    _offer = offer;
    _title->Set(offer->Title());
    if (_timer) GameTime::NowAndEverySecond(this, [this] { _timer->Set(_offer->TimeLeftString()); });
}

void OfferWindow::CloseWithOffer() {
    GameTime::EverySecond(this, [this] {
        const bool isPressed = Pointer::Held(); // the player may be pressing the button to buy
        if (!_offer->IsAvailable() && !isPressed && !IsClosing()) Close();
    });
}
