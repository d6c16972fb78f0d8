#pragma once

#include "config/items/ItemCount.h"

#include <vector>

class AbstractMobileAdvertising;
class UserAdPoint;
struct ServerAdPartner;

/// One network of adverts at one place, with the reward that it gives there.
class UserPartnersPoint : public Counted {
public:
    UserPartnersPoint(::UserAdPoint* point, const ServerAdPartner& record);

    const Ref<::UserAdPoint> UserAdPoint;
    const std::string PartnerName;
    const int ServerPoint; ///< the partner's own number for the place
    const bool ServAvailable;
    std::vector<ItemCount> RewardItems;
    std::string YouGotItemsTextKey;
    std::vector<std::string> YouGotItemsTextArgs;
    std::string YouGotItemsText() const;

    /// Null when this build has no such network.
    AbstractMobileAdvertising* Partner() const;
    bool HasPartner() const { return Partner(); }

    // "Possible" is loading or loaded, "available" is loaded.

    bool IsRewardPossible() const;
    bool IsRewardAvailable() const;
    bool IsRewardedInterstitialPossible() const;
    bool IsRewardedInterstitialAvailable() const;
    bool IsInterstitialAvailable() const;
    bool IsOfferwallAvailable() const;
    bool IsBannerPossible() const;

private:
    /// The server allows it here, and it has started.
    bool IsReady() const;
};
