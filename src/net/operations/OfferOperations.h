/*
 * Describes changes to offers, rewards from them and purchases of their goods as operations that
 * each carry a Request. Constructors fill the Request and delegate to the one that takes it; the
 * .cpp file decides which members are written and under which key. Members without a row there
 * serve the device only, and the constructors don't take them, so they have to be set on the
 * Request separately. The paid packs at the end share one Request type and one macro, and differ
 * only in type and action name.
 */
#pragma once

#include "config/items/ItemCount.h"
#include "net/operations/Operation.h"

// Operations that change offers and give their goods.

struct OfferUpdateOperation : Operation {
    struct Request : BaseApiRequest {
        int OfferId = 0;
        // Free-form JSON: nothing here checks that it fits the offer with this id.
        Json Data;
        RECORD(Request);
    };
    OfferUpdateOperation(int offerId, Json data)
        : OfferUpdateOperation(Request{.OfferId = offerId, .Data = std::move(data)}) {}
    OPERATION(OfferUpdateOperation);
};

struct OfferMultiUpdateOperation : Operation {
    struct Request : BaseApiRequest {
        // Several offers' data by number, so that one operation can carry what would otherwise
        // take an OfferUpdateOperation for each.
        OrderedMap<int, Json> Offers;
        RECORD(Request);
    };
    explicit OfferMultiUpdateOperation(OrderedMap<int, Json> offers)
        : OfferMultiUpdateOperation(Request{.Offers = std::move(offers)}) {}
    OPERATION(OfferMultiUpdateOperation);
};

/// Notes that the window of an offer or an event was shown.
struct OfferWindowShowedOperation : Operation {
    struct Request : BaseApiRequest {
        std::string Type;
        // 0 is the default and isn't written, so it can't be told from a window without an id.
        int Id = 0;
        RECORD(Request);
    };
    OfferWindowShowedOperation(std::string type, int id)
        : OfferWindowShowedOperation(Request{.Type = std::move(type), .Id = id}) {}
    OPERATION(OfferWindowShowedOperation);
};

// Carries just the offer's id and declares no Response, unlike CollectOfferInitOperation, whose
// answer can bring a reward.
struct InitOfferOperation : Operation {
    struct Request : BaseApiRequest {
        int OfferId = 0;
        RECORD(Request);
    };
    explicit InitOfferOperation(int offerId)
        : InitOfferOperation(Request{.OfferId = offerId}) {}
    OPERATION(InitOfferOperation);
};

struct ActionCloseOperation : Operation {
    struct Request : BaseApiRequest {
        int OfferId = 0;
        // Left out of the JSON when null, as FriendUid is in the next operation.
        std::string Type;
        RECORD(Request);
    };
    ActionCloseOperation(int offerId, std::string type)
        : ActionCloseOperation(Request{.OfferId = offerId, .Type = std::move(type)}) {}
    OPERATION(ActionCloseOperation);
};

struct FriendInviteGetPrizeOperation : Operation {
    struct Request : BaseApiRequest {
        int OfferId = 0;
        std::string FriendUid;
        RECORD(Request);
    };
    FriendInviteGetPrizeOperation(int offerId, std::string friendUid)
        : FriendInviteGetPrizeOperation(Request{.OfferId = offerId, .FriendUid = std::move(friendUid)}) {}
    OPERATION(FriendInviteGetPrizeOperation);
};

struct CollectOfferInitOperation : Operation {
    struct Request : BaseApiRequest {
        int OfferId = 0;
        RECORD(Request);
    };
    struct Response : BaseApiResponse {
        // Filled from "init_rwrd" in the answer. The key may be missing, so readers have to expect
        // an empty list.
        std::vector<ItemCount> InitReward;
        RECORD(Response);
    };
    explicit CollectOfferInitOperation(int offerId)
        : CollectOfferInitOperation(Request{.OfferId = offerId}) {}
    OPERATION(CollectOfferInitOperation);
};

struct CollectOfferRewardOperation : Operation {
    struct Request : BaseApiRequest {
        int OfferId = 0;
        int ThresholdId = 0;
        int PaidCount = 0;
        int NeedCount = 0;
        RECORD(Request);
    };
    // Four ints in a row: the compiler won't notice if two are swapped. The designated names show
    // which argument goes where, so keep them when adding another.
    CollectOfferRewardOperation(int offerId, int thresholdId, int paidCount, int needCount)
        : CollectOfferRewardOperation(Request{.OfferId = offerId,
                                              .ThresholdId = thresholdId,
                                              .PaidCount = paidCount,
                                              .NeedCount = needCount}) {}
    OPERATION(CollectOfferRewardOperation);
};

