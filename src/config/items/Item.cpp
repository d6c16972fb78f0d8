/*
 * Answers questions about an item: its texts and icon, its links to other items, its kind, and how
 * much of it the player has. Kinds are found by comparing `ModelId` or `TimeItemId` with fixed
 * lists of codes. Links to other items are stored as codes and looked up in the loaded table of
 * items, so they are null until that table exists. Amounts and viewed marks aren't kept here, but
 * come from `ItemOwner`.
 */
#include "config/items/Item.h"

#include "config/StaticData.h"
#include "config/items/Drops.h"
#include "config/items/ItemCount.h"
#include "config/items/ItemOwner.h"
#include "config/items/Items.h"
#include "core/ChipType.h"
#include "core/Game.h"
#include "foundation/AbstractAnimationController.h"
#include "foundation/AssetsManager.h"
#include "foundation/GameTime.h"

#include <algorithm>

RECORD_FIELDS_FROM(Item, StaticCollectionItemCode, KEY("type", Type), KEY("val", Value).OmitDefault(),
                   KEY("min_level", NeedLevel).OmitDefault(), KEY("icon", IconReplace).OmitNull(),
                   KEY("time_item", TimeItemId).OmitNull(), KEY("eternal_boost", EternalBoostName).OmitNull(),
                   KEY("drop", DropId).OmitDefault(), KEY("m1", RewardPrice).OmitDefault(),
                   KEY("prbblt", GenerationProbability).OmitNull(),
                   KEY("new_card_min", NewCardMin).OmitDefault(),
                   KEY("new_card_max", NewCardMax).OmitDefault());

namespace {
// The order matters, because `CollectionItems` is cut out of this list by position. Codes that are
// added or moved before the end of that part shift it.
constexpr std::string_view timeItems[] = {
    Item::ETERNAL_LIVES,
    Item::ETERNAL_TNT,
    Item::ETERNAL_LIGHTBALL,
    Item::ETERNAL_LINEBOBM,
    Item::TIME_TNT_2,
    Item::TIME_LINEBOMB_2,
    Item::TIME_LIGHTBALL_2,
    Item::TIME_PROPELLER_2,
    Item::TIME_TNT_3,
    Item::TIME_LINEBOMB_3,
    Item::TIME_LIGHTBALL_3,
    Item::TIME_PROPELLER_3,
    Item::LEVEL_DOUBLE_REWARD,
    Item::DOUBLE_COLLECTIONS_TIME,
    Item::LIVES_MAX_8,
    Item::GOLDEN_NAME,
    "frame_gold",
};

bool Contains(std::span<const std::string_view> codes, std::string_view code) {
    return std::ranges::find(codes, code) != codes.end();
}

// One row of a table that translates an item's code into an enum value.
template <class E>
struct CodeMeaning {
    std::string_view code;
    E meaning;
};
// The first row with this code wins. The enum must have a value UNDEFINED, which stands for a code
// that isn't in the table.
template <class E, std::size_t N>
E MeaningOf(std::string_view code, const CodeMeaning<E> (&table)[N]) {
    for (const auto& row : table)
        if (row.code == code) return row.meaning;
    return E::UNDEFINED;
}

// Returns null for an empty code, and also while the static data or its items aren't loaded.
Item* ByCode(const std::string& code) {
    return code.empty() || !Game::Static || !Game::Static->Items ? nullptr : Game::Static->Items->Get(code);
}
} // namespace

const std::span<const std::string_view> Item::TimeItems = timeItems;
// Skips the first four codes and takes the next eight: from `TIME_TNT_2` to `TIME_PROPELLER_3`.
const std::span<const std::string_view> Item::CollectionItems = std::span(timeItems).subspan(4, 8);

// The other fields keep their defaults. `NeedLevel` is 0, so the item isn't held back by level,
// and `DropId` is 0, so `Drop()` returns null.
Item::Item(int value, std::string timeItemId, std::string iconReplace)
    : Value(value)
    , IconReplace(std::move(iconReplace))
    , TimeItemId(std::move(timeItemId)) {}

std::string Item::ToString() const {
    return "Item " + ModelId + " [" + std::to_string(Id) + "]";
}
std::string Item::Name() const {
    return Game::Localize("item_" + std::to_string(Id));
}
std::string Item::Description() const {
    return Game::Localize("item_desc_" + std::to_string(Id));
}
std::string Item::IconPath() const {
    return IconIn("img/icons/");
}
std::string Item::IconIn(const char* folder) const {
    // An item can borrow the picture of another one through `IconReplace`; otherwise its own
    // `ModelId` is the file name.
    return folder + (IconReplace.empty() ? ModelId : IconReplace);
}

