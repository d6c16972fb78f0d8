#pragma once

#include "offers/store/AbstractStorePurchases.h"

/// Purchases in the platform's own app store, such as Google Play.
class StoreIAP : public AbstractStorePurchases {
public:
    StoreIAP()
        : AbstractStorePurchases("[StoreIAP]: ") {}

    /// The store's data of this product; null if there is none. In the editor, and before the store is
    /// connected, the price is made up from the product's tier.
    std::unique_ptr<IStoreProduct> GetProduct(const std::string& productId) const override;

private:
    Promise<Verdict> Validate(const StoreProduct& product, bool isQuiet) override;
};
