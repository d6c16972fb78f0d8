#pragma once

#include "engine/device/Store.h"

#include <map>
#include <set>

/// A simulated app store, which takes no money. It keeps unconfirmed purchases in StoreCustomer. `Simulation`
/// decides how its requests "store start" and "buy" end.
class SimulatedStore : public Store {
public:
    static constexpr const char* Name = "Simulated"; ///< the store's name in its receipts
    /// Signs a purchase, so that the stand-in server can tell that it comes from this store.
    static std::string Signature(const std::string& purchase);
    /// True if a product was paid for, and the purchase isn't confirmed yet.
    static bool IsOpen(const std::string& id) { return !OpenTransaction(id).empty(); }
    /// The transaction of the unconfirmed purchase of a product; "" if there is none.
    static std::string OpenTransaction(const std::string& id);

    /// Sets what the store says about a product, such as its price, in place of made-up values.
    void Describe(StoreProduct product);

    void Configure(std::vector<Wanted> products) override;
    Promise<> Start() override;
    Promise<> FetchMore(std::vector<Wanted> products) override;
    std::vector<StoreProduct> Products() const override;
    void Buy(const std::string& id) override;
    void Confirm(const std::string& id) override;

private:
    StoreProduct* Find(const std::string& id);
    Promise<> Charge(std::string id, std::string payload);
    void TakeMoney(const std::string& id, const std::string& payload);
    void Tell(const std::string& id);

    std::map<std::string, StoreProduct> _described;
    std::vector<StoreProduct> _products;
    std::set<std::string> _inDialog; ///< products whose payment dialog is still open
    bool _started = false;
};
