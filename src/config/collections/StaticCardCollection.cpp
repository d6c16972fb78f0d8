/*
 * Answers questions about albums by joining them with two other tables: the items, among which are
 * the cards, and the locations, which name the albums they unlock. AllCards gathers an album's
 * cards once and keeps the list, from which IsCompleted judges. UnlockingLocation searches at each
 * call and serves both IsUnlocked and GetLockerText. The lists of StaticCardCollections filter by
 * these answers.
 */
#include "config/collections/StaticCardCollection.h"

#include "config/StaticData.h"
#include "config/collections/StaticCardCollectionItem.h"
#include "config/items/Items.h"
#include "config/progress/Locations.h"
#include "core/Game.h"
#include "core/Util.h"
#include "core/Utils.h"

#include <algorithm>

RECORD_FIELDS_FROM(StaticCardCollectionItem, Item, KEY("card_colls", CollectionId), KEY("stars", Stars));
RECORD_FIELDS_FROM(StaticCardCollection, StaticCollectionItemCode, KEY("type", Type), KEY("rwrd", Reward),
                   KEY("color", ColorHex));

const Color StaticCardCollection::DEACTIVE_COLOR{164 / 255.f, 164 / 255.f, 217 / 255.f, 1};

StaticCardCollection* StaticCardCollectionItem::Collection() const {
    return StaticData::Find(&StaticData::StaticCardCollections, CollectionId);
}

Color StaticCardCollection::Color() const {
    ::Color color;
    ::Color::Parse(ColorHex, color);
    return color;
}
std::string StaticCardCollection::Name() const {
    return Game::Localize("card_colls_" + std::to_string(Id));
}
std::string StaticCardCollection::IconPath() const {
    return "img/card_collections/main/col_" + std::to_string(Id);
}

const std::vector<StaticCardCollectionItem*>& StaticCardCollection::AllCards() const {
    if (_allCards || !Game::Static || !Game::Static->Items)
        return _allCards ? *_allCards : _allCards.emplace();
    _allCards.emplace();
    // The cast isn't checked at run time, so an item class may return true from IsCardCollection
    // only if it is a StaticCardCollectionItem.
    for (const auto& [id, item] : Game::Static->Items->All)
        if (item->IsCardCollection())
            if (auto* card = static_cast<StaticCardCollectionItem*>(item.Get()); card->CollectionId == Id)
                _allCards->push_back(card);
    std::ranges::stable_sort(*_allCards, [](const auto* a, const auto* b) { return a->Id < b->Id; });
    return *_allCards;
}

bool StaticCardCollection::IsCompleted() const {
    // An album without cards counts as completed, since all_of is true for an empty list.
    // GetAllNeedCards therefore leaves it out.
    return std::ranges::all_of(AllCards(), [](const auto* card) { return card->UserHasCard(); });
}

const LocationData* StaticCardCollection::UnlockingLocation() const {
    if (Type != StaticCardCollectionType::LOCATION || !Game::Static || !Game::Static->Locations)
        return nullptr;
    // The link is stored on the location's side, and the first location that lists this album
    // wins. If none does, the result is null, and IsUnlocked treats the album as open even though
    // its type is LOCATION.
    for (const auto& [id, location] : Game::Static->Locations->All)
        if (Util::Has(location->UnlockCardCollections, Id)) return location;
    return nullptr;
}
bool StaticCardCollection::IsUnlocked() const {
    const LocationData* location = UnlockingLocation();
    return !location || IsLocationFinished(location->Id);
}
std::string StaticCardCollection::GetLockerText() const {
    const LocationData* location = UnlockingLocation();
    // The album opens when its location is finished, which is when the player moves on to the
    // next. If location 4 unlocks it, the text names location 5. After the last location there is
    // no next one, and the text is empty.
    const LocationData* next =
        location ? StaticData::Find(&StaticData::Locations, location->Id + 1) : nullptr;
    return next ? Utils::Localize("need_location", next->Name()) : "";
}

StaticCardCollections::StaticCardCollections(Map all)
    : StaticCollectionCode(std::move(all)) {
    // The message has two Cyrillic letters, so a search of the logs needs them, too.
    if (All.Empty()) LogWarning("[PropellerWeightsData] No \u0441ard_\u0441ollections");
}

std::vector<StaticCardCollection*> StaticCardCollections::GetAllUnlocked() const {
    std::vector<StaticCardCollection*> unlocked;
    for (const auto& [id, collection] : All)
        if (collection->IsUnlocked()) unlocked.push_back(collection);
    return unlocked;
}
std::vector<StaticCardCollection*> StaticCardCollections::GetAllNeedCards() const {
    // This list is a fresh one, so erasing from it doesn't touch All.
    std::vector<StaticCardCollection*> open = GetAllUnlocked();
    std::erase_if(open, [](const auto* collection) { return collection->IsCompleted(); });
    return open;
}
