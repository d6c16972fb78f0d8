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

/// An album: a set of cards, with a reward for a player who has them all. Some albums are locked until the
/// player has finished a certain location.
class StaticCardCollection : public StaticCollectionItemCode {
public:
    static const ::Color DEACTIVE_COLOR;

    std::string Type;
    std::vector<ItemCount> Reward;
    std::string ColorHex;

    /// The album's colour; white if `ColorHex` isn't a valid colour.
    ::Color Color() const;
    std::string Name() const;
    std::string IconPath() const;
    /// The album's cards, sorted by their ids.
    const std::vector<StaticCardCollectionItem*>& AllCards() const;

    bool IsCompleted() const;
    bool IsUserGotReward() const { return IsRewardTaken(Id); }
    static inline ModelCall<bool(int collection)> IsRewardTaken;
    bool IsUnlocked() const;
    static inline ModelCall<bool(int location)> IsLocationFinished;
    /// A text that names the location which the player must reach to unlock the album. Empty if there is
    /// none.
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
    /// The unlocked albums in which the player still lacks a card.
    std::vector<StaticCardCollection*> GetAllNeedCards() const;
};
