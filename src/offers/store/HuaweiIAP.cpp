/*
 * Looks up products in the connected store, and hands the receipts of purchases to the Handler.
 */
#include "offers/store/HuaweiIAP.h"

std::unique_ptr<IStoreProduct> HuaweiIAP::GetProduct(const std::string& productId) const {
    const auto product = Find(productId);
    // A product that is known but unavailable also gives null, as does a lookup before the store
    // is connected.
    if (product && product->available) return std::make_unique<HuaweiProduct>(*product);
    LogWarning(TAG + "Product " + productId + " not found");
    return nullptr;
}

Promise<HuaweiIAP::Verdict> HuaweiIAP::Validate(const StoreProduct& product, bool isQuiet) {
    Log("ProcessingOne " + product.id);
    return Handler->HuaweiPurchaseSuccessful(product.id, product.transactionId, product.receipt, isQuiet);
}
