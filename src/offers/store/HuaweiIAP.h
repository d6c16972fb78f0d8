#pragma once

#include "offers/store/AbstractStorePurchases.h"

/// Purchases in Huawei's app store, for a build that is sold there. The game sells no subscriptions in that
/// store.
class HuaweiIAP : public AbstractStorePurchases {
public:
    HuaweiIAP()
        : AbstractStorePurchases("[HuaweiIAP]: ") {}

    std::unique_ptr<IStoreProduct> GetProduct(const std::string& productId) const override;

private:
    bool Sells(const Store::Wanted& product) const override { return !product.subscription; }
    Promise<Verdict> Validate(const StoreProduct& product, bool isQuiet) override;
};
