#pragma once

#include "net/records/ServerOffers.h"

class LocalCall;

/// Merges the server's newer description of an offer into the saved one, which contains the player's
/// progress. For most kinds of offer, a rule says which values are taken from the server.
class OfferMerge {
public:
    /// Returns the saved offer with the newer values. `stored` is null if the offer is new. Offers of some
    /// types are replaced as a whole. Throws a JsonError if reading an offer fails.
    static Json Update(const Json& stored, const Json& newer, int payCount);
    /// Returns a new offer, ready to be saved. For a collect offer, this decides how much the player has to
    /// collect for the first step.
    static Json PrepareNewOffer(const Json& data, int payCount);

    /// Decides how much the player has to collect for a step of a collect offer. That depends on the number
    /// of purchases that the player has made so far.
    static void ChooseThresholdNeedCount(ServerOfferCollect::CollectThresholdData& threshold, int payCount);
    /// Decides how much the player has to collect for the first step that has no `ChoosedPayCount` yet.
    static void ChooseNextThreshold(ServerOfferCollect& offer, int payCount);

    /// Gives the player the rewards of collect offers that have ended, for steps that were reached and not
    /// claimed.
    static void PayStepsOfEndedOffers(LocalCall& call);
};