Drop* Item::Drop() const {
    return DropId < 1 ? nullptr : StaticData::Find(&StaticData::Drops, DropId);
}
Item* Item::TimeItem() const {
    return ByCode(TimeItemId);
}
Item* Item::CorrespondingEternalBoost() const {
    return ByCode(EternalBoostName);
}
// Follows the link of `CorrespondingEternalBoost` backwards, by searching the table for an item
// that points to this one. Objects are compared, not codes, so a copy of an item from the table
// finds nothing.
Item* Item::CorrespondingBoost() const {
    if (!IsEternalBoostAdd() || !Game::Static || !Game::Static->Items) return nullptr;
    // A hit is kept for later calls. A miss isn't, so the whole table is searched again each time.
    if (!_correspondingBoost)
        for (const auto& [id, item] : Game::Static->Items->All)
            if (item->CorrespondingEternalBoost() == this) return _correspondingBoost = item;
    return _correspondingBoost;
}

bool Item::IsTimeItem() const {
    return Contains(TimeItems, ModelId);
}
bool Item::IsCollectionItem() const {
    return Contains(CollectionItems, ModelId);
}
bool Item::IsEternalBoostAdd() const {
    // Looks at the code of the item that this one prolongs, whereas `IsTimeItem` looks at the
    // item's own code. An item with the `TimeItemId` "eternal_tnt" passes here, whatever its
    // `ModelId` is.
    return Contains(TimeItems, TimeItemId);
}
bool Item::IsMoney1() const {
    // Compares the object itself, so a copy of the coin item doesn't count as coins.
    return Game::Static && Game::Static->Items && Game::Static->Items->Money1() == this;
}

bool Item::IsChip() const {
    return ChipType() != ::ChipType::UNDEFINED;
}
ChipType Item::ChipType() const {
    using enum ::ChipType;
    // The line bomb without a direction counts as horizontal, like the one that is marked so. A
    // new bomb needs a row here, or `IsChip` and `IsGameItem` don't recognize it as one.
    return MeaningOf<::ChipType>(ModelId, {{BOMB_LIGHTBALL, LIGHTBALL},
                                           {BOMB_TNT, TNT},
                                           {BOMB_LINEBOMB, HORIZONTAL_BOMB},
                                           {BOMB_LINEBOMB_HORIZONTAL, HORIZONTAL_BOMB},
                                           {BOMB_LINEBOMB_VERTICAL, VERTICAL_BOMB},
                                           {BOMB_PROPELLER, PROPELLER}});
}
BoostType Item::BoostType() const {
    using enum ::BoostType;
    // `BOOST_FIVE_MOVES` has no row, so it gives UNDEFINED, and `IsBoost` is false for it.
    return MeaningOf<::BoostType>(ModelId, {{BOOST_CHIP_REMOVE, CHIP_REMOVE},
                                            {BOOST_ROW_REMOVE, ROW_REMOVE},
                                            {BOOST_COLUMN_REMOVE, COLUMN_REMOVE},
                                            {BOOST_SHAKER, SHAKER},
                                            {BOOST_GLOVE, GLOVE}});
}

// --- Icon, and what the player has ---

ItemCount Item::CreateItemCount(int count) const {
    return ItemCount(this, count);
}
Promise<Ref<AbstractAnimationController>> Item::SpawnIconAnim(Object* parent) const {
    const auto animation = co_await AssetsManager::Create()->CreateSkeletonGraphic("Boosts_icons/" + ModelId,
                                                                                   parent, "idle", true);
    // The animation can be null, and is then returned as it is. After the wait, the code uses only
    // this local result and no field of the item.
    if (animation) animation->PlaySequence({"open", "idle"});
    co_return animation;
}

std::int64_t Item::UserAmount() const {
    return ItemOwner::Amount(this);
}
ItemCount Item::UserItemCount() const {
    return CreateItemCount(static_cast<int>(UserAmount()));
}
Observable<std::int64_t>& Item::UserReactive() const {
    return *ItemOwner::Reactive(this);
}
bool Item::IsTimerActive() const {
    // The amount is read as a time stamp, and the last moment still counts: with the amount 1000,
    // the timer is active at 1000 but not at 1001.
    return UserAmount() >= GameTime::Now();
}

bool Item::IsNotViewed() const {
    return ItemOwner::IsNotViewed(Id);
}
void Item::SaveViewed(bool value) const {
    // Nothing is stored for an item with the number 0.
    if (Id != 0) ItemOwner::SetViewed(Id, value);
}
