#include "offers/store/HuaweiIAP.h"

#include "core/Game.h"
#include "core/Screens.h"
#include "offers/bank/UserBank.h"
#include "profile/UserData.h"

std::unique_ptr<IStoreProduct> HuaweiIAP::GetProduct(const std::string& productId) const {
    const auto product = Find(productId);
    if (product && product->available) return std::make_unique<HuaweiProduct>(*product);
    LogWarning(TAG + "Product " + productId + " not found");
    return nullptr;
}

void HuaweiIAP::InitiatePurchase(const std::string& productId) {
    Screens::ShowSpinner();
    _spinnerEnd.Kill();
    _spinnerEnd = DelayedCall::Tied(this, UserBank::LongestWait, [] { Screens::HideSpinner(); }).Unscaled();
    TheStore().Buy(productId);
}

void HuaweiIAP::OnStoreAnswered() {
    _spinnerEnd.Kill();
    Screens::HideSpinner();
}

Promise<HuaweiIAP::Verdict> HuaweiIAP::Validate(const StoreProduct& product, bool isQuiet) {
    Log("ProcessingOne " + product.id);
    return Handler->HuaweiPurchaseSuccessful(product.id, product.transactionId, product.receipt, isQuiet);
}
