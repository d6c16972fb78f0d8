#include "config/bank/ShopItem.h"
#include "config/items/Items.h"
#include "net/operations/ItemOperations.h"
#include "net/operations/TestOperations.h"
#include "service/local/LocalHandler.h"

// Buying and spending items.

namespace {
void Buy(LocalCall& call, const ItemBuyOperation::Request& request, ItemBuyOperation::Response& response) {
    const ShopItem* entry = StaticData::Find(&StaticData::Shop, request.ShopItemId);
    if (!entry) return call.Error(Format("No shopItem id = {}", request.ShopItemId));
    if (entry->IsAd() && request.adp_id == 0) return call.Error(ErrorCodes::NO_ADV);
    response.BuyWithState = call.profile.GetUserStateData().State;
    const ItemCount goods = entry->GetItemCountByState(response.BuyWithState);
    if (!goods.Item()) return call.Error(Format("No item id = {}", goods.ItemId));
    const int times = request.Count.value_or(1);
    if (!entry->IsAd() && !call.Spend(entry->Price().ItemId, times * entry->Price().Count)) return;

    if (request.AsDrop)
        call.DropItems({{ItemCount(goods.ItemId, times * goods.Count)}});
    else
        call.AddItem(goods.Item(), times * goods.Count, true);
}

void Use(LocalCall& call, const ItemUseOperation::Request& request) {
    if (!call.Spend(request.ItemId, request.Count)) return;
    const Item* item = StaticData::Find(&StaticData::Items, request.ItemId);
    if (!item || !item->IsLive()) return;
    call.profile.GetLivesInfo().UseNotUsedLive(call.profile.GetItems(), request.Count);
    call.response.GetLivesInfo() = call.profile.GetLivesInfo();
}

void AddServerDrop(LocalCall& call, const AddServerDropOperation::Request& request) {
    // The device and the server each have numbers of their own, which may be alike.
    if (!call.NoteOnce("credited_gifts", request.GiftId)) return;
    if (!call.NoteOnce("credited_drops", request.Drop.Id)) return;
    std::vector<ItemCount> items = request.Drop.Items;
    for (ItemCount& item : items) // a price that comes late takes no more than is left
        item.Count = static_cast<int>(std::max<std::int64_t>(
            item.Count, -std::max<std::int64_t>(call.profile.GetItems().GetCount(item.ItemId), 0)));
    call.AddItems(items, false);
    call.response.Drop = {request.Drop};
}

void AddItemsForTest(LocalCall& call, const AddItemsTestOperation::Request& request) {
    call.AddItem(ItemCount(request.ItemId, request.Count), true);
}

/// The server adds it when the journal arrives.
void AddMoneyForTest(LocalCall&) {}

const bool KNOWN = LocalHandler::Know({
    Handle<ItemBuyOperation, Buy>(),
    Handle<ItemUseOperation, Use>(),
    Handle<AddServerDropOperation, AddServerDrop>(),
    Handle<AddItemsTestOperation, AddItemsForTest>(),
    Handle<AddMoneyTestOperation, AddMoneyForTest>(),
});
} // namespace
