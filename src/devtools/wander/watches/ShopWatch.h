#pragma once

#include "devtools/wander/watches/Watch.h"
#include "net/records/ServerItems.h"

class Operation;
struct BaseResponse;

/// Checks purchases for coins or an advert: the player must pay the shop's price and get the shop's number of
/// items. A refused purchase must cost nothing.
class ShopWatch : public Watch {
public:
    explicit ShopWatch(Walk& walk);

private:
    void OnAnswered(const Operation& operation, const BaseResponse& answer);
    void ExpectChange(int itemId, int change);

    ServerItems _before; ///< the player's items before the purchase that is being answered
};
