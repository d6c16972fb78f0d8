#pragma once

#include "config/items/ItemCount.h"

#include <string_view>
#include <vector>

struct BaseApiResponse;
struct StandInCall;

/// The stand-in server's offers. It hands out one every few levels or hours, each kind from a level of its
/// own. The device keeps the player's progress in most offers, so the server sends such an offer as a whole
/// again only if the device hasn't got it.
class StandInOffers {
public:
    /// Starts a new run of an offer of this type now, and ends the last one. The run takes `seconds`, or its
    /// usual time if that is 0.
    static void HandOut(StandInCall& call, std::string_view type, BaseApiResponse& answer, int seconds = 0);
    /// Ends the last run of an offer of this type, if there was one.
    static void Withdraw(StandInCall& call, std::string_view type, BaseApiResponse& answer);
    static bool HasBoughtNoAds(StandInCall& call);
    /// The goods of the offer that is sold at this position of the bank. A player who has paid gets them even
    /// if their saved game doesn't have the offer. Empty if the position's own row in bank.json has the
    /// goods.
    static std::vector<ItemCount> GoodsAt(int position);
};
