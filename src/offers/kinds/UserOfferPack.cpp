/*
 * Builds the payment context of a pack and reads the server's data for the starter set and the
 * pack with pickaxes. Buy and ContextAt both take their context from Context, so one that is
 * rebuilt later names the same offer and goods. The starter set also keeps a flag in the player's
 * settings, which its Update, NeedWindowShow and ShowMainWindow share.
 */
#include "offers/kinds/UserOfferPack.h"

#include "core/Game.h"
#include "net/records/ServerOffers.h"
#include "net/records/TakeIfPresent.h"
#include "offers/UserOfferType.h"
#include "offers/bank/UserBank.h"
#include "offers/payments/OfferPayments.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"

static const bool KNOWN[] = {UserOfferType::Know<UserOfferStarterKit>(UserOfferStarterKit::TYPE),
                             UserOfferType::Know<UserOfferCaribbean>(UserOfferCaribbean::TYPE)};

Promise<> UserOfferPack::Buy() const {
    return Game::User->Bank->Buy(BankItem, Context());
}

Keep<MetaPayment> UserOfferPack::ContextAt(const UserBankItem& position) const {
    return BankItem && BankItem->Id == position.Id ? Context() : nullptr;
}

Keep<MetaPayment> UserOfferPack::Context() const {
    // PaymentType must name a type that OfferPackMetaPayment::IsKind accepts, or OnConfirm throws
    // when the goods are due.
    return Make<OfferPackMetaPayment>(PaymentType(), BankItem, Id, Items);
}

// --- The starter kit ---

void UserOfferStarterKit::Update(const Json& json) {
    UserOffer::Update(json);
    const auto record = ReadOffer<ServerOfferStarterKit>(json);
    TakeIfPresent(Items, record.Items);
    TakePosition(BankItem, record.BankPosition);
    TakeIfPresent(Sale, record.Sale);
    TakeIfPresent(IsTaked, record.BuyLimit);
    // A count of 0 means sold out, while a missing count leaves the set on sale.
    if (IsPurchased()) SetRemoved();
    if (!IsAvailable() && GetShowState()) SetShowState(false); // lets the next starter set open its window
}

bool UserOfferStarterKit::NeedWindowShow() const {
    // `GetShowState` may still be true from an earlier starter set. UserOffer::NeedWindowShow checks the
    // set's Id.
    return IsAvailable() && (!GetShowState() || UserOffer::NeedWindowShow());
}

bool UserOfferStarterKit::GetShowState() {
    return Game::User->Settings->GetFlag(SHOW_KEY);
}

void UserOfferStarterKit::SetShowState(bool value) {
    Game::User->Settings->Set(SHOW_KEY, value);
}

void UserOfferStarterKit::ShowMainWindow(const LogParams&) {
    // From here on, NeedWindowShow is true only if UserOffer::NeedWindowShow agrees.
    SetShowState(true);
    OnWindowShow();
    ShowWindow(this);
}

std::string UserOfferStarterKit::PaymentType() const {
    return OfferPackMetaPayment::StarterKit;
}

// --- Pickaxes ---

void UserOfferCaribbean::Update(const Json& json) {
    UserOffer::Update(json);
    const auto record = ReadOffer<ServerOfferCaribbean>(json);
    TakeIfPresent(Items, record.Items);
    TakePosition(BankItem, record.BankPosition);
}
