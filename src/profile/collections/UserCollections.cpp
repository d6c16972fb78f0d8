/*
 * Works out how strong each bomb is and runs the operations on the items behind it. An upgrade
 * counts while the amount of its time item, which is an end time, lies in the future;
 * `RunningBoost` finds it, and the levels follow from its index. The operations wait for
 * `SendAndApply` and then raise `Updated`, so a failed request raises nothing.
 */
#include "profile/collections/UserCollections.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/collections/StaticChipCollection.h"
#include "config/items/Items.h"
#include "core/ChipType.h"
#include "core/Screens.h"
#include "foundation/GameTime.h"
#include "net/operations/CollectionOperations.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"

static bool IsLineBomb(ChipType type) {
    return type == ChipType::HORIZONTAL_BOMB || type == ChipType::VERTICAL_BOMB;
}

/// The upgrade that makes this bomb stronger now. If two are in use, the stronger one.
static UserCollections::Boost RunningBoost(const StaticChipCollection& collection) {
    const std::vector<ChipCollectionCraftItem>& steps = collection.CraftCollection;
    // Counts down so that the stronger step is found first. With three steps, it tries index 1 and
    // then 0; the third is left out, which keeps the highest level at 3.
    for (std::size_t i = std::min<std::size_t>(steps.size(), 2); i-- > 0;) {
        Item* timer = steps[i].ItemOnUse() ? steps[i].ItemOnUse()->TimeItem() : nullptr;
        if (timer && timer->UserAmount() > GameTime::Now())
            return {timer, steps[i].Out.Item(), static_cast<int>(i)};
    }
    return {};
}

static void RequireOne(const Item* item) {
    if (!item || item->UserAmount() < 1) throw Rejection();
}

int UserCollections::VirtualItemsCount() const {
    int count = 0;
    for (const Item* token : Game::Static->Items->VirtualCollectionItems())
        count += (*Game::User->Items)[token];
    return count;
}

int UserCollections::GetChipLevel(ChipType chipType) const {
    // Can be asked before the configuration is loaded; bombs then have their plain strength.
    if (!Game::Static) return 1;
    for (const StaticChipCollection& collection : Game::Static->StaticChipCollections) {
        const auto type = static_cast<ChipType>(collection.ChipType);
        // No upgrade has index -1 and gives 1; the steps 0 and 1 give 2 and 3. For a line bomb,
        // the first collection of either direction answers.
        if (type == chipType || (IsLineBomb(type) && IsLineBomb(chipType)))
            return RunningBoost(collection).Index + 2;
    }
    return 1;
}

UserCollections::Boost UserCollections::GetCurrentBoostItem(int chipID) const {
    for (const StaticChipCollection& collection : Game::Static->StaticChipCollections)
        if (collection.ChipType == chipID) return RunningBoost(collection);
    return {};
}

bool UserCollections::IsSomeCollectionAvailable() const {
    using enum ChipType;
    // The horizontal bomb stands for the vertical one as well, because `GetChipLevel` treats them
    // alike.
    return std::ranges::any_of(std::array{HORIZONTAL_BOMB, TNT, PROPELLER, LIGHTBALL},
                               [this](ChipType type) { return GetChipLevel(type) > 1; });
}

Promise<Item*> UserCollections::AdVirtualItem(Item* virtualItem) {
    // Checked before the advert, so that nobody watches it in vain. `ChangeItem` checks again, as
    // the item may have been spent meanwhile.
    RequireOne(virtualItem);
    const auto changeLate = [this, virtualItem](const AdOptions& late) { ChangeItem(virtualItem, &late); };
    const WatchedAdvert advert = co_await RewardedAdvert::Watch(AD_POINT, {}, {this, changeLate});
    // Waits here instead of handing the promise on: `advert` must outlive the operation, which
    // gets a pointer to its options.
    co_return co_await ChangeItem(virtualItem, &advert.Options);
}

Promise<Item*> UserCollections::ChangeItem(Item* virtualItem, const AdOptions* adOptions) {
    RequireOne(virtualItem);
    // This swap has to be paid for with an advert, so missing options are refused before a request
    // is sent.
    if (!adOptions) throw Rejection();
    const auto answer = co_await SendAndApply(LocalCollectionChangeOperation(virtualItem->Id, adOptions));
    Updated.Raise();
    // The answer may also list the item that was given away, so the first other one is the result.
    // `Updated` comes before this search, because the items have changed even if it finds nothing.
    for (const auto& [itemId, count] : answer->GetItems())
        if (itemId != virtualItem->Id) co_return Game::Static->Items->Get(itemId);
    throw Rejection();
}

Promise<> UserCollections::TakeVirtualItem(Item* virtualItem, const AdOptions* adOptions,
                                           Vector3 startDropPos, Vector3 dropTextPos) {
    RequireOne(virtualItem);
    const Item* piece = Game::Static->Items->GetCollectionByVirtualCol(virtualItem);
    // An advert lifts the limit. Without one, if the limit were 10, a player with 10 pieces would
    // be refused and one with 9 would not.
    if (!adOptions &&
        Game::User->Items->GetCount(piece, true) >= Game::Settings->MAX_COLLECTIONS_ITEMS_ROW_1) {
        const std::string& text = Game::Localize("collections_item_max");
        Screens::FloatTextAt(dropTextPos, text, false);
        throw Rejection();
    }
    const auto answer = co_await SendAndApply(LocalCollectionExchangeVirtual(virtualItem->Id, adOptions));
    for (const ServerDrop& drop : answer->GetServerDrop())
        UserItems::DropItems(drop.Items, startDropPos, true);
    Updated.Raise();
}

Promise<> UserCollections::CraftElement(int collectionChipID, int craftItemIndex) {
    co_await SendAndApply(CollectionCraftOperation(collectionChipID, craftItemIndex));
    Updated.Raise();
}

Promise<> UserCollections::UseElement(int collectionChipID, int useItemIndex) {
    co_await SendAndApply(CollectionUseOperation(collectionChipID, useItemIndex));
    Updated.Raise();
}

bool ChipCollectionCraftItemExtencion::CanCraft(const StaticChipCollection& collection) {
    const std::vector<ChipCollectionCraftItem>& steps = collection.CraftCollection;
    for (std::size_t i = 0; i < steps.size(); ++i) {
        // A step's product is needed in the amount that the next step consumes; one is enough for
        // the last. If the second of two steps takes 3, the first is worth crafting while the
        // player owns fewer than 3 of its product.
        const int needed = i + 1 < steps.size() ? steps[i + 1].In.Count : 1;
        if (steps[i].Out.UserCount() < needed && steps[i].In.EnoughInUser()) return true;
    }
    return false;
}

bool ChipCollectionCraftItemExtencion::CanUse(const StaticChipCollection& collection) {
    return std::ranges::any_of(collection.CraftCollection,
                               [](const auto& step) { return step.Out.UserCount() > 0; });
}
