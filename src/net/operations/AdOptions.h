#pragma once

#include "engine/data/Json.h"

/// What the server is told about an advert.
struct AdOptions {
    int Adp_id = 0; ///< the number of the advert point, such as a `UserAdType`
    int PartnerAdp_id = 0;
    std::int64_t Stm = 0; ///< when the web page around the game last began an advert; 0 if it never did
    int Tp = 1;
    Json AdvertParams;
};
