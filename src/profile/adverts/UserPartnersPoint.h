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
    const int ServerPoint; ///< the number that the server has sent for this network at this point
    const bool ServAvailable;
    std::vector<ItemCount> RewardItems;
    std::string YouGotItemsTextKey;
    std::vector<std::string> YouGotItemsTextArgs;
    std::string YouGotItemsText() const;

    /// The interface to the network. Null if the game has no such interface, or hasn't received the network's
    /// settings yet.
    AbstractMobileAdvertising* Partner() const;
    bool HasPartner() const { return Partner(); }

    // "Possible" means that an advert may still be loading, "available" that it is loaded.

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
