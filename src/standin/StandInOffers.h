#pragma once

#include "config/items/ItemCount.h"

#include <string_view>
#include <vector>

struct BaseApiResponse;
struct StandInCall;

/// The stand-in server's offers. It hands out one every few levels or hours, each kind from a level of its
/// own. The server tells of an offer only until the device has it, as the device then keeps the player's
/// progress in the offer.
class StandInOffers {
public:
    /// Begins a new run of this kind now, in place of the last one. For kinds that belong to an event, and
    /// for developers. It runs for its usual time unless seconds are given.
    static void HandOut(StandInCall& call, std::string_view type, BaseApiResponse& answer, int seconds = 0);
    /// Ends the last run of this kind, if there was one.
    static void Withdraw(StandInCall& call, std::string_view type, BaseApiResponse& answer);
    static bool HasBoughtNoAds(StandInCall& call);
    /// What the offer at this position of the bank sells, for whoever has paid and has no such offer. Empty
    /// where the position holds its goods itself.
    static std::vector<ItemCount> GoodsAt(int position);
};
