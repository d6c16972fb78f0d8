/*
 * Answers questions about albums and cards from the player's current data. It keeps no state, so
 * each result holds only for the moment of the call.
 */
#include "ui/windows/menu/cards/Albums.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "profile/UserData.h"
#include "profile/UserState.h"

// A card that the player lacks is never new, even if unseen. MarkSeen therefore leaves it alone,
// and it can still be marked as new when it arrives.
static bool IsNew(const StaticCardCollectionItem* card) {
    return card->UserHasCard() && card->IsUnseen();
}

int Albums::HeldCount(const StaticCardCollection& album) {
    return static_cast<int>(std::ranges::count_if(album.AllCards(), &StaticCardCollectionItem::UserHasCard));
}

int Albums::MissingCount(const StaticCardCollection& album) {
    return static_cast<int>(album.AllCards().size()) - HeldCount(album);
}

int Albums::NewCount(const StaticCardCollection& album) {
    return static_cast<int>(std::ranges::count_if(album.AllCards(), IsNew));
}

bool Albums::HasRewardWaiting(const StaticCardCollection& album) {
    return album.IsCompleted() && !album.IsUserGotReward();
}

void Albums::MarkSeen(const StaticCardCollection& album) {
    for (const StaticCardCollectionItem* card : album.AllCards())
        if (IsNew(card)) card->SetViewed(true);
}

const ShopItem* Albums::WildCardOnSale() {
    const ShopItem* entry =
        Game::Static->Shop->GetByItem(Game::Static->Items->WildCard(), Game::User->StateData->State);
    // The order matters: `Price()` is asked only once a price is known to exist. Callers rely on
    // the item being set and the count being above 0, since they divide by it.
    return entry && !entry->Prices.empty() && entry->Price().Item() && entry->Price().Count > 0 ? entry
                                                                                                : nullptr;
}

// The cast gives null for an item that isn't a card, too.
StaticCardCollectionItem* Albums::Card(std::string_view code) {
    return dynamic_cast<StaticCardCollectionItem*>(Game::Static->Items->Get(code));
}
