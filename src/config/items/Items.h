#pragma once

#include "config/items/Item.h"

#include <vector>

class StaticCardCollectionItem;
class StaticProfileItem;

/// The table of all items. Many items have a function of their own here, which returns null and logs an error
/// if the table lacks the item.
class Items : public StaticCollectionCode<Item> {
public:
    using StaticCollectionCode::StaticCollectionCode;

    Item* Money1() const { return Get(Item::MONEY1); }
    Item* Live() const { return Get(Item::LIVE); }
    Item* Star() const { return Get(Item::STAR); }
    Item* BoostFiveMoves() const { return Get(Item::BOOST_FIVE_MOVES); }
    Item* BoostBox() const { return Get(Item::BOOST_BOX); }
    Item* LivesMax8() const { return Get(Item::LIVES_MAX_8); }
    Item* GoldenName() const { return Get(Item::GOLDEN_NAME); }
    Item* DoubleCollectionsTime() const { return Get(Item::DOUBLE_COLLECTIONS_TIME); }
    Item* DoubleRewardsTime() const { return Get(Item::LEVEL_DOUBLE_REWARD); }
    Item* CaribbeanPickaxe() const { return Get(Item::CARIBBEAN_PICKAXE); }
    Item* WildCard() const { return Get(Item::WILD_CARD); }
    Item* CardToken() const { return Get(Item::TOKEN); } ///< players know it as a badge
    Item* CardCollBox() const { return Get(Item::CARD_COLLECTION_BOX); }
    Item* WheelToken() const { return Get(Item::WHEEL_TOKEN); }
    Item* EternalLives() const { return Get(Item::ETERNAL_LIVES); }
    Item* EternalLineBomb() const { return Get(Item::ETERNAL_LINEBOBM); }
    Item* EternalTnt() const { return Get(Item::ETERNAL_TNT); }
    Item* EternalLightBall() const { return Get(Item::ETERNAL_LIGHTBALL); }
    Item* VirtualColTnt() const { return Get(Item::VIRTUAL_COL_TNT); }
    Item* VirtualColLineBomb() const { return Get(Item::VIRTUAL_COL_LINEBOMB); }
    Item* VirtualColLightBall() const { return Get(Item::VIRTUAL_COL_LIGHTBALL); }
    Item* VirtualColPropeller() const { return Get(Item::VIRTUAL_COL_PROPELLER); }
    Item* ColTnt1() const { return Get(Item::COL_TNT_1); }
    Item* ColLineBomb1() const { return Get(Item::COL_LINEBOMB_1); }
    Item* ColLightBall1() const { return Get(Item::COL_LIGHTBALL_1); }
    Item* ColPropeller1() const { return Get(Item::COL_PROPELLER_1); }
    Item* ColJoker1() const { return Get(Item::COL_JOKER_1); }
    Item* ColJoker2() const { return Get(Item::COL_JOKER_2); }

    /// The items that the player exchanges for pieces of better bombs. `CollectionItems1` has these pieces,
    /// in the same order.
    std::vector<Item*> VirtualCollectionItems() const;
    std::vector<Item*> CollectionItems1() const;
    Item* GetCollectionByVirtualCol(const Item* item) const;
    Item* GetVirtualCollectionByCol(const Item* item) const;

    std::vector<Item*> GetAllByType(std::string_view type) const;
    /// The first item that is unlocked at exactly this level; null if there is none.
    Item* GetBoostByLevel(int level) const;
    /// Finds the active item with the highest factor for the player's points, and stores it in `result`. True
    /// if that factor is above 1.
    bool HasRewardMultiplier(Item*& result) const;
    /// Returns the factor by which an active item multiplies the player's points; 1 if no item does that.
    int RewardMultiplier() const;

    /// Adds items to the table. An item whose id is already taken is left out, and an error is logged.
    void AddItems(const StaticCollection<StaticProfileItem>::Map& items);
    void AddItems(const StaticCollection<StaticCardCollectionItem>::Map& items);

    std::vector<StaticProfileItem*> GetProfileItems() const;
    /// The avatars or frames of this type, with `defaultItem` before them. If `sorted`, those that the player
    /// can use come before the others.
    std::vector<Keep<StaticProfileItem>> GetProfileItems(std::string_view type, bool sorted,
                                                         Keep<StaticProfileItem> defaultItem = nullptr) const;
    /// All avatars (or frames), of which the default one comes first.
    std::vector<Keep<StaticProfileItem>> GetAvatars(bool sorted) const;
    std::vector<Keep<StaticProfileItem>> GetAvatarFrames(bool sorted) const;
};
