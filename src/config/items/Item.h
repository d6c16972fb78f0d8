#pragma once

#include "config/StaticCollection.h"
#include "core/BoostType.h"
#include "core/ChipTypeForward.h"
#include "engine/core/Observable.h"
#include "engine/core/Promise.h"

#include <span>

class AbstractAnimationController;
class Drop;
class Object;
struct ItemCount;

/// The values that `Item::Type` can have.
struct ItemType {
    static constexpr const char *COMMON = "Common", *ETERNAL_LIVES = "eternal_lives",
                                *BOOST_INGAME = "boost_ingame", *MOVES = "moves",
                                *ETERNAL_LINEBOMB = "eternal_linebomb", *ETERNAL_TNT = "eternal_tnt",
                                *ETERNAL_LIGHTBALL = "eternal_lightball", *COLLECTION = "collection",
                                *VIRTUAL_COLLECTION = "virtual_collection", *LIVES_UPGRADE = "lives_upgrade",
                                *LEVEL_REWARD_MULTIPLIER = "reward_mult",
                                *COLLECTION_TIME_UPGRADE = "col_time_upgrade", *AVATAR = "avatar",
                                *AVATAR_FRAME = "frame", *CARD_COLLECTION = "card_coll",
                                *CARD_COLLECTION_BOX = "card_coll_box";
};

/// Something that the player can own, spend or receive, such as coins, a booster or an avatar. For a timed
/// item, the player's amount is the time stamp at which the item runs out.
class Item : public StaticCollectionItemCode {
public:
    // `ModelId` of some items.
    static constexpr const char *MONEY1 = "Money1", *LIVE = "Live", *LIVE_REFILL = "LiveRefill",
                                *STAR = "Star", *LIVES_MAX_8 = "lives_max_8", *LIVE_ADD = "live_add",
                                *BOMB_PROPELLER = "boost_propeller", *BOMB_LINEBOMB = "boost_linebomb",
                                *BOMB_LINEBOMB_VERTICAL = "boost_linebomb_ver",
                                *BOMB_LINEBOMB_HORIZONTAL = "boost_linebomb_hor", *BOMB_TNT = "boost_tnt",
                                *BOMB_LIGHTBALL = "boost_lightball", *BOOST_CHIP_REMOVE = "boost_chip_remove",
                                *BOOST_ROW_REMOVE = "boost_row_remove",
                                *BOOST_COLUMN_REMOVE = "boost_column_remove", *BOOST_SHAKER = "boost_shaker",
                                *BOOST_GLOVE = "boost_glove", *BOOST_FIVE_MOVES = "boost_five_moves",
                                *ETERNAL_LIVES = "eternal_lives", *ETERNAL_LINEBOBM = "eternal_linebomb",
                                *ETERNAL_TNT = "eternal_tnt", *ETERNAL_LIGHTBALL = "eternal_lightball",
                                *TIME_TNT_2 = "time_tnt_2", *TIME_LINEBOMB_2 = "time_linebomb_2",
                                *TIME_LIGHTBALL_2 = "time_lightball_2",
                                *TIME_PROPELLER_2 = "time_propeller_2", *TIME_TNT_3 = "time_tnt_3",
                                *TIME_LINEBOMB_3 = "time_linebomb_3", *TIME_LIGHTBALL_3 = "time_lightball_3",
                                *TIME_PROPELLER_3 = "time_propeller_3", *VIRTUAL_COL_TNT = "virtual_col_tnt",
                                *VIRTUAL_COL_LINEBOMB = "virtual_col_linebomb",
                                *VIRTUAL_COL_LIGHTBALL = "virtual_col_lightball",
                                *VIRTUAL_COL_PROPELLER = "virtual_col_propeller", *COL_TNT_1 = "col_tnt_1",
                                *COL_LINEBOMB_1 = "col_linebomb_1", *COL_LIGHTBALL_1 = "col_lightball_1",
                                *COL_PROPELLER_1 = "col_propeller_1", *COL_JOKER_1 = "col_joker_1",
                                *COL_JOKER_2 = "col_joker_2", *BOOST_BOX = "boost_box",
                                *WHEEL_TOKEN = "wheel_token", *NOADS = "noads",
                                *LEVEL_DOUBLE_REWARD = "double_reward",
                                *DOUBLE_COLLECTIONS_TIME = "double_col_time", *GOLDEN_NAME = "golden_name",
                                *CARIBBEAN_PICKAXE = "caribbean_pickaxe", *WILD_CARD = "wild_card",
                                *TOKEN = "tocken", *CARD_COLLECTION_BOX = "card_coll_box",
                                *CARD_COLL_1_4 = "card_coll_1_4", *CARD_COLL_1_8 = "card_coll_1_8",
                                *CARD_COLL_1_9 = "card_coll_1_9", *NULL_ITEM = "Null";
    static constexpr const char *MoneyPackIconPath = "img/icons/icon_Money1_1",
                                *MoneyPackBigIconPath = "img/icons/icon_Money1_2";
    static const std::span<const std::string_view> TimeItems;
    static const std::span<const std::string_view> CollectionItems;

