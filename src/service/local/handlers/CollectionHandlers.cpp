/*
 * Carries out requests about pieces, tokens and cards on the profile that the LocalCall holds.
 * Crafting and using a collection both find their recipe with FindCraft(): the first turns pieces
 * into the recipe's Out item, the second spends that item. Of the two token handlers, one swaps a
 * token for another, the other turns it into a piece. The table at the end ties each operation to
 * its handler.
 */
#include "config/collections/StaticCardCollection.h"
#include "config/collections/StaticChipCollection.h"
#include "config/items/Items.h"
#include "foundation/UtilsCollections.h"
#include "net/operations/CollectionOperations.h"
#include "service/local/LocalHandler.h"

// Handlers for two kinds of collections: pieces, which make bombs stronger for a time, and cards.

namespace {
using CraftRequest = CollectionCraftOperation::Request;
using PieceRequest = LocalCollectionChangeOperation::Request;

/// Returns the recipe that the request names. If there is none, refuses the operation and returns null.
const ChipCollectionCraftItem* FindCraft(LocalCall& call, const CraftRequest& request) {
    // CollectionID is compared with ChipType, and CraftItemIndex is a position in the collection's
    // list, so reordering the recipes changes what a request means.
    const auto& all = Game::Static->StaticChipCollections;
    const auto collection = std::ranges::find(all, request.CollectionID, &StaticChipCollection::ChipType);
    const auto* craft =
        collection == all.end() ? nullptr : ElementAt(collection->CraftCollection, request.CraftItemIndex);
    if (!craft) call.Error(Format("Unknown craft {} : {}", request.CollectionID, request.CraftItemIndex));
    return craft;
}

void Craft(LocalCall& call, const CraftRequest& request) {
    const ChipCollectionCraftItem* craft = FindCraft(call, request);
    if (!craft) return;
    const ServerItems& items = call.profile.GetItems();
    const bool takesJokers = craft->JokerItemId > 0;
    // Pieces pay first, and jokers fill the gap. If the recipe takes 10 and the player has 7, then
    // 7 pieces and 3 jokers are due; with 12 pieces, it is 10 and none.
    const int pieces =
        static_cast<int>(std::min<std::int64_t>(items.GetCount(craft->In.ItemId), craft->In.Count));
    const int jokers = craft->In.Count - pieces;
    // Without a joker in the recipe the limit is 0, so a single lacking piece refuses the craft.
    // The test comes before both payments, so a refusal takes nothing.
    if (jokers > (takesJokers ? items.GetCount(craft->JokerItemId) : 0))
        return call.Error(ErrorCodes::NO_ITEM(craft->In.ItemId));
    call.Spend(craft->In.ItemId, pieces);
    if (takesJokers) call.Spend(craft->JokerItemId, jokers);
    call.AddItem(craft->Out, true);
}

void UseCollection(LocalCall& call, const CraftRequest& request) {
    const ChipCollectionCraftItem* craft = FindCraft(call, request);
    if (!craft || !call.Spend(craft->Out.ItemId, 1)) return;
    int times = 1;
    // The count of an upgrade is the time until which it works. Running upgrades don't add up, the
    // largest Value wins: with 2 and 3 running, times is 3; with none, it stays 1.
    for (const Item* upgrade : Game::Static->Items->GetAllByType(ItemType::COLLECTION_TIME_UPGRADE))
        if (call.profile.GetItems().GetCount(upgrade) >= GameTime::Now())
            times = std::max(times, upgrade->Value);
    call.AddItem(craft->ItemOnUse(), times, true);
}

/// True if the player has too few of this piece for the first recipe of its collection.
bool IsMissing(const ServerItems& items, const Item* piece) {
    // The first collection whose first recipe takes this piece decides. With 10 needed, 9 is too
    // few and 10 is enough. A null piece doesn't count as missing.
    for (const StaticChipCollection& collection : Game::Static->StaticChipCollections)
        if (const auto* first = ElementAt(collection.CraftCollection, 0);
            piece && first && first->In.ItemId == piece->Id)
            return items.GetCount(piece) < first->In.Count;
    return false;
}

std::vector<Item*> Without(std::vector<Item*> items, const Item* unwanted) {
    std::erase_if(items, [&](const Item* item) { return !item || item == unwanted; });
    return items;
}

/// Exchanges a token for one of another kind, because the player has watched an advert. Prefers a token for a
/// piece that the player has too few of.
void ChangePiece(LocalCall& call, const PieceRequest& request) {
    if (!call.Spend(request.ItemId, 1)) return;
    const Items& catalogue = *Game::Static->Items;
    // Leaves out the kind just spent, so the player doesn't get the same one back.
    const std::vector<Item*> others =
        Without(catalogue.VirtualCollectionItems(), catalogue.Get(request.ItemId));
    std::vector<Item*> missing;
    std::ranges::copy_if(others, std::back_inserter(missing), [&](const Item* other) {
        return IsMissing(call.profile.GetItems(), catalogue.GetCollectionByVirtualCol(other));
    });
    call.AddItem(UtilsCollections::RandomElement(missing.empty() ? others : missing), 1, true);
}

void TakePiece(LocalCall& call, const PieceRequest& request) {
    const Items& catalogue = *Game::Static->Items;
    const Item* piece = catalogue.GetCollectionByVirtualCol(catalogue.Get(request.ItemId));
    // Tested before the payment, so an id that has no piece costs the player nothing.
    if (!piece) return call.Error(ErrorCodes::NO_ITEM(request.ItemId));
    if (!call.Spend(request.ItemId, 1)) return;
    // Here the named piece is itself left out, and the player gets a random other one.
    if (request.adp_id > 0)
        piece = UtilsCollections::RandomElement(Without(catalogue.CollectionItems1(), piece));
    call.DropItemsServerAdd({{ItemCount(piece, 1)}});
}

void TradeWildCard(LocalCall& call, const CardCollectionChangeOperation::Request& request) {
    const Item* wildCard = Game::Static->Items->WildCard();
    if (!call.Spend(wildCard ? wildCard->Id : 0, 1)) return;
    if (call.profile.GetItems().GetCount(request.CardId) > 0)
        return call.Error(ErrorCodes::HAS_ITEM(request.CardId));
    call.DropItems({{ItemCount(request.CardId, 1)}});
}

void TakeCardReward(LocalCall& call, const CardCollectionGetRewardOperation::Request& request) {
    ServerUserCardCollections& own = call.profile.GetUserCardCollections();
    if (own.OppenedCollections.Has(request.CollectionId))
        return call.Error(ErrorCodes::CARD_COL_OPPENED(request.CollectionId));
    // Noted before the copy for the answer is made, so that the answer has the new entry. Has()
    // finds it on a second request, which is then refused.
    own.OppenedCollections[request.CollectionId] = true;
    call.response.GetUserCardCollections() = own;
    const auto* collection = StaticData::Find(&StaticData::StaticCardCollections, request.CollectionId);
    if (collection && !collection->Reward.empty()) call.DropItems(collection->Reward, true);
}

const bool KNOWN = LocalHandler::Know({
    Handle<CollectionCraftOperation, Craft>(),
    Handle<CollectionUseOperation, UseCollection>(),
    Handle<LocalCollectionChangeOperation, ChangePiece>(),
    Handle<LocalCollectionExchangeVirtual, TakePiece>(),
    Handle<CardCollectionChangeOperation, TradeWildCard>(),
    Handle<CardCollectionGetRewardOperation, TakeCardReward>(),
});
} // namespace
