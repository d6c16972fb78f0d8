/*
 * Describes one position of the bank: its texts, its product in the app store and its price. A
 * product id is a prefix plus a position name, and the present and the former product are looked
 * up in the same way, each with its own prefix. Label shows the store's price if the product is
 * found, and the social network's price otherwise. Products aren't kept here, so each call looks
 * them up again.
 */
#include "offers/bank/UserBankItem.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "core/TextFormatting.h"
#include "foundation/Format.h"
#include "offers/store/AbstractStorePurchases.h"
#include "social/SocialNetwork.h"
#include "social/adapters/AbstractSocialAdapter.h"

RECORD_FIELDS(UserBankItem, KEY("id", Id), KEY("tier", Tier), KEY("val", Count), KEY("bonus_val", Bonus),
              KEY("old_value", WasCount), KEY("sale", SalePrc), KEY("icon", Icon), KEY("best", Best),
              KEY("action", OfferId), KEY("bonus_items", BonusItems), KEY("period", Period),
              KEY("transl", TranslKey), KEY("prefix", prefix), KEY("prefix_old", prefixOld),
              KEY("uni_pos", UniversalPosition), KEY("time", Time), KEY("sort", Sort),
              KEY("soc_val", SnMoney));

// Gives null if there is no store, and also for an empty id, which is how OldProductId says that
// there is no former product.
static std::unique_ptr<IStoreProduct> FindProduct(const std::string& productId) {
    const AbstractStorePurchases* purchases = AbstractStorePurchases::Current();
    return purchases && !productId.empty() ? purchases->GetProduct(productId) : nullptr;
}

UserBankItem::UserBankItem(int id, const StaticBankItem& entry)
    : Id(id)
    , Tier(entry.Tier)
    , WeighUsd(entry.WeightUsd)
    , Sort(entry.Sort)
    , Best(entry.SnData().Best)
    , Icon(entry.Icon)
    , BuyItems(entry.Items())
    , UniversalPosition(entry.UniversalPosition)
    , CloseActionIds(entry.CloseActionIds())
    , WasCount(entry.SnData().OldValue)
    , SalePrc(entry.SnData().Sale)
    , Period(entry.SnData().Period) {}

bool UserBankItem::CanCloseAction(int actionId) const {
    return std::ranges::count(CloseActionIds, actionId) > 0;
}

std::string UserBankItem::Localized(const std::string& keyPrefix) const {
    // TranslKey counts only if the loaded texts contain it with this prefix. Otherwise the number
    // is used: position 102 with the prefix "bank_" gives "bank_102".
    const bool hasOwnKey =
        TranslKey && Game::Localization && Game::Localization->ContainsKey(keyPrefix + *TranslKey);
    return Game::Localize(keyPrefix + (hasOwnKey ? *TranslKey : std::to_string(Id)));
}

std::string UserBankItem::Prefix() const {
    // A prefix set on the position itself wins, even an empty one. The settings are asked only if
    // it has none.
    return prefix.value_or(Game::Settings ? Game::Settings->IAPPrefix : "");
}

std::string UserBankItem::PrefixOld() const {
    return prefixOld.value_or(Game::Settings ? Game::Settings->IAPPrefixOld : "");
}

std::string UserBankItem::Position() const {
    return UniversalPosition.empty() ? std::to_string(Id) : UniversalPosition;
}

std::string UserBankItem::OldProductId() const {
    // Without this check, a missing prefix would leave the bare position name, and the store would
    // be asked for a product that isn't the former one.
    return PrefixOld().empty() ? "" : PrefixOld() + Position();
}

std::unique_ptr<IStoreProduct> UserBankItem::Product() const {
    return FindProduct(ProductId());
}

std::unique_ptr<IStoreProduct> UserBankItem::ProductOld() const {
    return FindProduct(OldProductId());
}

std::string UserBankItem::Label() const {
    if (const auto product = Product()) return product->Price();
    const AbstractSocialAdapter* adapter = SocialNetwork::CurrentAdapter();
    // Without a cached profile the amount stays SnMoney, but it is shown in USD.
    const bool hasProfile = adapter && adapter->GetProfileCached();
    return TextFormatting::GetCurrencyText(SnMoney,
                                           hasProfile ? adapter->GetProfileCached()->Currency : "USD", 1,
                                           SocialNetwork::Network != SocialNetwork::RAMBLER, true);
}

std::string UserBankItem::OldLabel() const {
    const auto product = ProductOld();
    return product ? product->Price() : "";
}

bool UserBankItem::TryGetOldBankItemPriceString(std::string& text) const {
    // The caller gets the former price even if the result is false. The texts are compared, not
    // the amounts: "$4.99" against "$2.99" gives true, and so would a former price that is lower.
    text = OldLabel();
    const std::string label = Label();
    LogMessage(Format("BankId = {}; Label = {}; OldLabel = {}; Prefix = {}; OldPrefix = {}", Id, label, text,
                      Prefix(), PrefixOld()));
    return !text.empty() && text != label;
}
