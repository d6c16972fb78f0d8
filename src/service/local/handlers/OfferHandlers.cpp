/*
 * Keeps the saved offers in step with the server and changes them when the player buys, collects
 * or closes something. News is merged as JSON through `OfferMerge`, straight into the profile's
 * map of offers. Most other handlers open one offer as a typed `StoredOffer`, change it and finish
 * with `SaveOfferToResponse`. Handlers for paid goods also mark the purchase in `MetaPayments`.
 */
#include "config/items/ItemCountExtension.h"
#include "config/items/Items.h"
#include "net/operations/OfferOperations.h"
#include "service/local/handlers/OfferMerge.h"
#include "service/local/handlers/SparePicks.h"
#include "service/local/handlers/StoredOffer.h"

// Handlers for offers, for example for merging the server's news and for giving out bought goods.

namespace {
int PayCount(LocalCall& call) {
    return call.profile.GetUserBank().FixedPayCount();
}

// Reads the data as a plain `ServerOffer`, whatever the type of the offer is. In `Update` an
// exception from here ends the request, while `UpdateAll` catches it for each offer.
bool IsEnabled(int offerId, const Json& data) {
    if (!data) throw std::runtime_error(Format("offer id={} data was empty", offerId));
    return ReadOffer<ServerOffer>(data).Enabled();
}

void Update(LocalCall& call, const OfferUpdateOperation::Request& request) {
    // This comes before `offers[...]`, so that empty or unreadable data throws before the map is
    // touched.
    const bool isEnabled = IsEnabled(request.OfferId, request.Data);
    OrderedMap<int, Json>& offers = call.profile.GetRemote().GetOffers();
    Json& stored = offers[request.OfferId];
    stored = OfferMerge::Update(stored, request.Data, PayCount(call));
    call.response.GetRemote().Offers = offers; // an ended offer is reported once more before it is removed
    if (!isEnabled) offers.Remove(request.OfferId);
}

// Offers that the request doesn't mention stay as they are. Ended ones are removed before the map
// is copied to the answer, so unlike in `Update` they are not reported again.
void UpdateAll(LocalCall& call, const OfferMultiUpdateOperation::Request& request) {
    OrderedMap<int, Json>& offers = call.profile.GetRemote().GetOffers();
    for (const auto& [id, data] : request.Offers) {
        try {
            if (!IsEnabled(id, data)) {
                offers.Remove(id);
                continue;
            }
            // A null value tells a new offer from a known one: the new one is prepared, the known
            // one is merged.
            const Json stored = offers.Get(id);
            offers[id] = stored ? OfferMerge::Update(stored, data, PayCount(call))
                                : OfferMerge::PrepareNewOffer(data, PayCount(call));
        } catch (const std::exception& broken) {
            // The other offers are still updated.
            LogError(Format("The offer {} can't be read: {}", id, broken.what()));
        }
    }
    call.response.GetRemote().Offers = offers;
}

void WindowShown(LocalCall& call, const OfferWindowShowedOperation::Request& request) {
    // There is one entry per window type, so a later window of the same type replaces the earlier
    // id.
    call.profile.GetUserWindows()[request.Type] = {request.Id, true};
    call.response.GetUserWindows() = call.profile.GetUserWindows();
}

void Close(LocalCall& call, const ActionCloseOperation::Request& request) {
    OrderedMap<int, Json>& offers = call.profile.GetRemote().GetOffers();
    Json* offer = offers.Find(request.OfferId);
    if (!offer) return;
    // The flag is set in the JSON itself, so this works for every type of offer. The offer stays
    // in the map, and closing an unknown one is not an error.
    offer->Set("closed", 1);
    call.response.GetRemote().Offers = offers;
}

// --- Packs: the player has paid for them, so no limit refuses them ---

/// Notes that the player has got the goods of a purchase. Without this note, a purchase that is continued
/// after a restart could bring them twice.
void MarkGranted(LocalCall& call, const std::string& productId) {
    if (MetaPaymentWrapper* stored = call.profile.MetaPayments.Find(productId))
        stored->MetaPayment.Set("granted", true);
}

template <class Offer>
void BuyPack(LocalCall& call, const OfferBuyRequest& request) {
    // The offer may be gone by the time the purchase arrives. Only when the request has no items
    // either is there nothing to give, and the purchase is rejected before it is marked as
    // granted.
    StoredOffer<Offer> offer(call, request.OfferId);
    if (!offer && !request.Items) throw Rejection();
    // If the request has items, these are what the player has paid for. The saved offer may have changed
    // meanwhile.
    const std::vector<ItemCount>& items = request.Items ? request.Items : offer->Items;
    // Caribbean goods go through `SparePicks` instead of straight to the player's items, and no
    // limit is counted down for them.
    if constexpr (std::is_same_v<Offer, ServerOfferCaribbean>) {
        SparePicks::AddOrKeep(call, items);
    } else {
        call.profile.GetItems().AddItems(items);
        // The limit stops at 0: a limit of 1 becomes 0, and a further paid purchase still brings
        // its goods but leaves the 0.
        if (offer && offer->BuyLimit.value_or(0) > 0) --*offer->BuyLimit;
    }
    if (offer) offer.SaveOfferToResponse();
    MarkGranted(call, request.ProductId);
}

// Four buy operations in the table share this function, because their offers have the same record
// type.
void BuyOneTime(LocalCall& call, const OfferBuyRequest& request) {
    BuyPack<ServerOfferOneTime>(call, request);
}

/// Answers the purchase of a starter kit or of a first-aid offer.
void BuyStarterKit(LocalCall& call, const OfferBuyRequest& request) {
    BuyPack<ServerOfferStarterKit>(call, request);
}

void BuyCaribbean(LocalCall& call, const OfferBuyRequest& request) {
    BuyPack<ServerOfferCaribbean>(call, request);
}

void TakeTeamGift(LocalCall& call, const LocalOfferTeamCmmntRewardOperation::Request& request) {
    if (const Item* item = StaticData::Find(&StaticData::Items, request.ItemId))
        call.DropItemsServerAdd({{ItemCount(item, 1)}});
}

// --- Offers with progress ---

void ClimbLadder(LocalCall& call, int offerId, int step) {
    auto offer = StoredOffer<ServerOfferLadder>::Required(call, offerId);
    // The test asks whether a value is present, not whether it is other than 0. A ladder that
    // `OfferMerge` started at 0 thus moves to the requested step, and one without any value goes
    // to step 1, whatever step was requested.
    offer->LastBuyThresholdId = offer->LastBuyThresholdId ? step : 1;
    offer.SaveOfferToResponse();
}

void BuyLadderStep(LocalCall& call, const LadderOfferBuyOperation::Request& request) {
    ClimbLadder(call, request.OfferId, request.ThresholdId);
    // The purchase is looked up by offer and step, since no product id is used here. Marking
    // changes an existing entry in place, so the loop over the map stays valid.
    for (const auto& [productId, stored] : call.profile.MetaPayments)
        if (stored.MetaPayment["offer_id"].Integer() == request.OfferId &&
            stored.MetaPayment["threshold_id"].Integer() == request.ThresholdId)
            MarkGranted(call, productId);
}

void DropLadderStep(LocalCall& call, const LadderOfferDropOperation::Request& request) {
    ClimbLadder(call, request.OfferId, request.ThresholdId);
    call.DropItemsServerAdd(ItemCountExtension::CheckAlternatives(request.Items));
}

void FillOrOpenMoneyBox(LocalCall& call, const MoneyBoxProgressOperation::Request& request) {
    // Marked before the early return below, so that a purchase whose offer is gone is noted as
    // well.
    MarkGranted(call, request.ProductId);
    if (!request.Reward.empty() && !StoredOffer<ServerOfferMoneyBox>(call, request.OfferId))
        // The offer is gone, so the coins come from the request.
        return call.AddItems(request.Reward, true);
    auto box = StoredOffer<ServerOfferMoneyBox>::Required(call, request.OfferId);
    // A request with `Count` fills the box, and one without it opens the box. Filling stops at the
    // threshold: 80 saved and 30 new coins with a threshold of 100 give 100, and without a
    // threshold 110.
    if (request.Count) {
        const int sum = box->Count.value_or(0) + *request.Count;
        box->Count = box->Thresholds ? std::min(sum, box->Thresholds->Count.value_or(sum)) : sum;
        box->NeedShow = true;
    } else {
        if (!box->Item) throw Rejection();
        // With 90 coins in the box and 100 of the same item paid for, the player gets 100; with
        // 120 in the box, 120.
        int coins = box->Count.value_or(0);
        // The player gets at least the coins that were paid for.
        for (const ItemCount& paidFor : request.Reward)
            if (paidFor.ItemId == *box->Item) coins = std::max(coins, paidFor.Count);
        call.profile.GetItems().AddItem(*box->Item, coins);
        call.InfoItem(*box->Item);
        // The box is emptied and its end time set to now, which ends the offer once the coins are
        // given out.
        box->Count = 0;
        box->TimeEnd = GameTime::Now();
    }
    box.SaveOfferToResponse();
}

void StartCollecting(LocalCall& call, const CollectOfferInitOperation::Request& request,
                     CollectOfferInitOperation::Response& response) {
    auto offer = StoredOffer<ServerOfferCollect>::Required(call, request.OfferId);
    // The offer can be started once. The check and the `exchange`, which removes the start reward
    // from the offer, keep that reward from being given twice.
    if (offer->Inited.value_or(false)) throw Rejection();
    offer->Inited = true;
    if (const Maybe<ItemCount> reward = std::exchange(offer->StartReward, nullptr)) {
        call.AddItem(*reward, false);
        response.InitReward = {*reward};
    }
    OfferMerge::ChooseNextThreshold(*offer, PayCount(call));
    offer.SaveOfferToResponse();
}

void TakeCollectReward(LocalCall& call, const CollectOfferRewardOperation::Request& request) {
    auto offer = StoredOffer<ServerOfferCollect>::Required(call, request.OfferId);
    // A step that was already taken isn't paid again, but the request still goes on to prepare the
    // next step.
    if (auto* step = offer->Thresholds.Find(request.ThresholdId); step && !step->IsTaken.value_or(false)) {
        step->IsTaken = true;
        call.DropItems(step->Reward);
    }
    // The need of the next step is decided now, so purchases made during the previous step count.
    // A need that was already chosen stays.
    if (auto* next = offer->Thresholds.Find(request.ThresholdId + 1); next && !next->ChoosedPayCount)
        OfferMerge::ChooseThresholdNeedCount(*next, PayCount(call));
    offer.SaveOfferToResponse();
}

void TakeInvitationPrize(LocalCall& call, const FriendInviteGetPrizeOperation::Request& request) {
    auto offer = StoredOffer<ServerOfferInviteFriends>::Required(call, request.OfferId);
    // Without a friend's id this is the main prize, and its list is emptied so that a repeated
    // request finds nothing to pay. With an id, the reward for one friend is paid and `Progress`
    // grows by one, from 0 if it was missing.
    if (request.FriendUid.empty()) {
        call.AddItems(offer->Reward, true);
        offer->Reward.Make().clear();
    } else {
        call.AddItems(offer->FriendReward, true);
        offer->Progress = offer->Progress.value_or(0) + 1;
    }
    offer.SaveOfferToResponse();
}

const bool KNOWN = LocalHandler::Know({
    Handle<OfferUpdateOperation, Update>(),
    Handle<OfferMultiUpdateOperation, UpdateAll>(),
    Handle<OfferWindowShowedOperation, WindowShown>(),
    Handle<ActionCloseOperation, Close>(),
    Handle<OfferBoostersPackBuyOperation, BuyOneTime>(),
    Handle<OfferElectroBuyOperation, BuyOneTime>(),
    Handle<ChiefPackBuyOperation, BuyOneTime>(),
    Handle<BoostersTrolleyBuyOperation, BuyOneTime>(),
    Handle<StarterKitBuyOperation, BuyStarterKit>(),
    Handle<CaribbeanOfferBuyOperation, BuyCaribbean>(),
    Handle<LocalOfferTeamCmmntRewardOperation, TakeTeamGift>(),
    Handle<LadderOfferBuyOperation, BuyLadderStep>(),
    Handle<LadderOfferDropOperation, DropLadderStep>(),
    Handle<MoneyBoxProgressOperation, FillOrOpenMoneyBox>(),
    Handle<CollectOfferInitOperation, StartCollecting>(),
    Handle<CollectOfferRewardOperation, TakeCollectReward>(),
    Handle<FriendInviteGetPrizeOperation, TakeInvitationPrize>(),
});
} // namespace
