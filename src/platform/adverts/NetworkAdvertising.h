#pragma once

#include "platform/adverts/AbstractMobileAdvertising.h"

class Adverts;

/// A partner whose adverts come from the device's advert network. Banners are the same for all of them.
class NetworkAdvertising : public AbstractMobileAdvertising {
public:
    void LoadBannerAd(AdSizeType adSize, AdPosition position) override;
    void BannerShow() override;
    void BannerHide() override;
    void BannerDestroy() override;

protected:
    static Adverts& Network();
};
