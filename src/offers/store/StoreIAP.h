#pragma once

#include "offers/store/AbstractStorePurchases.h"

/// Purchases in the store that comes with the platform: the variant that this build makes.
class StoreIAP : public AbstractStorePurchases {
public:
    StoreIAP()
        : AbstractStorePurchases("[StoreIAP]: ") {}

    /// Until the store has started, and in the editor, prices are made up from the tiers.
    std::unique_ptr<IStoreProduct> GetProduct(const std::string& productId) const override;

private:
    Promise<Verdict> Validate(const StoreProduct& product, bool isQuiet) override;
};
