#include "core/StorePage.h"

#include "core/BuildSettings.h"
#include "engine/device/Device.h"

std::string StorePage::GetPackageName() {
    return BuildSettings::Instance().appId;
}

void StorePage::GoToStore(const std::string& packageName) {
    // Only phones have a program for the store's own addresses.
    if (Device::About().platform == "Android")
        Device::OpenAddress("market://details?id=" + (packageName.empty() ? GetPackageName() : packageName));
    else
        Device::OpenAddress(ShareUrl(packageName));
}

std::string StorePage::ShareUrl(const std::string& packageName) {
    return BuildSettings::Instance().storePage + (packageName.empty() ? GetPackageName() : packageName);
}
