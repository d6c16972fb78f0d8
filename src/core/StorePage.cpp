#include "core/StorePage.h"

#include "core/BuildSettings.h"
#include "core/Screens.h"
#include "engine/device/Device.h"

std::string StorePage::GetPackageName() {
    return BuildSettings::Instance().appId;
}

Promise<> StorePage::GoToStore(std::string packageName) {
    // Only phones have a program for the store's own addresses, and not each of them.
    if (Device::About().platform == "Android" &&
        co_await Device::OpenAddress("market://details?id=" +
                                     (packageName.empty() ? GetPackageName() : packageName)))
        co_return;
    co_await Screens::OpenPage("update", ShareUrl(packageName));
}

std::string StorePage::ShareUrl(const std::string& packageName) {
    return BuildSettings::Instance().storePage + (packageName.empty() ? GetPackageName() : packageName);
}
