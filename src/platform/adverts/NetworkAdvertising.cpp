/*
 * Turns the game's banner calls into requests to the device's advert network. Loading and
 * destroying also run the base class's step first, while showing and hiding go straight to the
 * network.
 */
#include "platform/adverts/NetworkAdvertising.h"

#include "config/Settings.h"
#include "engine/device/Adverts.h"
#include "engine/device/OutsideServices.h"

Adverts& NetworkAdvertising::Network() {
    return *OutsideServices::All().adverts;
}

void NetworkAdvertising::LoadBannerAd(AdSizeType adSize, AdPosition position) {
    AbstractMobileAdvertising::LoadBannerAd(adSize, position);
    // Sizes other than SmartBanner and AnchoredAdaptive fall back to the standard banner.
    const BannerSize size = adSize == AdSizeType::SmartBanner        ? BannerSize::Smart
                            : adSize == AdSizeType::AnchoredAdaptive ? BannerSize::Adaptive
                                                                     : BannerSize::Standard;
    // The network is told only whether the banner belongs at the top, so TopLeft and TopRight
    // count the same as Top.
    Network().LoadBanner(size, position == AdPosition::Top || position == AdPosition::TopLeft ||
                                   position == AdPosition::TopRight);
}

void NetworkAdvertising::BannerShow() {
    Network().Show(AdvertKind::Banner);
}

void NetworkAdvertising::BannerHide() {
    Network().HideBanner();
}

void NetworkAdvertising::BannerDestroy() {
    AbstractMobileAdvertising::BannerDestroy();
    Network().DestroyBanner();
}
