#pragma once

#include "net/records/ServerOffers.h"

class LocalCall;

/// The server describes its offers again and again, while the player's progress in them is made on the
/// device. For each kind of offer a rule says what is taken from a new description and what stays.
class OfferMerge {
public:
    /// `stored` is null for an offer that is seen for the first time. Kinds without a rule are replaced.
    /// Throws a JsonError for an offer that is not of its kind's form.
    static Json Update(const Json& stored, const Json& newer, int payCount);
    /// For an offer that is seen for the first time among all of the player's.
    static Json PrepareNewOffer(const Json& data, int payCount);

    /// Fixes how much a step of a collect offer asks, by the purchases that the player has made by now.
    static void ChooseThresholdNeedCount(ServerOfferCollect::CollectThresholdData& threshold, int payCount);
    /// The same for the first step that has not been fixed.
    static void ChooseNextThreshold(ServerOfferCollect& offer, int payCount);

    /// The game may have ended after a win, and the offer before the next start: nobody can claim any more
    /// what that win has reached.
    static void PayStepsOfEndedOffers(LocalCall& call);
};
