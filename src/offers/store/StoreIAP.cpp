/*
 * Looks up products for the shop, and prepares the receipts of the platform's store for
 * PurchaseHandler. Validate reads the receipt, takes the proof from it and sends it together with
 * a JSON description of the product.
 */
#include "offers/store/StoreIAP.h"

#include "core/BuildSettings.h"
#include "engine/device/Device.h"
#include "offers/bank/UserBank.h"

static std::string ProductInfo(const StoreProduct& product) {
    Json info = Json::Map{{"localizedPriceString", product.priceText},
                          {"localizedTitle", product.title},
                          {"localizedDescription", product.description},
                          {"isoCurrencyCode", product.currency},
                          {"localizedPrice", product.price}};
    // The fields below are sent for Android alone; other platforms send just the five above.
    if (Device::About().platform != "Android") return info.Print();
    info.Set("originalJson", product.originalJson);
    info.Set("subscriptionPeriod", product.subscriptionPeriod);
    info.Set("freeTrialPeriod", product.trialPeriod);
    info.Set("introductoryPrice", product.introductoryPrice);
    info.Set("introductoryPricePeriod", product.introductoryPricePeriod);
    info.Set("introductoryPriceCycles", product.introductoryPriceCycles);
    return info.Print();
}

std::unique_ptr<IStoreProduct> StoreIAP::GetProduct(const std::string& productId) const {
    if (!IsInited() || BuildSettings::IsEditor()) {
        const BankItem* item = UserBank::GetBankItemById(productId);
        return item ? std::make_unique<StoreFakeProduct>(item->Tier) : nullptr;
    }
    const auto product = Find(productId);
    // A product that the store lists but doesn't offer at present counts as missing.
    return product && product->available ? std::make_unique<MobileProduct>(*product) : nullptr;
}

Promise<StoreIAP::Verdict> StoreIAP::Validate(const StoreProduct& product, bool isQuiet) {
    const auto receipt = PurchaseReceipt::GetPurchaseReceipt(product);
    // Either step may give nothing: the receipt may be missing or unreadable, or its payload may
    // be.
    const auto proof = receipt ? receipt->Proof() : std::nullopt;
    if (proof) return Handler->PurchaseSuccessful(product.id, *proof, ProductInfo(product), isQuiet);
    LogError(TAG + "receiptData is null for " + product.id + " " + product.transactionId);
    // An empty promise, not a rejected one: AbstractStorePurchases::Check tests for it and is left
    // without a verdict.
    return nullptr;
}
