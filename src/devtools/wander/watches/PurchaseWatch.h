#pragma once

#include "devtools/wander/watches/Watch.h"
#include "engine/data/Json.h"
#include "net/records/ServerItems.h"

class Operation;

/// What is paid for is given, and once. It keeps books of its own: each charge of the store against what the
/// profile has really gained. How often something came stands in the saved game, which may be lost with a
/// disk or give way to that of another device, and then is to get it anew.
class PurchaseWatch : public Watch {
public:
    explicit PurchaseWatch(Walk& walk);

    void AfterStep() override;
    void AtEnd() override;

private:
    struct Charge {
        std::string transaction;
        Json context;
        bool isOld = false; ///< its goods came before this watch heard of it
        bool isClosed = false;
        bool isCredited = true; ///< not an earlier one of its product, which another saved game gets anew
    };

    void Forfeit();
    void OnCharged(const std::string& product, const std::string& transaction);
    void OnAnswered(const Operation& operation);
    void CountIfGained(const Charge& charge, const std::vector<ItemCount>& goods, const char* parcel);
    void CloseBooks(Charge& charge);
    void Fail(const Charge& charge, const std::string& fault);

    std::map<std::string, Charge> _charges; ///< the last of each product
    ServerItems _before;                    ///< the operation under way
    Json _ofAnotherGame;                    ///< the page's payments from before the saved game was replaced
};
