#pragma once

#include "platform/adverts/AbstractMobileAdvertising.h"

#include "engine/scene/Object.h"

class UserAdPoint;

/// The strip below the board where the advert network draws its banner. It asks for one when a level is
/// shown, reports each one that has loaded, and keeps it out of the way of windows.
class AdBannerView : public Component {
    COMPONENT(AdBannerView, Component)
public:
    /// Since the last request; the board makes room meanwhile.
    bool IsBannerLoaded = false;
    Object* BannerRect() const { return _bannerRect; }

    /// True when one is on its way, or there already.
    bool RequestBanner();
    void DestroyBanner();

    void OnEnabled() override { RequestBanner(); }
    void OnDisabled() override { PutAway(); }

private:
    static UserAdPoint* AvailablePoint();
    static float StripHeight();
    void SetStrip(float height) const;
    void OnLoaded(int point, int partnerPoint);
    void OnFailed();
    void ShowIfInTheClear();
    /// The partner keeps it for the next time.
    void PutAway();

    Ref<Object> _bannerRect;
    Ref<Object> _above; ///< what moves up for it
    Ref<AbstractMobileAdvertising> _advertPartner;
    std::vector<Subscription> _whileWanted;
    Subscription _failures;
    DelayedCall _retry;
};
