#pragma once

#include "platform/adverts/AbstractMobileAdvertising.h"

class Adverts;

/// The base of advertising partners whose adverts come from the device's advert network. It shows and hides
/// their banners.
class NetworkAdvertising : public AbstractMobileAdvertising {
public:
    void LoadBannerAd(AdSizeType adSize, AdPosition position) override;
    void BannerShow() override;
    void BannerHide() override;
    void BannerDestroy() override;

protected:
    static Adverts& Network();
};
