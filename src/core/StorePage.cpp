#include "core/StorePage.h"

#include "core/BuildSettings.h"
#include "core/Screens.h"
#include "engine/device/Device.h"

std::string StorePage::GetPackageName() {
    return BuildSettings::Instance().appId;
}

Promise<> StorePage::GoToStore(std::string packageName) {
    // Addresses that begin with "market:" can only be opened on Android, and only if a store program is
    // installed.
    if (Device::About().platform == "Android" &&
        co_await Device::OpenAddress("market://details?id=" +
                                     (packageName.empty() ? GetPackageName() : packageName)))
        co_return;
    co_await Screens::OpenPage("update", ShareUrl(packageName));
}

std::string StorePage::ShareUrl(const std::string& packageName) {
    return BuildSettings::Instance().storePage + (packageName.empty() ? GetPackageName() : packageName);
}
