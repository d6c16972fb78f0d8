#pragma once

#include <cstdint>

/// The points of the game at which an advert may be shown, such as a won level. The server may send other
/// numbers, too.
enum class UserAdType : std::int32_t {
    NONE = 0,
    AD_COLLECTION_EXCHANGE = 1,
    AD_REWARD_LOCATION_DOUBLE = 2,
    AD_REWARD_PLAY_DOUBLE = 3,
    AD_BOOST_LEVEL = 4,
    AD_REWARD_WHEEL = 5,
    AD_BANK_MONEY = 6,
    AD_INTERSTITIAL_LEVEL_WIN = 11,
    AD_RETURN_REWARD = 12,
    AD_MARATHON_DOUBLE = 13,
    AD_LIVES_REFILL = 14,
    AD_BATTLE_PASS_DOUBLE = 15,
    AD_BANNER = 18,
    AD_BOOST_LEVEL_REWARD = 19,
    AD_UNIVERSAL_SERVER_POINT = 999, ///< for adverts that the server starts
};