    Item() = default;
    /// Makes an item that prolongs the timed item `timeItemId` by `value` seconds. The new item isn't in the
    /// table of items.
    Item(int value, std::string timeItemId, std::string iconReplace);

    std::string Type = ItemType::COMMON;
    int Value = 0; ///< seconds, a factor or another number, depending on the item
    std::int64_t ValueToTime() const { return Value; }
    int NeedLevel = 0; ///< level at which the item is unlocked
    std::string IconReplace;
    std::string TimeItemId;       ///< `ModelId` of the timed item that this one prolongs
    std::string EternalBoostName; ///< `ModelId` of the timed item that makes this booster free
    int DropId = 0;
    int RewardPrice = 0; ///< the item's worth in coins, for the event "hot kitchen"
    /// For a box of cards: the weight of each number of stars in the draw. If possible, `NewCardMin` to
    /// `NewCardMax` cards are drawn from those that the player lacks.
    OrderedMap<int, int> GenerationProbability;
    int NewCardMin = 0;
    int NewCardMax = 0;

    std::string ToString() const;
    std::string Name() const;
    std::string Description() const;
    virtual std::string IconPath() const;

    ::Drop* Drop() const;
    Item* TimeItem() const;
    bool HasTimeItem() const { return !TimeItemId.empty(); }
    Item* CorrespondingEternalBoost() const;
    /// The booster whose `EternalBoostName` is this item's `ModelId`. Always null for an item without a
    /// `TimeItemId`.
    Item* CorrespondingBoost() const;

    bool IsTimeItem() const;
    bool IsCollectionItem() const;
    bool IsEternalBoostAdd() const;
    bool IsEternalLives() const { return ModelId == ETERNAL_LIVES; }
    bool IsEternalLivesAdd() const { return TimeItemId == ETERNAL_LIVES; }
    bool IsLive() const { return ModelId == LIVE; }
    bool IsLiveAdd() const { return ModelId == LIVE_ADD; }
    bool IsLiveRefill() const { return ModelId == LIVE_REFILL; }
    bool IsNoAds() const { return ModelId == NOADS; }
    bool IsCardCollectionBox() const { return Type == ItemType::CARD_COLLECTION_BOX; }
    bool IsMoney1() const;
    bool IsBase() const { return IsMoney1(); }
    virtual bool IsProfileItem() const { return false; }
    virtual bool IsCardCollection() const { return false; }

    /// The kind of bomb that the item stands for; UNDEFINED if it isn't a bomb.
    ::ChipType ChipType() const;
    ::BoostType BoostType() const;
    bool IsChip() const;
    bool IsBoost() const { return BoostType() != ::BoostType::UNDEFINED; }
    bool IsGameItem() const { return IsChip() || IsBoost(); }

    ItemCount CreateItemCount(int count) const;
    /// Creates the item's animated icon as a child of `parent`, and plays its clips "open" and "idle".
    Promise<Ref<AbstractAnimationController>> SpawnIconAnim(Object* parent) const;

    /// Returns the value of `UserItems::operator[]` for this item; 0 while no player is loaded.
    std::int64_t UserAmount() const;
    ItemCount UserItemCount() const;
    Observable<std::int64_t>& UserReactive() const;
    /// True if a timed item hasn't run out yet.
    bool IsTimerActive() const;

    RECORD(Item);

protected:
    /// The path of the item's icon in this folder.
    std::string IconIn(const char* folder) const;
    /// True if this card, avatar or frame isn't marked as viewed.
    bool IsNotViewed() const;
    void SaveViewed(bool value) const;

private:
    mutable Ref<Item> _correspondingBoost;
};
