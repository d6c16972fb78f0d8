#pragma once

#include "engine/data/Json.h"

/// An advert that the player has watched.
struct AdOptions {
    int Adp_id = 0; ///< the occasion at which the advert was shown, as a number of `UserAdType`
    int PartnerAdp_id = 0;
    std::int64_t Stm = 0; ///< when the advert began; 0 if the game doesn't run on a web page
    int Tp = 1;
    Json AdvertParams;
};
