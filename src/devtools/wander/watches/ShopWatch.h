#pragma once

#include "devtools/wander/watches/Watch.h"
#include "net/records/ServerItems.h"

class Operation;
struct BaseResponse;

/// What is bought for coins costs its price and no more, and helpers come in the number that the shop names.
/// A purchase that is refused costs nothing.
class ShopWatch : public Watch {
public:
    explicit ShopWatch(Walk& walk);

private:
    void OnAnswered(const Operation& operation, const BaseResponse& answer);
    void ExpectChange(int itemId, int change);

    ServerItems _before; ///< the purchase under way
};
