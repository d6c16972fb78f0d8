/*
 * Turns rewards into changes of the profile and entries of the response. AddItem() picks a branch
 * by the kind of item. A box goes to Open(), which draws the contents and hands them to a
 * callback; AddItems() sends them through AddItem() again, so boxes may lie in boxes. DropItems()
 * adds and reports what it opens, whereas DropItemsServerAdd() only reports it.
 */
#include "service/local/DropEngine.h"

#include "config/StaticData.h"
#include "config/collections/StaticCardCollectionItem.h"
#include "config/collections/StaticChipCollection.h"
#include "config/items/Drop.h"
#include "config/items/DropNesting.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "net/rules/CardBoxes.h"

namespace {
void Append(std::vector<ItemCount>& list, std::span<const ItemCount> more) {
    list.insert(list.end(), more.begin(), more.end());
}

/// Returns the crafting step whose product adds time to this timer. Null if there is none.
const ChipCollectionCraftItem* CraftOf(const Item& timer) {
    for (const StaticChipCollection& collection : Game::Static->StaticChipCollections)
        for (const ChipCollectionCraftItem& craft : collection.CraftCollection)
            if (craft.ItemOnUse() && craft.ItemOnUse()->TimeItemId == timer.ModelId) return &craft;
    return nullptr;
}
} // namespace

void DropEngine::AddItem(const Item* item, int count, bool needInfo) {
    if (!item) return;
    ServerItems& items = profile.GetItems();
    // One copy of a profile item is enough, so a further gain is ignored. Time items pass, and so
    // do counts below 1.
    if (count >= 1 && item->IsProfileItem() && !item->IsTimeItem() && items.GetCount(item) >= 1) return;

    if (item->IsLiveRefill() || item->IsLiveAdd()) {
        ServerLiveInfo& lives = profile.GetLivesInfo();
        item->IsLiveRefill() ? lives.AddFull(items) : lives.Add(items, count, true);
        response.GetUser().LiveInfo = lives;
    } else if (item->ModelId == Item::CARIBBEAN_PICKAXE) {
        AddPicks(count);
    } else if (item->Drop() || item->IsCardCollectionBox()) {
        const DropNesting nesting;
        Open({item, count}, [this](List contents) { AddItems(contents, true); });
    } else if (item->IsCardCollection()) {
        AddCard(*item, count, needInfo);
    } else {
        AddPlain(item, count, needInfo);
    }
    if (count > 0 && item->ModelId == Item::DOUBLE_COLLECTIONS_TIME) CheckCollectionDouble(needInfo);
}

void DropEngine::AddItem(const ItemCount& itemCount, bool needInfo) {
    const ItemCount given = itemCount.CheckAlternatives();
    AddItem(given.Item(), given.Count, needInfo);
}

void DropEngine::AddItems(List items, bool needInfo) {
    for (const ItemCount& entry : items) AddItem(entry, needInfo);
}

void DropEngine::AddPlain(const Item* item, int count, bool needInfo) {
    profile.GetItems().AddItem(item, count);
    if (item && needInfo) InfoItem(item->Id);
}

// Adds the card only if the player has none, and tokens for the other copies. Three copies of a
// new card with 2 stars leave 2 duplicates, so 4 tokens and the card are added; an owned card
// gives 6 tokens.
void DropEngine::AddCard(const Item& card, int count, bool needInfo) {
    if (count < 1) return;
    const bool isNew = profile.GetItems().GetCount(&card) < 1;
    const int stars = static_cast<const StaticCardCollectionItem&>(card).Stars;
    if (const int duplicates = count - isNew)
        AddPlain(Game::Static->Items->CardToken(), duplicates * stars, needInfo);
    if (isNew) AddPlain(&card, 1, needInfo);
}

void DropEngine::AddPicks(int count) {
    ServerTempleEventData* temple = profile.GetTemples().Caribbean.Get();
    if (!temple) return;
    if (temple->LocalData) temple->LocalData->Picks += count;
    response.GetTemples() = profile.GetTemples();
}

/// Prolongs the bomb upgrades that the player has now. Called when the player gets the item
/// DOUBLE_COLLECTIONS_TIME.
void DropEngine::CheckCollectionDouble(bool needInfo) {
    for (const auto& [id, item] : Game::Static->Items->All) {
        // The count of a collection item is compared with the clock, as an end time: at time 1000,
        // an upgrade with 1300 is prolonged, and one with 900 has run out.
        if (!item->IsCollectionItem() || profile.GetItems().GetCount(id) < GameTime::Now()) continue;
        if (const ChipCollectionCraftItem* craft = CraftOf(*item))
            AddItem(craft->ItemOnUse(), craft->Out.Count, needInfo);
    }
}

template <class F>
void DropEngine::Open(const ItemCount& entry, F&& take) {
    // Some rewards have an alternative for players who have the item already. So this must be checked before
    // the item is added.
    const ItemCount given = entry.CheckAlternatives();
    const Drop* drop = given.Item() ? given.Item()->Drop() : nullptr;
    // A box with a drop is opened once per unit, so 3 boxes give 3 separate draws, and a count
    // below 1 gives none. Anything else passes once with its whole count.
    for (int times = drop ? given.Count : 1; times > 0; --times) {
        // Boxes in boxes come back here through AddItem(), so this count ends a chain that would
        // never run out, such as a box that holds itself.
        if (++_opened > MostOpened) throw std::runtime_error("A reward holds too many boxes");
        std::vector<ItemCount> contents{given};
        if (drop) contents = drop->GenerateForUser(profile.GetLevelData().LevelId);
        CardBoxes(&profile).TryGenerateCardsInList(contents);
        take(contents);
    }
}

void DropEngine::DropItems(List items, bool needInfo) {
    ServerDrop granted{.Action = _action, .IsHidden = true};
    granted.Items.Make();
    for (const ItemCount& entry : items)
        Open(entry, [&](List contents) {
            // Added before the next entry is opened, so later draws meet the profile with these
            // items in it. A box among the contents is reported as a box, though AddItem() opens
            // it too.
            AddItems(contents, needInfo);
            Append(granted.Items, contents);
        });
    response.Drop.push_back(std::move(granted));
}

void DropEngine::DropItems(const Drop& drop, bool needInfo) {
    DropItems(drop.GenerateForUser(profile.GetLevelData().LevelId), needInfo);
}

// Draws the contents now but adds none of them to the profile. They go into the response, along
// with the flag that says whether they are to be added.
void DropEngine::DropItemsServerAdd(List items, bool isHidden, bool needAddToUserItems) {
    ServerDrop promised{.Action = _action, .IsHidden = isHidden, .NeedAddToUserItems = needAddToUserItems};
    promised.Items.Make();
    for (const ItemCount& entry : items)
        Open(entry, [&](List contents) { Append(promised.Items, contents); });
    response.Drop.Make();
    response.GetServerDrop().push_back(std::move(promised));
}
