#pragma once

#include "engine/core/Counted.h"

/// The adverts that the partners have ready.
class AdvertisingController : public Counted {
public:
    virtual bool IsRewardAvailable(int point) const = 0;
};
