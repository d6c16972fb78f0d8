#include "config/bank/ShopItem.h"
#include "net/operations/ItemOperations.h"
#include "service/local/LocalHandler.h"

// The handler for entries of the shop that the player buys with coins or other items, or gets for watching an
// advert.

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

const bool KNOWN = LocalHandler::Know({Handle<ItemBuyOperation, Buy>()});
} // namespace
