#pragma once

#include "config/items/Item.h"

#include <vector>

class StaticCardCollectionItem;
class StaticProfileItem;

/// The catalogue of items. Those that the game asks for by name are found by their code; one that is missing
/// is null, and told in the log each time.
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

    /// The pieces that come out of a level, and at the same places the pieces that they become.
    std::vector<Item*> VirtualCollectionItems() const;
    std::vector<Item*> CollectionItems1() const;
    Item* GetCollectionByVirtualCol(const Item* item) const;
    Item* GetVirtualCollectionByCol(const Item* item) const;

    std::vector<Item*> GetAllByType(std::string_view type) const;
    /// What is unlocked at exactly this level.
    Item* GetBoostByLevel(int level) const;
    /// The strongest multiplier of level rewards that the player has running; true when it changes anything.
    bool HasRewardMultiplier(Item*& result) const;
    /// By how much it multiplies them; 1 without one.
    int RewardMultiplier() const;

    /// An item whose number is taken is left out, with a log line.
    void AddItems(const StaticCollection<StaticProfileItem>::Map& items);
    void AddItems(const StaticCollection<StaticCardCollectionItem>::Map& items);

    std::vector<StaticProfileItem*> GetProfileItems() const;
    /// Sorted: what the player can use first, then by level; those without a level come last.
    std::vector<Keep<StaticProfileItem>> GetProfileItems(std::string_view type, bool sorted,
                                                         Keep<StaticProfileItem> defaultItem = nullptr) const;
    /// The default one first.
    std::vector<Keep<StaticProfileItem>> GetAvatars(bool sorted) const;
    std::vector<Keep<StaticProfileItem>> GetAvatarFrames(bool sorted) const;
};
