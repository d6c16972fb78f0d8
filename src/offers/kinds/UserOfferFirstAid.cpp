/*
 * Takes the offer's packs and limits from the server's record, and judges from them whether the
 * offer runs. IsAvailableByMoney also compares the player's Money1 with the stored MoneyLimit; a
 * balance equal to the limit still counts.
 */
#include "offers/kinds/UserOfferFirstAid.h"

#include "core/Game.h"
#include "net/records/ServerOffers.h"
#include "net/records/TakeIfPresent.h"
#include "offers/UserOfferType.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"

static const bool KNOWN = UserOfferType::Know<UserOfferFirstAid>(UserOfferFirstAid::TYPE);

void UserOfferFirstAid::Update(const Json& json) {
    UserOffer::Update(json);
    const auto record = ReadOffer<ServerOfferFirstAid>(json);
    TakePosition(BankItem, record.BankPosition);
    TakePosition(BankItemSmall, record.BankPositionSmall);
    TakePosition(OldBankItem, record.BankPositionOld);
    TakeIfPresent(Items, record.Items);
    TakeIfPresent(ItemsSmall, record.ItemsSmall);
    TakeIfPresent(Sale, record.Sale);
    TakeIfPresent(BuyLimit, record.BuyLimit);
    TakeIfPresent(MoneyLimit, record.MoneyLimit);
    // Must follow the reading of BuyLimit, because IsAvailable() asks for a value above 0: an
    // update that brings 0 removes the offer here.
    if (!IsAvailable()) SetRemoved();
}

bool UserOfferFirstAid::IsAvailableByMoney() const {
    return IsAvailable() && Game::User->Items->Money1() <= MoneyLimit;
}
