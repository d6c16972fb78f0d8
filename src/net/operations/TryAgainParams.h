#pragma once

#include "engine/core/FieldTable.h"

#include <string>

/// What the window "out of moves" has offered at one opening, and what the player bought there.
struct TryAgainParams {
    std::string RegularBuyPos, AdvertBuyPos, FirstAidPos, CafePassPos, BoughtPos;
    int RegularBuyMoves = 0, AdvertBuyMoves = 0, FirstAidMoves = 0, CafePassMoves = 0, BoughtMoves = 0;
    std::string WindowUserState;

    RECORD(TryAgainParams);
};