struct LadderOfferBuyOperation : Operation {
    struct Request : BaseApiRequest {
        int OfferId = 0;
        int ThresholdId = 0;
        RECORD(Request);
    };
    // Offer first, then threshold, the same order as in LadderOfferDropOperation.
    LadderOfferBuyOperation(int offerId, int thresholdId)
        : LadderOfferBuyOperation(Request{.OfferId = offerId, .ThresholdId = thresholdId}) {}
    OPERATION(LadderOfferBuyOperation);
};

struct LadderOfferDropOperation : Operation {
    struct Request : BaseApiRequest {
        int OfferId = 0;
        std::vector<ItemCount> Items;
        int ThresholdId = 0;
        RECORD(Request);
    };
    // The arguments come in another order than the members. The initialiser has to follow the
    // members' order, with Items before ThresholdId, because C++ requires designated initialisers
    // in order of declaration.
    LadderOfferDropOperation(int offerId, int thresholdId, std::vector<ItemCount> items)
        : LadderOfferDropOperation(
              Request{.OfferId = offerId, .Items = std::move(items), .ThresholdId = thresholdId}) {}
    OPERATION(LadderOfferDropOperation);
};

/// Gives the player a present because another team member has bought a pack of the team offer.
struct LocalOfferTeamCmmntRewardOperation : Operation {
    struct Request : BaseApiRequest {
        std::string BuyerUid;
        // Counts as a default when 0, so the first index never shows up in the JSON.
        int PackIndex = 0;
        int ItemId = 0;
        RECORD(Request);
    };
    LocalOfferTeamCmmntRewardOperation(std::string buyerUid, int packIndex, int itemId)
        : LocalOfferTeamCmmntRewardOperation(
              Request{.BuyerUid = std::move(buyerUid), .PackIndex = packIndex, .ItemId = itemId}) {}
    OPERATION(LocalOfferTeamCmmntRewardOperation);
};

struct MoneyBoxProgressOperation : Operation {
    struct Request : BaseApiRequest {
        int OfferId = 0;
        std::optional<int> Count; ///< the coins to add; none when the money box is opened
        // Set if the player has bought the money box: its coins, and the product's name in the store. These
        // two aren't sent to the server.
        std::vector<ItemCount> Reward;
        // Neither this nor Reward is a constructor argument; for a bought money box they are set
        // on the Request after it is built.
        std::string ProductId;
        RECORD(Request);
    };
    // Leaving out `count` means that the box is opened. Passing 0 isn't the same: the optional
    // then holds a value, and "cnt" is written as 0.
    explicit MoneyBoxProgressOperation(int offerId, std::optional<int> count = {})
        : MoneyBoxProgressOperation(Request{.OfferId = offerId, .Count = count}) {}
    OPERATION(MoneyBoxProgressOperation);
};

// --- Goods of an offer that was paid for ---

struct OfferBuyRequest : BaseApiRequest {
    // Written as "aid", and left out when 0.
    int OfferId = 0;
    // Absence has a meaning of its own here, so don't replace a missing list by an empty one on
    // the way.
    MaybeList<ItemCount> Items; ///< the goods; without a list, those that the offer sells now
    // The shared constructor doesn't take it, so a purchase that needs it sets it on the Request.
    std::string ProductId;      ///< the product in the store; not sent to the server
    RECORD(OfferBuyRequest);
};
// Writes the body of a purchase operation. `Name` must be the name of the enclosing struct,
// because it is also used as the constructor's name. The alias lets these structs use the name
// Request as the others do, though the type is shared. The last line has no semicolon; the place
// of use supplies it. A new purchase needs a struct with this macro and an OPERATION_KIND line,
// but no field table.
#define OFFER_BUY_OPERATION(Name)                                                                            \
    using Request = OfferBuyRequest;                                                                         \
    Name(int offerId, MaybeList<ItemCount> items)                                                            \
        : Name(Request{.OfferId = offerId, .Items = std::move(items)}) {}                                    \
    OPERATION(Name)

// Only the type and its action, "sp_buy", set this purchase apart from the ones below; the request
// looks the same for all of them.
struct StarterKitBuyOperation : Operation {
    OFFER_BUY_OPERATION(StarterKitBuyOperation);
};

struct ChiefPackBuyOperation : Operation {
    OFFER_BUY_OPERATION(ChiefPackBuyOperation);
};

struct OfferElectroBuyOperation : Operation {
    OFFER_BUY_OPERATION(OfferElectroBuyOperation);
};

struct OfferBoostersPackBuyOperation : Operation {
    OFFER_BUY_OPERATION(OfferBoostersPackBuyOperation);
};

struct BoostersTrolleyBuyOperation : Operation {
    OFFER_BUY_OPERATION(BoostersTrolleyBuyOperation);
};

// Uses the shared request like the rest, so its goods also go out under "cnt" although that key
// holds a plain number in MoneyBoxProgressOperation.
struct CaribbeanOfferBuyOperation : Operation {
    OFFER_BUY_OPERATION(CaribbeanOfferBuyOperation);
};
