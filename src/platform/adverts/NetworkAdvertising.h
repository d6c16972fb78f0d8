#pragma once

#include "platform/adverts/AbstractMobileAdvertising.h"

class Adverts;

/// An advertising partner whose adverts come from the device's advert network. Banners work alike for all
/// such partners.
class NetworkAdvertising : public AbstractMobileAdvertising {
public:
    void LoadBannerAd(AdSizeType adSize, AdPosition position) override;
    void BannerShow() override;
    void BannerHide() override;
    void BannerDestroy() override;

protected:
    static Adverts& Network();
};
