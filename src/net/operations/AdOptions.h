#pragma once

#include "engine/data/Json.h"

/// An advert that the player has watched.
struct AdOptions {
    int Adp_id = 0; ///< the number of the advert point
    int PartnerAdp_id = 0;
    std::int64_t Stm = 0; ///< when the advert began
    int Tp = 1;
    Json AdvertParams;
};
