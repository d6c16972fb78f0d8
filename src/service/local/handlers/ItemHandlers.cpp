#include "config/items/Items.h"
#include "net/operations/ItemOperations.h"
#include "net/operations/TestOperations.h"
#include "service/local/LocalHandler.h"

// Handlers for using items, and for taking the server's gifts.

namespace {
void Use(LocalCall& call, const ItemUseOperation::Request& request) {
    if (!call.Spend(request.ItemId, request.Count)) return;
    const Item* item = StaticData::Find(&StaticData::Items, request.ItemId);
    if (!item || !item->IsLive()) return;
    call.profile.GetLivesInfo().UseNotUsedLive(call.profile.GetItems(), request.Count);
    call.response.GetLivesInfo() = call.profile.GetLivesInfo();
}

void AddServerDrop(LocalCall& call, const AddServerDropOperation::Request& request) {
    // The device's and the server's ids of gifts have separate lists, because two ids may be equal.
    if (!call.NoteOnce("credited_gifts", request.GiftId)) return;
    if (!call.NoteOnce("credited_drops", request.Drop.Id)) return;
    std::vector<ItemCount> items = request.Drop.Items;
    for (ItemCount& item : items) // a negative count takes no more than the player has
        item.Count = static_cast<int>(std::max<std::int64_t>(
            item.Count, -std::max<std::int64_t>(call.profile.GetItems().GetCount(item.ItemId), 0)));
    call.AddItems(items, false);
    call.response.Drop = {request.Drop};
}

void AddItemsForTest(LocalCall& call, const AddItemsTestOperation::Request& request) {
    call.AddItem(ItemCount(request.ItemId, request.Count), true);
}

/// Does nothing on the device. The journal takes the operation to the server.
void AddMoneyForTest(LocalCall&) {}

const bool KNOWN = LocalHandler::Know({
    Handle<ItemUseOperation, Use>(),
    Handle<AddServerDropOperation, AddServerDrop>(),
    Handle<AddItemsTestOperation, AddItemsForTest>(),
    Handle<AddMoneyTestOperation, AddMoneyForTest>(),
});
} // namespace
