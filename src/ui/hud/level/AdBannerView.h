#pragma once

#include "platform/adverts/AbstractMobileAdvertising.h"

#include "engine/scene/Object.h"

class AbstractWindow;
class UserAdPoint;

/// The strip below the board in which the advert network shows a banner. Requests a banner for each level,
/// and hides it while a window is open.
class AdBannerView : public Component {
    COMPONENT(AdBannerView, Component)
public:
    /// True if the board must leave room for a banner.
    bool IsBannerLoaded = false;
    Object* BannerRect() const { return _bannerRect; }

    /// Requests a banner from the advert network. False if no banner is available to this player now.
    bool RequestBanner();
    void DestroyBanner();

    void OnEnabled() override { RequestBanner(); }
    void OnDisabled() override { PutAway(); }

private:
    static UserAdPoint* Point();
    static UserAdPoint* AvailablePoint();
    static float StripHeight();
    void SetStrip(float height) const;
    void OnLoaded(int point, int partnerPoint);
    void OnFailed();
    void RemoveStrip();
    void ShowIfInTheClear();
    void MakeWayFor(const AbstractWindow* top);
    /// Hides the banner and stops waiting for new ones, but doesn't destroy the banner.
    void PutAway();

    Ref<Object> _bannerRect;
    Ref<Object> _above; ///< the object whose lower edge moves up to make room for the banner
    Ref<AbstractMobileAdvertising> _advertPartner;
    std::vector<Subscription> _whileWanted;
    Subscription _failures;
    DelayedCall _retry;
};
