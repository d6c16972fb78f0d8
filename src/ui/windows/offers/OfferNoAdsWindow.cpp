/*
 * Offers two purchases, one plain and one with items, and shows just those that have a bank
 * position. Init hands the pair of positions to Follow, whose callback runs ShowPositions to bind
 * the buttons again. The base class closes the window once the offer is no longer available.
 */
#include "ui/windows/offers/OfferNoAdsWindow.h"

#include "core/Game.h"
#include "engine/ui/Text.h"
#include "offers/bank/UserBankItem.h"
#include "offers/kinds/UserOfferNoAds.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/lists/ItemCountList.h"
#include "ui/framework/windows/OpenWindowUpdates.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/bank/PurchaseButton.h"

COMPONENT_FIELDS(OfferNoAdsWindow, FIELD(_desc), FIELD(_btnPlain), FIELD(_btnWithReward), FIELD(_reward));

static const bool KNOWN =
    UserOfferNoAds::ShowWindow.Answer([](UserOfferNoAds* offer, const Json::Map& logParams) {
        return AbstractWindow::WhenClosed(OfferNoAdsWindow::Of(offer, logParams));
    });

OfferNoAdsWindow* OfferNoAdsWindow::Of(UserOfferNoAds* offer, const Json::Map& addLogParams) {
    return Game::Windows->ScreenChange<OfferNoAdsWindow>(
        OtherWindows::Minimize, [&](auto* window) { window->Init(offer); }, addLogParams);
}

void OfferNoAdsWindow::Init(UserOfferNoAds* offer) {
    SetOffer(offer);
    _desc->Set(offer->Desc());
    // The followed value is made of both bank positions, so either one counts as a change. The
    // callback ignores the pair and reads the positions from the offer again.
    OpenWindowUpdates::Follow(
        this, [offer] { return std::pair(offer->BankPosition.Get(), offer->BankPositionWithReward.Get()); },
        [this, offer](const auto&) { ShowPositions(offer); });
    CloseWithOffer();
}

void OfferNoAdsWindow::ShowPositions(UserOfferNoAds* offer) {
    PurchaseButton::MakeBuyButton(_btnPlain, offer->BankPosition, {this, [offer] { offer->BuyBankItem(); }});
    PurchaseButton::MakeBuyButton(_btnWithReward, offer->BankPositionWithReward,
                                  {this, [offer] { offer->BuyBankItemWithReward(); }});
    // Switches the button's parent, so whatever shares that parent with the button disappears too.
    _btnPlain->Owner()->Parent()->SetActive(static_cast<bool>(offer->BankPosition));
    _btnWithReward->Owner()->Parent()->SetActive(static_cast<bool>(offer->BankPositionWithReward));
    // The item list is read through the position, so it may be filled only when there is one.
    if (offer->BankPositionWithReward) _reward->Init(offer->BankPositionWithReward->BuyItems);
}
