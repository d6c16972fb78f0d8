/*
 * Keeps the ladder's steps and works out which of them the player can take next. Update merges the
 * server's steps into Steps, and Chain derives the coming ones from LastBuyItemId and ReturnIndex.
 * A free step goes through DropItems. A paid one starts in BuyItems with a payment that carries
 * the step's id, and OnBuyComplete saves it. Both ways end in UpdateWindow.
 */
#include "offers/kinds/UserOfferLadder.h"

#include "config/StaticData.h"
#include "config/items/Drops.h"
#include "net/operations/OfferOperations.h"
#include "net/records/ServerOffers.h"
#include "net/records/TakeIfPresent.h"
#include "offers/UserOfferType.h"
#include "offers/bank/UserBank.h"
#include "offers/payments/OfferPayments.h"
#include "profile/SendAndApply.h"
#include "profile/UserItems.h"

namespace {
const bool KNOWN = UserOfferType::Know<UserOfferLadder>(UserOfferLadder::TYPE);

/// Converts a step of the server's record. Its Kind is `undefined` if the game has nothing to give for the
/// step. Chain() leaves such a step out.
LadderStep StepOf(int id, const ServerOfferLadderThreshold& record) {
    using enum LadderBankPositionType;
    // The first field present decides the kind. If Pos is given but the bank has no such position,
    // Items and Drop aren't tried, and the step ends up `undefined`.
    if (record.Pos) {
        if (const UserBankItem* position = UserBank::Position(*record.Pos))
            return {id, pos, *record.Pos, position->BuyItems};
    } else if (record.Items) {
        return {id, items, 0, record.Items};
    } else if (record.Drop) {
        if (const Drop* table = Game::Static->Drops->GetDrop(*record.Drop))
            return {id, drop, *record.Drop, table->GetItems()};
    }
    return {id, undefined};
}
} // namespace

bool LadderStep::IsPaid() const {
    return Kind == LadderBankPositionType::pos;
}

void UserOfferLadder::Update(const Json& json) {
    UserOffer::Update(json);
    const auto record = ReadOffer<ServerOfferLadder>(json);
    // Replaces the steps that the record names and keeps the others, so an update may bring only a
    // part of the ladder.
    for (const auto& [id, step] : record.Thresholds) Steps[id] = StepOf(id, step);
    if (record.Thresholds) TakeIfPresent(LastBuyItemId, record.LastBuyThresholdId);
    TakeIfPresent(ReturnIndex, record.ReturnIndex);
}

// Puts the steps after LastBuyItemId first, then those from ReturnIndex up to LastBuyItemId. With
// steps 1 to 5, LastBuyItemId 3 and ReturnIndex 2, the chain is 4, 5, 2, 3; step 1 doesn't come
// again.
std::vector<LadderStep> UserOfferLadder::Chain() const {
    std::vector<LadderStep> chain, returning;
    for (const auto& [id, step] : Steps) {
        if (step.Kind == LadderBankPositionType::undefined) continue;
        if (id > LastBuyItemId)
            chain.push_back(step);
        else if (id >= ReturnIndex)
            returning.push_back(step);
    }
    chain.insert(chain.end(), returning.begin(), returning.end());
    return chain;
}

bool UserOfferLadder::HasFreeDrop() const {
    const LadderStep* next = Steps.Find(LastBuyItemId + 1);
    return next && !next->IsPaid();
}

Promise<> UserOfferLadder::DropItems(LadderStep step) {
    const auto answer = co_await SendAndApply(LadderOfferDropOperation(Id, step.Id, step.Items));
    const ServerServer* own = answer->GetServerForUserOrDefault();
    // Shows the items of the first drop in the answer, not those of `step`. Without a drop,
    // UpdateWindow still gets a call, with an empty list.
    co_await UpdateWindow(own && !own->Drop.empty() ? own->Drop.front().Items : MaybeList<ItemCount>());
}

Promise<> UserOfferLadder::BuyItems(int packID, int thresholdId) const {
    const UserBankItem* position = UserBank::Position(packID);
    return BuyBankItem(position, Make<OfferLadderMetaPayment>(position, Id, thresholdId));
}

Keep<MetaPayment> UserOfferLadder::ContextAt(const UserBankItem& position) const {
    const std::vector<LadderStep> chain = Chain();
    // Only the front of the chain counts. A position that is sold by a later step gets no ladder
    // payment, since steps can't be skipped.
    const bool isNext = !chain.empty() && chain.front().IsPaid() && chain.front().PackId == position.Id;
    return isNext ? Make<OfferLadderMetaPayment>(&position, Id, chain.front().Id) : nullptr;
}

Promise<> UserOfferLadder::OnBuyComplete(int thresholdId, int packId) {
    co_await SendAndApply(LadderOfferBuyOperation(Id, thresholdId));
    // Looked up after the step is saved: if the bank doesn't have the position, the step stays
    // taken and just nothing is shown. The promise of the window isn't awaited.
    if (const UserBankItem* position = UserBank::Position(packId)) UpdateWindow(position->BuyItems);
}

Promise<> UserOfferLadder::UpdateWindow(const std::vector<ItemCount>& items) {
    // An empty optional means that no ladder window took the items, so they are shown by the
    // general drop instead.
    if (const auto shown = ShowTakenStep(items)) return *shown;
    UserItems::DropItems(items, {}, true);
    return Promise<>::Resolved();
}
