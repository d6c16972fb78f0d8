#pragma once

#include "engine/core/Counted.h"

/// The places in the game that may show the player an advert.
class UserAds : public Counted {
public:
    /// With `checkLoaded` an advert must be at hand.
    virtual bool IsRewardAdAvailable(int point, bool checkLoaded) const = 0;
};
