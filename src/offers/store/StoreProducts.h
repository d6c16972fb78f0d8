#pragma once

#include "engine/device/Store.h"

/// What a store says about one of its products.
class IStoreProduct {
public:
    virtual ~IStoreProduct() = default;

    /// With its sign, ready to be shown.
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

    /// Signs that our font lacks become letters.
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

/// Stands in while there is no store: a cent less than its tier in dollars.
class StoreFakeProduct : public IStoreProduct {
public:
    explicit StoreFakeProduct(int tier)
        : _tier(tier) {}

    std::string Price() const override;

private:
    const int _tier;
};
