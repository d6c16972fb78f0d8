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

/// The owner of what the device does for the game. Made once in a run; it outlives every reload.
class PlatformMobile : public Counted, public StorePage {
public:
    PlatformMobile();

    Service<GameCloudServices> CloudServices;
    Service<AbstractStorePurchases> Purchases;
    Service<::SocialPurchase> SocialPurchase; ///< sells in the store's place, where a hosting page can
    Service<MobileAnalytics> Analytics;
    Service<MobileNotifications> Notifications;
    Service<MobileShare> Share;
    Service<MobileInstallRef> InstallRef;

    /// Early in each load.
    void AnalyticsInit();
    /// At the end of each load. After the first one it only asks for the push token again.
    void Init();

private:
    bool _inited = false;
};
