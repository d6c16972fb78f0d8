#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"

#include <optional>
#include <string>
#include <vector>

struct StoreProduct {
    std::string id;
    /// True for a subscription; other products are used up, and can be bought again.
    bool subscription = false;
    bool available = false; ///< true if the store offers this product
    std::string priceText;  ///< the price with the currency's sign, as the store writes it for this player
    double price = 0;
    std::string currency; ///< the currency's code, such as "USD"
    std::string title;
    std::string description;
    std::string trialPeriod; ///< how long a subscription is free at first, such as "P1W"; "" if it isn't
    std::string subscriptionPeriod;
    /// The price of a subscription at first, the time that this price pays for, and how many times it is
    /// paid.
    std::string introductoryPrice, introductoryPricePeriod;
    int introductoryPriceCycles = 0;
    std::string originalJson; ///< the store's own description of this product
    /// The proof of a purchase, for a server; "" if there is none. Confirm clears it, unless the product is a
    /// subscription.
    std::string receipt;
    std::string transactionId; ///< the transaction of the purchase that `receipt` proves
};

/// The platform's app store. A purchase stays open until the game confirms it: after a restart, the store
/// reports the purchase again. So the player gets what was paid for, even if the game ends between the
/// payment and the goods. This base class stands for a device without a store.
class Store : public Counted {
public:
    struct Wanted {
        std::string id;
        bool subscription = false;
        // Values for a store that has no list of products of its own.
        int tier = 1; ///< the price level: a product of tier 3 costs about $2.99
        std::string title = "";
    };

    /// Tells the store which products the game sells. Must be called before Start, and again to change the
    /// products' titles.
    virtual void Configure(std::vector<Wanted> products) {}
    /// Connects to the store. Rejected with a ServiceError if the store can't be reached.
    virtual Promise<> Start();
    /// Asks the store about further products.
    virtual Promise<> FetchMore(std::vector<Wanted> products);
    virtual std::vector<StoreProduct> Products() const { return {}; }
    /// The product with this id; nothing if `Products` doesn't have it.
    std::optional<StoreProduct> Product(const std::string& id) const {
        for (StoreProduct& product : Products())
            if (product.id == id) return std::move(product);
        return {};
    }
    std::string developerPayload; ///< a text of the game that is put into the receipts of the next purchases
    /// Starts the purchase of a product. The result comes by `Purchased` or `Failed`.
    virtual void Buy(const std::string& id);
    /// Ends a purchase, so that the store doesn't report it again.
    virtual void Confirm(const std::string& id) {}

    Event<const StoreProduct&> Purchased;
    Event<const StoreProduct&, const std::string&> Failed; ///< raised with the name of the reason
    /// The reason that `Failed` gives if an earlier purchase of the product is still unanswered or
    /// unconfirmed.
    static constexpr const char* ExistingPurchase = "ExistingPurchasePending";
};
