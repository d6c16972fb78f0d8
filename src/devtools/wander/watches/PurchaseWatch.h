#pragma once

#include "devtools/wander/watches/Watch.h"
#include "net/records/ServerItems.h"

class Operation;
struct StoreProduct;

/// What is paid for is given, and once. It keeps books of its own: each charge of the store against what the
/// profile has really gained, over all starts of the game.
class PurchaseWatch : public Watch {
public:
    explicit PurchaseWatch(Walk& walk);

    void AfterStep() override;
    void AtEnd() override;

private:
    /// Comes with one operation.
    struct Parcel {
        std::vector<ItemCount> goods;
        int timesGiven = 0;
    };
    struct Charge {
        std::string transaction;
        std::string kind; ///< of its context
        Parcel ofPosition, ofOffer;
    };

    void OnCharged(const StoreProduct& product);
    void OnAnswered(const Operation& operation);
    void CountIfGained(const Charge& charge, Parcel& parcel);
    void CloseBooks(const Charge& charge);

    std::map<std::string, Charge> _charges; ///< the last of each product
    ServerItems _before;                    ///< the operation under way
};
