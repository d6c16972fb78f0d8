/*
 * Keeps the state of up to three packs and sells them one by one. Each Update rebuilds the bank
 * positions from the server's list, removes the offer if nothing is left to sell, and then raises
 * Updated.
 */
#include "offers/kinds/UserOfferTeam.h"

#include "core/Game.h"
#include "net/IServiceProvider.h"
#include "offers/UserOfferType.h"
#include "offers/bank/UserBank.h"
#include "offers/payments/BankPayments.h"

static const bool KNOWN = UserOfferType::Know<UserOfferTeam>(UserOfferTeam::TYPE);

void UserOfferTeam::Update(const Json& json) {
    UserOffer::Update(json);
    _packs = ReadOffer<ServerOfferTeam>(json).Bank;
    // Emptied first, so that a pack missing from the new list doesn't keep its old position.
    BankItems = {};
    bool isAnyOnSale = false;
    for (int pack = 1; pack <= ITEMS_COUNT; ++pack) {
        const ServerOfferTeam::BankData* data = GetBankDataById(pack);
        if (!data) continue;
        // Packs count from 1 and BankItems from 0: pack 3 is at index 2.
        BankItems[pack - 1] = UserBank::Position(data->Position);
        isAnyOnSale |= !IsTotalPurchased(pack);
    }
    if (!isAnyOnSale) SetRemoved();
    Updated.Raise();
}

bool UserOfferTeam::IsTotalPurchased(int pack) const {
    const ServerOfferTeam::BankData* data = GetBankDataById(pack);
    // A missing limit counts as 1, which means that the pack is still on sale.
    return data && data->BuyLimit.value_or(1) < 1;
}

int UserOfferTeam::GetNotBuyYetIndex() const {
    for (int pack = ITEMS_COUNT; pack >= 1; --pack)
        if (!IsTotalPurchased(pack)) return pack;
    return -1;
}

Promise<> UserOfferTeam::Buy(int pack) const {
    const UserBankItem* position = BankItemOf(pack);
    // The answer to the journal says how often the pack can still be bought.
    return BuyBankItem(position, Make<OfferTeamMetaPayment>(position)).Then([] {
        Game::ServiceProvider->ForceLog();
    });
}
