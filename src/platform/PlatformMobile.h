#pragma once

#include "core/Service.h"
#include "core/StorePage.h"

class AbstractStorePurchases;
class GameCloudServices;
class MobileAnalytics;
class MobileInstallRef;
class MobileNotifications;
class MobileShare;
class SocialPurchase;

/// Owns the services of the device and of outside companies, such as the store and the notifications. It is
/// made once in a run, and isn't replaced when the game reloads.
class PlatformMobile : public Counted, public StorePage {
public:
    PlatformMobile();

    Service<GameCloudServices> CloudServices;
    Service<AbstractStorePurchases> Purchases;
    Service<::SocialPurchase> SocialPurchase; ///< sells in place of the store on web pages that take payments
    Service<MobileAnalytics> Analytics;
    Service<MobileNotifications> Notifications;
    Service<MobileShare> Share;
    Service<MobileInstallRef> InstallRef;

    void AnalyticsInit();
    /// Starts the notifications, and asks for the link that led to the install. Later calls only send the
    /// push token again.
    void Init();

private:
    bool _inited = false;
};
