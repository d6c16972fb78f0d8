#pragma once

#include "config/items/ItemCount.h"

#include <string_view>
#include <vector>

struct BaseApiResponse;
struct StandInCall;

/// The stand-in server's offers. By itself it hands out one every few levels or hours, each kind from a level
/// of its own. A run of an offer is told until the device has it, and no more: the player's progress in it is
/// the device's business.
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
