/*
 * Makes the service objects together, but starts them separately: AnalyticsInit() for the
 * analytics, Init() for the notifications and the install link.
 */
#include "platform/PlatformMobile.h"

#include "engine/core/Log.h"
#include "offers/store/StoreIAP.h"
#include "platform/GameCloudServices.h"
#include "platform/MobileInstallRef.h"
#include "platform/MobileShare.h"
#include "platform/analytics/MobileAnalytics.h"
#include "platform/notifications/MobileNotifications.h"

// CloudServices must stay declared before Analytics and Notifications in the class, because they
// receive its pointer and fields are made in that order.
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
