#pragma once

#include "engine/device/Store.h"

#include <map>
#include <set>

/// A store that takes no money. As a real one does, it tells every device of its Customer of each purchase,
/// until that is confirmed. Asks: "store start", "buy".
class SimulatedStore : public Store {
public:
    static constexpr const char* Name = "Simulated"; ///< in its receipts
    /// By which a server knows a purchase for one of this store.
    static std::string Signature(const std::string& purchase);
    /// Paid for and not confirmed, in this run or an earlier one, here or on another device.
    static bool IsOpen(const std::string& id) { return !OpenTransaction(id).empty(); }
    /// "" when none of the product is open.
    static std::string OpenTransaction(const std::string& id);

    /// What the store has to say about a product; of others it makes something up.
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
    std::set<std::string> _inDialog; ///< the person has not answered yet
    bool _started = false;
};
