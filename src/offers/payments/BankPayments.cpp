/*
 * Closes the purchase window and shows the bought items once a payment for the shop, a team offer
 * or the end of the adverts is confirmed. These contexts send no operation of their own; they only
 * react on the screen.
 */
#include "offers/payments/BankPayments.h"

#include "config/StaticData.h"
#include "config/bank/StaticBankPack.h"
#include "core/Game.h"
#include "offers/bank/UserBankItem.h"
#include "offers/payments/PurchaseScreens.h"
#include "profile/RewardScreens.h"
#include "profile/UserData.h"

RECORD_FIELDS_FROM(ShopMetaPayment, MetaPayment, KEY("screen", _needScreenReward));

/// Returns the items to show to the player: those of the shop's pack, if it lists its own, and otherwise
/// those of the bank position.
static std::vector<ItemCount> ItemsToShow(const MetaPayment& purchase) {
    const int level = Game::User->Level();
    for (const auto& [id, pack] : Game::Static->BankPacks->All) {
        // Both ends of the level range belong to it: a pack for levels 10 to 20 still fits a
        // player at level 20.
        if (pack->BankPos != purchase.BankId || level < pack->SLevel || level > pack->ELevel) continue;
        if (!pack->BuyItems.empty()) return pack->BuyItems;
        // The first pack that fits decides. If it lists no items, the search ends and the bank
        // position's items are used.
        break;
    }
    return purchase.BankItem() ? purchase.BankItem()->BuyItems : std::vector<ItemCount>();
}

Promise<> ShopMetaPayment::OnConfirm() {
    PurchaseScreens::CloseWindow("BankWindow");
    LogMessage("[Bank] BuySuccess");
    const std::vector<ItemCount> items = ItemsToShow(*this);
    // `_needScreenReward` is saved with the context, so the choice still holds after a restart.
    if (_needScreenReward && !items.empty()) RewardScreens::ShowYouGot(items, OtherWindows::Minimize);
    co_return;
}

void ShopMetaPayment::OnCancel() {
    LogMessage("[Bank] FailedToBuy (Error)");
}

Promise<> OfferTeamMetaPayment::OnConfirm() {
    if (!PurchaseScreens::CloseWindow("BankWindow")) PurchaseScreens::DispatchWindowAction("OfferTeamWindow");
    if (BankItem()) RewardScreens::ShowYouGot(BankItem()->BuyItems, OtherWindows::Close);
    co_return;
}

Promise<> NoAdsMetaPayment::OnConfirm() {
    if (!PurchaseScreens::CloseWindow("OfferNoAdsWindow")) PurchaseScreens::CloseWindow("BankWindow");
    Confirm();
    co_return;
}

void NoAdsMetaPayment::OnCancel() {
    PurchaseScreens::CloseWindow("OfferNoAdsWindow");
}
