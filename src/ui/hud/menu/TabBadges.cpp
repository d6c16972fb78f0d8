/*
 * Keeps the badges on the tab buttons up to date. Each subclass subscribes in OnStart to the data
 * it counts, and every event leads to its OnNotifyUpdate, which computes the state anew and passes
 * it to the base class. The base class shows a text on a red or green background, or hides the
 * whole object.
 */
#include "ui/hud/menu/TabBadges.h"

#include "config/StaticData.h"
#include "config/collections/StaticCardCollection.h"
#include "config/collections/StaticChipCollection.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "profile/GameChecks.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserSettings.h"
#include "profile/collections/UserCollections.h"
#include "ui/windows/menu/cards/Albums.h"
#include "ui/windows/menu/collections/CollectionsScreenTab.h"

COMPONENT_FIELDS(TabBadge, FIELD(_bgRed), FIELD(_bgGreen), FIELD(_text));
COMPONENT_FIELDS(NotifyCollections, FIELD(_countCanCraft));
COMPONENT_FIELDS(NotifyCardCollections);

void TabBadge::UpdateNotify(const std::string& notif, bool needGreen) {
    Owner()->SetActive(true);
    _text->Set(notif);
    for (Image* back : {_bgRed.Get(), _bgGreen.Get()}) {
        // Ends a fade left from the update before, which would otherwise work against the new one
        // on the same image.
        Tween::KillAll(back);
        // The comparison picks one background: with needGreen, green fades to 1 and red to 0, and
        // without it the other way round.
        FadeTween(back, (back == _bgGreen.Get()) == needGreen ? 1 : 0, 0.25f);
    }
}

void TabBadge::UpdateNotify(int count, bool needGreen) {
    if (count > 0)
        UpdateNotify(std::to_string(count), needGreen);
    else
        Owner()->SetActive(false);
}

void NotifyCollections::OnStart() {
    for (const Item* token : Game::Static->Items->VirtualCollectionItems())
        if (token) token->UserReactive().Subscribe(this, [this](int) { OnNotifyUpdate(); });
    // A won level may unlock the collections.
    Game::User->Updated.Add(this, &NotifyCollections::OnNotifyUpdate);
    // Without _countCanCraft the badge counts only the pieces from the team, so changes in the
    // collections don't matter.
    if (!_countCanCraft) return;
    for (const StaticChipCollection& collection : Game::Static->StaticChipCollections)
        CollectionsScreenTabAlarm::Watch(collection, this, {this, &NotifyCollections::OnNotifyUpdate});
}

void NotifyCollections::OnNotifyUpdate() {
    if (!Game::Checks->IsCollectionsAvailable()) return UpdateNotify(0, false);
    const auto ready = _countCanCraft ? std::ranges::count_if(Game::Static->StaticChipCollections,
                                                              CollectionsScreenTabAlarm::IsDue)
                                      : 0;
    // With 2 pieces and 1 collection that is due, the badge shows a green 3. With the pieces alone
    // it shows a red 2.
    UpdateNotify(Game::User->Collections->VirtualItemsCount() + static_cast<int>(ready), ready > 0);
}

void NotifyCardCollections::OnStart() {
    Game::User->Items->Updated.Add(this, &NotifyCardCollections::OnNotifyUpdate);
    Game::User->Items->OnAllDropFinishEvent.Add(this, &NotifyCardCollections::OnNotifyUpdate);
    Game::User->Settings->OnSeenItemsUpdated.Add(this, &NotifyCardCollections::OnNotifyUpdate);
    OnNotifyUpdate();
}

void NotifyCardCollections::OnNotifyUpdate() {
    if (!Game::Static->StaticCardCollections || !Game::Checks->IsCardCollectionsAvailable())
        return UpdateNotify(0, false);
    const ShopItem* exchange = Albums::WildCardOnSale();
    bool isDue = exchange && exchange->Price().EnoughInUser();
    int newCards = 0;
    for (const StaticCardCollection* album : Game::Static->StaticCardCollections->GetAllUnlocked()) {
        // The result is only ever added to isDue, so one waiting reward is enough, and later
        // albums can't clear it.
        isDue |= Albums::HasRewardWaiting(*album);
        newCards += Albums::NewCount(*album);
    }
    // The exclamation mark takes precedence, so the number of new cards is hidden while something
    // is due.
    if (isDue)
        UpdateNotify("!", true);
    else
        UpdateNotify(newCards, false);
}
