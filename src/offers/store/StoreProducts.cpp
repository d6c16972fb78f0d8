/*
 * Gives the price texts and the trial flag of real and made-up products.
 */
#include "offers/store/StoreProducts.h"

#include "engine/device/Device.h"
#include "foundation/CurrencyCodeMapper.h"

std::string MobileProduct::Price() const {
    return CurrencyCodeMapper::CheckCurrencies(_product.priceText);
}

bool MobileProduct::HasTrial() const {
    const std::string& platform = Device::About().platform;
    return _product.subscription &&
           (platform == "iOS" || (platform == "Android" && !_product.trialPeriod.empty()));
}

std::string StoreFakeProduct::Price() const {
    // The max keeps tier 0 at $0.99, the price of tier 1, instead of $-1.99.
    return "$" + std::to_string(std::max(_tier - 1, 0)) + Device::About().decimalSign + "99";
}
