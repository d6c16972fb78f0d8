/*
 * Builds products for the app store from the bank's positions: one for the current product id and,
 * where there is one, another for the former id. Both take the tier and the subscription flag from
 * the position.
 */
#include "offers/bank/BankItem.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "offers/bank/UserBankItem.h"

RECORD_FIELDS(BankItem, KEY("tier", Tier), KEY("code", WstoreCode), KEY("s", IsSubscription));

namespace {
BankItem Product(const std::string& id, const UserBankItem& position) {
    BankItem product(id, true);
    product.Tier = position.Tier;
    product.IsSubscription = position.IsSubscription();
    return product;
}
} // namespace

BankItem BankItem::Of(const UserBankItem& userBankItem) {
    return Product(userBankItem.ProductId(), userBankItem);
}
std::unique_ptr<BankItem> BankItem::OfOldPos(const UserBankItem& userBankItem) {
    if (userBankItem.OldProductId().empty()) return nullptr;
    return std::make_unique<BankItem>(Product(userBankItem.OldProductId(), userBankItem));
}

std::string BankItem::Id() const {
    // A real id is returned unchanged; without settings there is no prefix to add.
    return _isReal || !Game::Settings ? _id : Game::Settings->IAPPrefix + _id;
}
void BankItem::SetId(std::string id, bool isReal) {
    _id = std::move(id);
    _isReal = isReal;
}
