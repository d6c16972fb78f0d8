/*
 * Turns a shop entry into a number of moves, or seconds in a timed level, and obtains them. Both
 * ways of paying have two steps: buying puts the goods among the player's items, and using them
 * takes them out again. The board itself isn't changed here.
 */
#include "ui/windows/level/moves/MovesOnSale.h"

#include "config/bank/ShopItem.h"
#include "config/items/Item.h"
#include "config/levels/LevelData.h"
#include "core/Game.h"
#include "gameplay/level/PlayfieldView.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserShop.h"
#include "profile/UserState.h"

static int MovesOf(const ItemCount& goods) {
    // The item's value is multiplied by its count: a value of 5 and a count of 2 give 10 moves, or
    // 60 seconds in a timed level.
    return goods.Item() ? MovesOnSale::InThisLevel(goods.Item()->Value * goods.Count) : 0;
}

int MovesOnSale::InThisLevel(int moves) {
    constexpr int secondsPerMove = 6;
    // Without a running level the number stays in moves.
    const LevelData* level = Game::PlayField ? Game::PlayField->Level() : nullptr;
    return level && level->TimeLevel ? moves * secondsPerMove : moves;
}

MovesOnSale::MovesOnSale(const ShopItem* entry)
    : Entry(entry) {
    if (!entry) return;
    Goods = entry->GetItemCountByState(Game::User->StateData->State);
    Moves = MovesOf(Goods);
    // A null entry marks the sale as empty, so IsAdvertLoaded returns false and Position returns
    // an empty name.
    if (Moves == 0) Entry = nullptr;
}

int MovesOnSale::TakeMoves(std::vector<ItemCount>& items) {
    const auto found = std::ranges::find_if(
        items, [](const ItemCount& each) { return each.Item() && each.Item()->Type == ItemType::MOVES; });
    if (found == items.end()) return 0;
    // Read before the erase, which invalidates `found`.
    const int moves = MovesOf(*found);
    items.erase(found);
    return moves;
}

std::string MovesOnSale::Position() const {
    return Entry ? Entry->ModelId : "";
}

bool MovesOnSale::IsAdvertLoaded() const {
    return Entry && RewardedAdvert::IsOffered(Entry->AdvertId);
}

Promise<> MovesOnSale::Buy(MovesOnSale sale) {
    co_await Game::User->Shop->BuyItem(sale.Entry, true);
    co_await Game::User->Items->ItemUse(sale.Goods.Item(), sale.Goods.Count);
}

Promise<> MovesOnSale::Redeem(MovesOnSale sale, AdOptions watched) {
    // Thrown inside a coroutine, this rejects the promise before the advert is reported or
    // anything is bought.
    if (!Game::PlayField) throw Rejection();
    co_await RewardedAdvert::Report(watched);
    co_await Game::User->Shop->BuyItem(sale.Entry, watched);
    co_await Game::User->Items->ItemUse(sale.Goods.Item(), sale.Goods.Count);
}
