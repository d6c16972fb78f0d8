#pragma once

#include "devtools/wander/watches/Watch.h"
#include "net/records/ServerItems.h"

class Operation;
struct BaseResponse;

/// Checks what the player pays and gets in the shop: the price and the number of boosters must be those of
/// shop.json. A refused purchase must cost nothing.
class ShopWatch : public Watch {
public:
    explicit ShopWatch(Walk& walk);

private:
    void OnAnswered(const Operation& operation, const BaseResponse& answer);
    void ExpectChange(int itemId, int change);

    ServerItems _before; ///< the player's items before the purchase that is being answered
};
