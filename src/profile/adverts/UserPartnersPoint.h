#pragma once

#include "config/items/ItemCount.h"

#include <vector>

class AbstractMobileAdvertising;
class UserAdPoint;
struct ServerAdPartner;

/// An advertising network that can show adverts at one point of the game, and the reward for watching them
/// there.
class UserPartnersPoint : public Counted {
public:
    UserPartnersPoint(::UserAdPoint* point, const ServerAdPartner& record);

    const Ref<::UserAdPoint> UserAdPoint;
    const std::string PartnerName;
    const int ServerPoint; ///< the server's id for this network at this point
    const bool ServAvailable;
    std::vector<ItemCount> RewardItems;
    std::string YouGotItemsTextKey;
    std::vector<std::string> YouGotItemsTextArgs;
    std::string YouGotItemsText() const;

    /// The object that shows the network's adverts, or null.
    AbstractMobileAdvertising* Partner() const;
    bool HasPartner() const { return Partner(); }

    // "Possible" means that an advert needn't be loaded yet, "available" that it is loaded.

    bool IsRewardPossible() const;
    bool IsRewardAvailable() const;
    bool IsRewardedInterstitialPossible() const;
    bool IsRewardedInterstitialAvailable() const;
    bool IsInterstitialAvailable() const;
    bool IsOfferwallAvailable() const;
    bool IsBannerPossible() const;

private:
    /// True if the server allows the network at this point, and the network has been initialised.
    bool IsReady() const;
};
