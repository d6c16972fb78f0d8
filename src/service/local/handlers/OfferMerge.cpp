/*
 * Merges offers by the type named in the server's JSON. `Update` finds the type in `Updaters`,
 * whose function reads both versions into a typed record, calls the matching `Merge` and turns the
 * result back into JSON. Collect offers additionally need a `ChoosedPayCount` per step, which is
 * decided step by step and later tells `PayStepsOfEndedOffers` what each step costs. A new type
 * needs an entry in the table, or else the server's version replaces the saved one.
 */
#include "service/local/handlers/OfferMerge.h"

#include "foundation/UtilsCollections.h"
#include "service/local/LocalHandler.h"
#include "service/local/handlers/StoredOffer.h"

namespace {
/// Merges an offer's type and times. If the start time is another one, the offer begins anew, and the
/// progress of its last run is dropped.
template <class Offer>
void MergeCycle(Offer& own, const Offer& newer) {
    // Compared before the assignment, which would make both start times equal. With 100 saved,
    // news with 200 replaces the offer and sets `NeedReset`; the same news again merges the values
    // and clears it. News without a start time doesn't begin a new run.
    const bool isNewCycle = newer.Stm && own.Stm != newer.Stm;
    if (isNewCycle) own = newer;
    own.NeedReset = isNewCycle;
    TakePresent(own, newer, &Offer::Type, &Offer::Ttl, &Offer::TimeEnd);
}

void Merge(ServerOfferStarterKit& own, const ServerOfferStarterKit& newer) {
    using Offer = ServerOfferStarterKit;
    MergeCycle(own, newer);
    TakePresent(own, newer, &Offer::Items, &Offer::BankPosition, &Offer::Sale);
    // Assigned even when absent, unlike the values above: news without a limit removes the saved
    // limit.
    own.BuyLimit = newer.BuyLimit;
}

void Merge(ServerOfferOneTime& own, const ServerOfferOneTime& newer) {
    using Offer = ServerOfferOneTime;
    MergeCycle(own, newer);
    TakePresent(own, newer, &Offer::Items, &Offer::BankPosition, &Offer::Sale, &Offer::Closed);
    own.BuyLimit = newer.BuyLimit;
    // The filters and the money limit follow the same rule as `BuyLimit`: what the news leaves out
    // is cleared.
    own.PreBoostFilter = newer.PreBoostFilter;
    own.CollectionsFilter = newer.CollectionsFilter;
    own.MoneyLimit = newer.MoneyLimit;
}

void Merge(ServerOfferFirstAid& own, const ServerOfferFirstAid& newer) {
    using Offer = ServerOfferFirstAid;
    // The start time is merged here like any other value, so a new one doesn't drop the saved
    // offer, and `NeedReset` is not touched.
    TakePresent(own, newer, &Offer::Items, &Offer::ItemsSmall, &Offer::BankPosition,
                &Offer::BankPositionSmall, &Offer::Sale, &Offer::TimeEnd, &Offer::Stm, &Offer::MoneyLimit);
    own.BuyLimit = newer.BuyLimit;
}

void Merge(ServerOfferNoAds& own, const ServerOfferNoAds& newer) {
    using Offer = ServerOfferNoAds;
    TakePresent(own, newer, &Offer::Frequency, &Offer::ShowPerDay, &Offer::BankPosition,
                &Offer::BankPositionWithReward, &Offer::LevelsPerShow, &Offer::LevelsCount, &Offer::TimeEnd);
}

void Merge(ServerOfferMoneyBox& own, const ServerOfferMoneyBox& newer) {
    using Offer = ServerOfferMoneyBox;
    TakePresent(own, newer, &Offer::BankPosition, &Offer::Count, &Offer::Item, &Offer::NeedShow,
                &Offer::Tasks, &Offer::Thresholds, &Offer::Type, &Offer::TimeEnd);
}

void Merge(ServerOfferInviteFriends& own, const ServerOfferInviteFriends& newer) {
    using Offer = ServerOfferInviteFriends;
    TakePresent(own, newer, &Offer::FriendReward, &Offer::Need, &Offer::NewFriendsUids, &Offer::PNeed,
                &Offer::Progress, &Offer::Reward, &Offer::HideNoAds, &Offer::Type, &Offer::TimeEnd);
}

void Merge(ServerOfferTeam& own, const ServerOfferTeam& newer) {
    own = newer;
}

void Merge(ServerOfferLadder& own, const ServerOfferLadder& newer) {
    MergeCycle(own, newer);
    TakeIfPresent(own.ReturnIndex, newer.ReturnIndex);
    // News without steps leaves both the steps and the player's position alone. With steps, the
    // position comes from the news, otherwise from the saved offer, otherwise it is 0.
    if (!newer.Thresholds) return;
    own.Thresholds = newer.Thresholds;
    own.LastBuyThresholdId = newer.LastBuyThresholdId.value_or(own.LastBuyThresholdId.value_or(0));
}

void Merge(ServerOfferCollect& own, const ServerOfferCollect& newer) {
    using Step = ServerOfferCollect::CollectThresholdData;
    MergeCycle(own, newer);
    own.Thresholds.Make();
    // Steps are merged by number, so a saved step that the news doesn't list is kept, and so are
    // values that a listed step leaves out.
    for (const auto& [number, step] : newer.Thresholds)
        TakePresent(own.Thresholds[number], step, &Step::IsTaken, &Step::Need, &Step::ChoosedPayCount,
                    &Step::Reward, &Step::Needs);
}

template <class Offer>
Json Updated(const Json& stored, const Json& newer, int payCount) {
    if (!stored) return newer;
    Offer own = ReadOffer<Offer>(stored);
    Merge(own, ReadOffer<Offer>(newer));
    // Done after the merge, because a new run or a newly added step can come without a
    // `ChoosedPayCount`.
    if constexpr (std::is_same_v<Offer, ServerOfferCollect>) OfferMerge::ChooseNextThreshold(own, payCount);
    return OfferJson(own);
}

Json UpdatedLadder(const Json& stored, const Json& newer, int payCount) {
    if (stored) return Updated<ServerOfferLadder>(stored, newer, payCount);
    ServerOfferLadder ladder = ReadOffer<ServerOfferLadder>(newer);
    // The 0 is a present value, so the first climb of this ladder goes to the step that was
    // requested.
    ladder.LastBuyThresholdId = 0;
    return OfferJson(ladder);
}

// The functions share one signature, so `payCount` is passed to all of them, though only collect
// offers use it.
constexpr std::pair<std::string_view, Json (*)(const Json&, const Json&, int)> Updaters[] = {
    {"collect", Updated<ServerOfferCollect>},
    {"ladder", UpdatedLadder},
    {"to", Updated<ServerOfferTeam>},
    {"sp", Updated<ServerOfferStarterKit>},
    {"fa", Updated<ServerOfferFirstAid>},
    {"noads", Updated<ServerOfferNoAds>},
    {"cp", Updated<ServerOfferOneTime>},
    {"eg", Updated<ServerOfferOneTime>},
    {"bp", Updated<ServerOfferOneTime>},
    {"frnd", Updated<ServerOfferInviteFriends>},
    {"frnd3", Updated<ServerOfferInviteFriends>},
    {"pb2", Updated<ServerOfferMoneyBox>},
};
} // namespace

