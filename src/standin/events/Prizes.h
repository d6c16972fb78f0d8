#pragma once

#include "net/records/ServerEventData.h"

/// What the stand-in server pays, by place.
using Prizes = OrderedMap<int, std::vector<ItemCount>>;

/// Numbers of the catalogue of items: the server answers before the game has read its tables.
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
