/*
 * Compares the state in `Game` with a needed amount or level and answers yes or no. All forms of
 * `EnoughItems` end in the one for a single `ItemCount`, which counts the items and may open the
 * bank. Where a flag asks for a window, it opens only after the check has failed, and the result
 * is still false.
 */
#include "profile/GameChecks.h"

#include "config/Settings.h"
#include "config/items/Item.h"
#include "config/items/ItemOwner.h"
#include "core/Game.h"
#include "core/Screens.h"
#include "net/GameNetwork.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserLivesInfo.h"
#include "profile/locations/UserLocation.h"

// Takes a pointer to the member of `Settings` that holds the level, so that the checks below share
// one comparison. Reaching the level exactly is enough. False while the player or the settings are
// missing.
static bool HasReached(int Settings::* level) {
    return Game::User && Game::Settings && Game::User->Level() >= Game::Settings.Get()->*level;
}

bool GameChecks::HasConnect(bool showNoConnectionWindow) const {
    if (Game::Network && Game::Network->IsOnline()) return true;
    if (showNoConnectionWindow) Screens::ShowNoConnection();
    return false;
}

bool GameChecks::HasLives(bool openFreeLivesIfEmpty) const {
    if (!Game::User->Lives->IsEmpty() || Game::User->Lives->IsEndless()) return true;
    if (openFreeLivesIfEmpty) ShowNoMoreLives();
    return false;
}

bool GameChecks::EnoughItems(const ItemCount& needItem, bool needOpenBank, bool real) const {
    const Item* item = needItem.Item();
    if (!item) {
        LogWarning("Item not found (id=" + std::to_string(needItem.ItemId) + ")");
        return true;
    }
    if (Game::User->Items->GetCount(item, real) >= needItem.Count) return true;
    if (needOpenBank) ShowBank(item);
    return false;
}

// Registered during static initialization. `Game::Checks` is looked up only when the question is
// asked, so it needn't exist yet at this point.
static const bool KNOWN = ItemOwner::IsEnough.Answer([](const Item* item, int count, bool needOpenBank) {
    return Game::Checks->EnoughItems(item, count, needOpenBank);
});
bool GameChecks::EnoughItems(const Item* item, int count, bool needOpenBank, bool real) const {
    return EnoughItems(ItemCount(item, count), needOpenBank, real);
}

// Stops at the first missing item, so one call opens the bank for at most one item. An empty list
// counts as enough.
bool GameChecks::EnoughItems(const std::vector<ItemCount>& needItems, bool needOpenBank, bool real) const {
    return std::ranges::all_of(needItems,
                               [&](const ItemCount& need) { return EnoughItems(need, needOpenBank, real); });
}

bool GameChecks::IsCommunityAvailable() const {
    return HasReached(&Settings::LEVEL_NEED_COMMUNITY);
}
bool GameChecks::IsCollectionsAvailable() const {
    return HasReached(&Settings::LEVEL_NEED_COLLECTIONS);
}
bool GameChecks::IsCardCollectionsAvailable() const {
    return HasReached(&Settings::LEVEL_NEED_CARD_COLLECTIONS);
}
bool GameChecks::IsLeaderboardAvailable() const {
    return HasReached(&Settings::LEVEL_NEED_LEADERBOARD);
}

// The quest itself is skipped, so the result is the same before and after it is finished.
bool GameChecks::IsLastLocationQuest(const UserQuest* quest) const {
    return std::ranges::all_of(quest->Location->Quests,
                               [&](const UserQuest* other) { return other == quest || other->IsFinished; });
}

// False if the settings name no item to request. The limit itself is already too many: with a
// limit of 5, a player with 4 may ask, and one with 5 may not.
bool GameChecks::RequestItemsLivesAllowedByAmount() const {
    const ItemCount* lives = Game::Settings->COMMUNITY_REQUEST_ITEM_LIVE();
    return lives && lives->UserCount() < Game::Settings->COMMUNITY_REQUEST_MAX_ITEMS_LIVES();
}

bool GameChecks::RequestItemsCollectionsAllowedByAmount() const {
    const ItemCount* pieces = Game::Settings->COMMUNITY_REQUEST_ITEM_COLLECTION();
    return pieces && pieces->UserCount() < Game::Settings->COMMUNITY_REQUEST_MAX_ITEMS_COLLECTION();
}