Json OfferMerge::Update(const Json& stored, const Json& newer, int payCount) {
    // The type is read from the news, not from the saved offer, and has to match an entry exactly.
    const std::string type = newer["type"].Text();
    for (const auto& [known, update] : Updaters)
        if (known == type) return update(stored, newer, payCount);
    return newer;
}

Json OfferMerge::PrepareNewOffer(const Json& data, int payCount) {
    if (data["type"].Text() != "collect") return data;
    ServerOfferCollect offer = ReadOffer<ServerOfferCollect>(data);
    ChooseNextThreshold(offer, payCount);
    return OfferJson(offer);
}

void OfferMerge::ChooseThresholdNeedCount(ServerOfferCollect::CollectThresholdData& threshold, int payCount) {
    const auto* reached = UtilsCollections::TryGetDictionaryValueMoreOrEqual(threshold.Needs, payCount);
    // Stores the key of the chosen entry, not the need itself. If nothing is found or the key is
    // negative, it stores 0, which still counts as decided.
    threshold.ChoosedPayCount = reached ? std::max(reached->first, 0) : 0;
}

void OfferMerge::ChooseNextThreshold(ServerOfferCollect& offer, int payCount) {
    // Returns after the first undecided step, so each call decides one step at most. If step 1 is
    // decided and 2 and 3 are not, only 2 is.
    for (auto& [number, threshold] : offer.Thresholds)
        if (!threshold.ChoosedPayCount) return ChooseThresholdNeedCount(threshold, payCount);
}

void OfferMerge::PayStepsOfEndedOffers(LocalCall& call) {
    // Loops over a copy of the map, because saving an offer inside the loop may write to the
    // original.
    for (const auto& [id, stored] : OrderedMap(call.profile.GetRemote().GetOffers())) {
        if (stored["type"].Text() != "collect") continue;
        StoredOffer<ServerOfferCollect> offer(call, id);
        if (!offer || offer->Enabled()) continue;
        int chips = offer->Count.value_or(0);
        bool pays = false;
        for (auto& [number, step] : offer->Thresholds) {
            if (!step.ChoosedPayCount)
                ChooseThresholdNeedCount(step, call.profile.GetUserBank().FixedPayCount());
            // Taken steps use up chips too, so the subtraction comes before the `IsTaken` check.
            // With 25 chips and three steps of 10, the rest goes 15, 5, -5: the first two steps
            // are reached.
            chips -= step.CountNeed();
            if (chips < 0) break;
            if (step.IsTaken.value_or(false)) continue;
            call.DropItems(step.Reward);
            // The mark, saved below, keeps a later call from paying this step again.
            step.IsTaken = pays = true;
        }
        if (pays) offer.SaveOfferToResponse();
    }
}
