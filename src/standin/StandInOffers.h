#pragma once

#include "config/items/ItemCount.h"

#include <string_view>
#include <vector>

struct BaseApiResponse;
struct StandInCall;

/// The stand-in server's offers. The server starts one every few levels or hours, if any is due.
class StandInOffers {
public:
    /// Starts a new run of an offer of this type now, and ends the last one. The run takes `seconds`, or its
    /// usual time if that is 0.
    static void HandOut(StandInCall& call, std::string_view type, BaseApiResponse& answer, int seconds = 0);
    /// Ends the last run of an offer of this type, if there was one.
    static void Withdraw(StandInCall& call, std::string_view type, BaseApiResponse& answer);
    static bool HasBoughtNoAds(StandInCall& call);
    /// The goods of the offer that is sold at this position of the bank, as its OfferPlan lists them. Empty
    /// if no plan lists goods for this position.
    static std::vector<ItemCount> GoodsAt(int position);
};
