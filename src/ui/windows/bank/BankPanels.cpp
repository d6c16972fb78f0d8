/*
 * Fills the shop's rows and keeps them up to date while the shop is open. The Init methods pass
 * picture, price and tap callback down to Show, through ShowPosition where there is a bank
 * position to sell. What can change later is tied to a source of updates: followed values, a check
 * every second or the event about adverts.
 */
#include "ui/windows/bank/BankPanels.h"

#include "core/Game.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Text.h"
#include "foundation/GameTime.h"
#include "offers/UserOffers.h"
#include "offers/bank/UserBankItem.h"
#include "offers/bank/UserBankPackItem.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/UserData.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/windows/OpenWindowUpdates.h"
#include "ui/windows/bank/SalePriceView.h"

COMPONENT_FIELDS(BankBaseItemPanel, FIELD(_icon), FIELD(_amount), FIELD(_btnBuy), FIELD(_salePriceView));
COMPONENT_FIELDS(BankSmallItemPanel, FIELD(noAdsBubble), FIELD(_popular));
COMPONENT_FIELDS(BankSmallAdvertItemPanel);
COMPONENT_FIELDS(BankSmallItemOfferPanel);

namespace {
std::string CountText(const ItemCount* items) {
    return items ? std::to_string(items->Count) : "";
}

// True if buying this position closes the "noads" offer while that offer is still available. A
// null position gives false.
bool EndsAdverts(const UserBankItem* position) {
    const UserOffer* noAds = Game::User->Offers->GetByType("noads");
    return position && noAds && noAds->IsAvailable() && position->CanCloseAction(noAds->Id);
}
} // namespace

void BankBaseItemPanel::Show(const std::string& iconPath, const std::string& price, Callback<> onBuyClick) {
    IconPlacer::LoadFromAssets(_icon, iconPath);
    _btnBuy->SetText(price);
    _btnBuy->SetOnClick(this, [onBuyClick] { onBuyClick(); });
}

void BankBaseItemPanel::ShowPosition(const std::string& iconPath, const UserBankItem* position,
                                     Callback<> onBuyClick) {
    // Without a position the price stays empty, but the picture and the callback are still set.
    Show(iconPath, position ? position->Label() : "", std::move(onBuyClick));
    if (_salePriceView) _salePriceView->ShowFor(position);
}

void BankSmallItemPanel::Init(const UserBankPackItem& pack, Callback<> onBuyClick) {
    const UserBankItem* position = pack.BankItem();
    ShowPosition(pack.IconPath(), position, std::move(onBuyClick));
    if (noAdsBubble)
        OpenWindowUpdates::Follow(
            this, [position = Ref(position)] { return EndsAdverts(position); },
            [this](bool endsAdverts) { noAdsBubble->SetActive(endsAdverts); });
    SetupPopular(position && position->IsHit(), position && position->IsBest());
    // Fill is virtual, so a derived row can show a whole list of items here in place of the single
    // amount.
    Fill(pack);
}

void BankSmallItemPanel::Fill(const UserBankPackItem& pack) {
    _amount->Set(CountText(pack.MainItemCount()));
}

void BankSmallItemPanel::SetupPopular(bool hit, bool best) {
    if (!_popular) return;
    // The text's parent is switched, so the frame around the label goes with it.
    _popular->Owner()->Parent()->SetActive(hit || best);
    // A hit wins over a best offer when both are set. With neither, the text is still written, but
    // its parent is hidden.
    _popular->Set(Game::Localize(hit ? "bank_hit" : "bank_best"));
}

void BankSmallAdvertItemPanel::Init(const UserBankPackItem& pack, Callback<> onBuyClick) {
    // The id must be set before UpdateButton, which asks about this very advert.
    _advertId = pack.AdvertId;
    Show(pack.IconPath(), Game::Localize("free"), std::move(onBuyClick));
    _amount->Set(CountText(pack.MainItemCount()));
    EventController::AddListener(this, &BankSmallAdvertItemPanel::OnAdsUpdated);
    // Sets the lock for the first time, since the listener acts only on later events.
    UpdateButton();
}

void BankSmallAdvertItemPanel::UpdateButton() {
    _btnBuy->SetLock(!RewardedAdvert::IsOffered(_advertId));
}

void BankSmallItemOfferPanel::Init(const UserOffer& offer, Callback<> onBuyClick) {
    OpenWindowUpdates::Follow(
        this, [offer = Ref(&offer)] { return offer ? offer->BankItemToShow() : nullptr; },
        [this, onBuyClick](const UserBankItem* position) {
            // Without a position the row keeps its last content. Whether it is seen at all is
            // decided by the check below.
            if (!position) return;
            ShowPosition("img/icons/" + position->Icon, position, onBuyClick);
            _amount->Set(position->Name());
        });
    GameTime::EverySecond(this, [this, offer = Ref(&offer)] {
        if (Pointer::Held()) return; // the rows below would move while the player presses one of them
        // The row is only hidden, not destroyed, so it can return when the offer wants to be shown
        // again. It also hides when the reference to the offer is empty.
        Owner()->SetActive(offer && offer->NeedShowBankItemInBank());
    });
}
