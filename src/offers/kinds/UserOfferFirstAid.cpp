#include "offers/kinds/UserOfferFirstAid.h"

#include "core/Game.h"
#include "offers/UserOfferType.h"
#include "offers/kinds/TakeFromRecord.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"

static const bool known = UserOfferType::Know<UserOfferFirstAid>(UserOfferFirstAid::TYPE);

void UserOfferFirstAid::Update(const Json& json) {
    UserOffer::Update(json);
    const auto record = ReadOffer<ServerOfferFirstAid>(json);
    TakePosition(BankItem, record.BankPosition);
    TakePosition(BankItemSmall, record.BankPositionSmall);
    TakePosition(OldBankItem, record.BankPositionOld);
    Take(Items, record.Items);
    Take(ItemsSmall, record.ItemsSmall);
    Take(Sale, record.Sale);
    Take(BuyLimit, record.BuyLimit);
    Take(MoneyLimit, record.MoneyLimit);
    if (!IsAvailable()) SetRemoved();
}

bool UserOfferFirstAid::IsAvailableByMoney() const {
    return IsAvailable() && Game::User->Items->Money1() <= MoneyLimit;
}
