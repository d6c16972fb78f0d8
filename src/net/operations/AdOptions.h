#pragma once

#include "engine/data/Json.h"

/// An advert that was watched to its end, as the operation that pays for it reports it.
struct AdOptions {
    int Adp_id = 0; ///< the advert point
    int PartnerAdp_id = 0;
    std::int64_t Stm = 0; ///< when it began
    int Tp = 1;
    Json AdvertParams;
};
