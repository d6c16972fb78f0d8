#pragma once

#include "core/Service.h"

#include <cstdint>
#include <functional>

struct AdOptions;
enum class UserAdType : std::int32_t;

/// The places in the game where a rewarded advert may be offered, as buttons see them. The adverts' own
/// folder fills it in; until then there are none.
class AdvertPoints : public Counted {
public:
    static inline Service<AdvertPoints> Instance;

    virtual bool IsAvailableReward(UserAdType point) const { return false; }
    virtual bool IsLoadedReward(UserAdType point) const { return false; }
    virtual void ShowAdPoint(UserAdType point, std::function<void(const AdOptions&)> onComplete,
                             std::function<void()> onFail) {}
};
