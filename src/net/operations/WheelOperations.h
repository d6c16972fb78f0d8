/*
 * Carries the outcome of a spin or a capsule draw to the server: the caller passes in the sector
 * or the items won, and the response brings back a number.
 */
#pragma once

#include "config/items/ItemCount.h"
#include "net/operations/Operation.h"

// Operations for the wheel of fortune and the capsule machine.

struct WheelSpinOperation : Operation {
    struct Request : BaseApiRequest {
        int Sector = 0;
        std::optional<ItemCount> Price;
        RECORD(Request);
    };
    struct Response : BaseApiResponse {
        int rs = 0;
        RECORD(Response);
    };
    WheelSpinOperation(int sector, std::optional<ItemCount> price, const AdOptions* adOptions)
        : WheelSpinOperation(Request{.Sector = sector, .Price = std::move(price)}) {
        // The body runs after the delegated constructor, so the request exists by now and the ad
        // options are applied on top of it.
        RequestObject().UpdateByAdOptions(adOptions);
    }
    OPERATION(WheelSpinOperation);
};

struct WheelGetTokenOperation : Operation {
    PLAIN_OPERATION(WheelGetTokenOperation);
};

struct WheelRefreshDataOperation : Operation {
    PLAIN_OPERATION(WheelRefreshDataOperation);
};

struct GashaponWinOperation : Operation {
    struct Request : BaseApiRequest {
        bool IsJackpot = false;
        std::vector<ItemCount> ItemsWon;
        RECORD(Request);
    };
    struct Response : BaseApiResponse {
        int rs = 0;
        RECORD(Response);
    };
    // The parameters come in the opposite order to the initializers, which must follow the
    // declaration order in Request.
    GashaponWinOperation(std::vector<ItemCount> itemsWon, bool isJackpot)
        : GashaponWinOperation(Request{.IsJackpot = isJackpot, .ItemsWon = std::move(itemsWon)}) {}
    OPERATION(GashaponWinOperation);
};
