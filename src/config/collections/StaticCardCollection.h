#pragma once

#include "config/StaticCollection.h"
#include "config/items/ItemCount.h"
#include "core/UpCall.h"
#include "engine/core/Color.h"

#include <optional>
#include <vector>

class LocationData;
class StaticCardCollectionItem;

struct StaticCardCollectionType {
    static constexpr const char* LOCATION = "location";
};
enum class CardCollectionColor { DEACTIVE = 0, FUXIA = 1, TURQUOISE = 2, BROWN = 3 };

/// Cards that belong together, with a reward for having them all. Some collections open only when the player
/// has come through a certain place.
class StaticCardCollection : public StaticCollectionItemCode {
public:
    static const ::Color DEACTIVE_COLOR;

    std::string Type;
    std::vector<ItemCount> Reward;
    std::string ColorHex;

    /// White when it can't be read.
    ::Color Color() const;
    std::string Name() const;
    std::string IconPath() const;
    /// By number.
    const std::vector<StaticCardCollectionItem*>& AllCards() const;

    bool IsCompleted() const;
    bool IsUserGotReward() const { return IsRewardTaken(Id); }
    static inline ModelCall<bool(int collection)> IsRewardTaken;
    bool IsUnlocked() const;
    static inline ModelCall<bool(int location)> IsLocationFinished;
    /// Where the player must come to unlock it; empty if nothing is in the way.
    std::string GetLockerText() const;

    RECORD(StaticCardCollection);

private:
    const LocationData* UnlockingLocation() const;

    mutable std::optional<std::vector<StaticCardCollectionItem*>> _allCards;
};

class StaticCardCollections : public StaticCollectionCode<StaticCardCollection> {
public:
    explicit StaticCardCollections(Map all = {});

    std::vector<StaticCardCollection*> GetAllUnlocked() const;
    /// Those of them that miss a card.
    std::vector<StaticCardCollection*> GetAllNeedCards() const;
};
