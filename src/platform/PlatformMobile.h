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

/// Owns objects that connect the game with services of the device and of other companies, such as the app
/// store. Made once in a run, and not replaced when the game reloads.
class PlatformMobile : public Counted, public StorePage {
public:
    PlatformMobile();

    Service<GameCloudServices> CloudServices;
    Service<AbstractStorePurchases> Purchases;
    Service<::SocialPurchase> SocialPurchase; ///< sells on web pages that report payments; null elsewhere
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
