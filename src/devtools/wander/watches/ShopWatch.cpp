/*
 * Checks each purchase for coins by comparing the player's items before and after it. The
 * constructor hooks into OperationWatch: asking for a purchase stores the items, and its answer
 * triggers the comparison. The price and the goods are compared separately, and a difference is
 * reported as a failure of the walk.
 */
#include "devtools/wander/watches/ShopWatch.h"

#include "config/StaticData.h"
#include "config/bank/ShopItem.h"
#include "config/items/Item.h"
#include "core/Game.h"
#include "foundation/Format.h"
#include "net/IServiceProvider.h"
#include "net/operations/ItemOperations.h"
#include "net/operations/OperationWatch.h"

static ServerItems Owned() {
    const BaseApiResponse& profile = *Game::ServiceProvider->Data();
    return profile.User && profile.User->Items ? *profile.User->Items : ServerItems();
}

ShopWatch::ShopWatch(Walk& walk)
    : Watch(walk) {
    OperationWatch::Asked.Add(this, [this](const Operation& operation) {
        if (operation.Is<ItemBuyOperation>()) _before = Owned();
    });
    OperationWatch::Answered.Add(this, &ShopWatch::OnAnswered);
}

void ShopWatch::OnAnswered(const Operation& operation, const BaseResponse& answer) {
    if (!operation.Is<ItemBuyOperation>() || !_walk.Counts()) return;
    const auto& request = operation.RequestAs<ItemBuyOperation>();
    const ShopItem* entry = StaticData::Find(&StaticData::Shop, request.ShopItemId);
    if (!entry) return;
    // A refused purchase counts zero times, so both expected changes are 0. With a price of 50 and
    // a count of 2, the price item must change by -100.
    const int times = answer.Error.empty() ? request.Count.value_or(1) : 0;
    if (!entry->IsAd()) ExpectChange(entry->Price().ItemId, -times * entry->Price().Count);
    const ItemCount goods =
        entry->GetItemCountByState(static_cast<const ItemBuyOperation::Response&>(answer).BuyWithState);
    if (goods.Item()->IsGameItem()) ExpectChange(goods.ItemId, times * goods.Count);
}

void ShopWatch::ExpectChange(int itemId, int change) {
    if (const std::int64_t real = Owned().GetCount(itemId) - _before.GetCount(itemId); real != change)
        _walk.Fail(Format("A purchase for coins has changed item {} by {}, not by {}", itemId, real, change));
}
