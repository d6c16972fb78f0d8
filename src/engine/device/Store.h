#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"

#include <optional>
#include <string>
#include <vector>

struct StoreProduct {
    std::string id;
    bool subscription = false; ///< else it is used up and can be bought again
    bool available = false;    ///< can be bought
    std::string priceText;     ///< with the currency's sign, as the store writes it for this person
    double price = 0;
    std::string currency; ///< three letters, "USD"
    std::string title;
    std::string description;
    std::string trialPeriod; ///< of a subscription, "P1W"; "" without one
    std::string subscriptionPeriod;
    /// What a subscription costs at first, for how long each time, and how many times.
    std::string introductoryPrice, introductoryPricePeriod;
    int introductoryPriceCycles = 0;
    std::string originalJson;  ///< all of this as the store itself wrote it
    std::string receipt;       ///< what proves the purchase to a server; "" when there is none
    std::string transactionId; ///< of that purchase
};

/// The platform's store. A purchase stays open until it is confirmed: after a restart the store tells of it
/// again, so that nothing paid is lost between the payment and its goods. This class itself is the store that
/// isn't there.
class Store : public Counted {
public:
    struct Wanted {
        std::string id;
        bool subscription = false;
        // For a store that has no list of its own.
        int tier = 1; ///< about the price in dollars
        std::string title = "";
    };

    /// Which products there are to sell; before Start. Later, what the game calls those by now.
    virtual void Configure(std::vector<Wanted> products) {}
    /// Rejected with a ServiceError when the store can't be reached; it may be started again.
    virtual Promise<> Start();
    /// Learns about further products.
    virtual Promise<> FetchMore(std::vector<Wanted> products);
    virtual std::vector<StoreProduct> Products() const { return {}; }
    /// None for one that it doesn't know.
    std::optional<StoreProduct> Product(const std::string& id) const {
        for (StoreProduct& product : Products())
            if (product.id == id) return std::move(product);
        return {};
    }
    std::string developerPayload; ///< goes into the receipts of the next purchases
    /// Ends in Purchased, in Failed, or in neither when the person goes away.
    virtual void Buy(const std::string& id);
    /// The goods are handed out: the store forgets the purchase.
    virtual void Confirm(const std::string& id) {}

    Event<const StoreProduct&> Purchased;
    Event<const StoreProduct&, const std::string&> Failed; ///< with the reason's name
};
