#pragma once

#include "net/records/ServerEventData.h"

/// The prizes of an event, by the player's place, or by the stage that the player wins.
using Prizes = OrderedMap<int, std::vector<ItemCount>>;

/// Items that the stand-in server gives as prizes, by their number in items.json.
enum class PrizeItem {
    Coins = 1,
    LineBomb = 10,
    Tnt = 11,
    LightBall = 12,
    Spoon = 20,
    Knife = 21,
    Fork = 22,
    Lives15Minutes = 33,
    Lives1Hour = 34
};

inline ItemCount operator*(int count, PrizeItem item) {
    return {static_cast<int>(item), count};
}
