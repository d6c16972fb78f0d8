#pragma once

#include "engine/device/Store.h"

/// The store's data of one of its products.
class IStoreProduct {
public:
    virtual ~IStoreProduct() = default;

    /// The price as a text with its currency, such as "$2.99".
    virtual std::string Price() const = 0;
    virtual bool HasTrial() const { return false; }
    virtual std::string Currency() const { return "USD"; }
    virtual std::string Description() const { return ""; }
    virtual std::string Title() const { return ""; }
};

class MobileProduct : public IStoreProduct {
public:
    explicit MobileProduct(StoreProduct product)
        : _product(std::move(product)) {}

    /// The store's price text. Rarer currency signs are replaced: see CurrencyCodeMapper.
    std::string Price() const override;
    bool HasTrial() const override;
    std::string Currency() const override { return _product.currency; }
    std::string Description() const override { return _product.description; }
    std::string Title() const override { return _product.title; }

protected:
    const StoreProduct _product;
};

class HuaweiProduct : public MobileProduct {
public:
    using MobileProduct::MobileProduct;

    std::string Price() const override { return _product.priceText; }
    bool HasTrial() const override { return _product.subscription && !_product.trialPeriod.empty(); }
};

/// A made-up product, used in the editor and before the store is connected. A product of tier 3 costs $2.99.
class StoreFakeProduct : public IStoreProduct {
public:
    explicit StoreFakeProduct(int tier)
        : _tier(tier) {}

    std::string Price() const override;

private:
    const int _tier;
};
