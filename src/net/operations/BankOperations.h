#pragma once

#include "config/items/ItemCount.h"
#include "net/operations/Operation.h"

// Operations for the shop and for adverts. Those that check and credit a payment are in PaymentOperations.h.

/// Counts a purchase with real money in the player's saved game.
struct BankItemBuyOperation : Operation {
    struct Request : BaseApiRequest {
        RawJson BankItem; ///< the bought position, a `UserBankItem`
        int WeighUsd = 0;
        RECORD(Request);
    };
    BankItemBuyOperation(RawJson bankItem, int weighUsd)
        : BankItemBuyOperation(Request{.BankItem = std::move(bankItem), .WeighUsd = weighUsd}) {}
    OPERATION(BankItemBuyOperation);
};

struct BuyBankItemPackWithAdOperation : Operation {
    struct Request : BaseApiRequest {
        int PackId = 0;
        RECORD(Request);
    };
    explicit BuyBankItemPackWithAdOperation(int packId)
        : BuyBankItemPackWithAdOperation(Request{.PackId = packId}) {}
    OPERATION(BuyBankItemPackWithAdOperation);
};

struct ShowBankPosOperation : Operation {
    struct Request : BaseApiRequest {
        Json Data;
        RECORD(Request);
    };
    explicit ShowBankPosOperation(Json data)
        : ShowBankPosOperation(Request{.Data = std::move(data)}) {}
    OPERATION(ShowBankPosOperation);
};

/// Tells the server of an advert, and gives the player its reward. `adPoint` is the number of the advert
/// point, such as a UserAdType.
struct AdShowOperation : Operation {
    struct Request : BaseApiRequest {
        int AdPoint = 0;
        int AdPointChild = 0;
        std::vector<ItemCount> Reward;
        bool NeedInfo = false; ///< the answer must tell how many of the items the player has now
        RECORD(Request);
    };
    struct Response : BaseApiResponse {
        std::vector<ItemCount> AddedCards;
        RECORD(Response);
    };
    template <class Point>
    AdShowOperation(Point adPoint, int adPointChild, std::vector<ItemCount> reward, bool needInfo,
                    Json adParams)
        : AdShowOperation(Request{.AdPoint = static_cast<int>(adPoint),
                                  .AdPointChild = adPointChild,
                                  .Reward = std::move(reward),
                                  .NeedInfo = needInfo}) {
        RequestObject().AdvertParams = std::move(adParams);
    }
    OPERATION(AdShowOperation);
};
