#include "platform/PlatformMobile.h"

#include "core/BuildSettings.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "offers/store/StoreIAP.h"
#include "platform/GameCloudServices.h"
#include "platform/MobileInstallRef.h"
#include "platform/MobileShare.h"
#include "platform/analytics/MobileAnalytics.h"
#include "platform/notifications/MobileNotifications.h"

PlatformMobile::PlatformMobile()
    : CloudServices(Make<GameCloudServices>())
    , Purchases(Make<StoreIAP>())
    , Analytics(Make<MobileAnalytics>(CloudServices.Get()))
    , Notifications(Make<MobileNotifications>(CloudServices.Get()))
    , Share(Make<MobileShare>())
    , InstallRef(Make<MobileInstallRef>()) {}

void PlatformMobile::AnalyticsInit() {
    LogMessage("Analytics init");
    Analytics->Init();
}

void PlatformMobile::Init() {
    if (std::exchange(_inited, true)) {
        Notifications->ResendCloudMessagingToken();
        return;
    }
    LogMessage("PlatformMobile inited");
    Notifications->Init();
    InstallRef->Init();
}

std::string PlatformMobile::GetPackageName() {
    return BuildSettings::Instance().appId;
}

void PlatformMobile::GoToStore(const std::string& packageName) {
    // Only phones have a program for the store's own addresses.
    if (Device::About().platform == "Android")
        Device::OpenAddress("market://details?id=" + (packageName.empty() ? GetPackageName() : packageName));
    else
        Device::OpenAddress(ShareUrl(packageName));
}

std::string PlatformMobile::ShareUrl(const std::string& packageName) {
    return BuildSettings::Instance().storePage + (packageName.empty() ? GetPackageName() : packageName);
}
