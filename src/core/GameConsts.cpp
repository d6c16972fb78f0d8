/*
 * Takes the program's ids, keys and addresses from `BuildSettings`. The constructor copies some
 * into members, while the static functions look theirs up at each call, and some of these depend
 * on the kind of build or on the language.
 */
#include "core/GameConsts.h"

#include "core/BuildSettings.h"
#include "core/GameLocalization.h"

namespace {
const BuildSettings& Build() {
    return BuildSettings::Instance();
}
} // namespace

// `AppId` must stay declared before `UpdateLink` and `AttributionSettings`, because members are
// initialised in the order of declaration and both read it.
GameConsts::GameConsts()
    : AppId(Build().appId)
    , UpdateLink(Build().storePage + AppId)
    , GCMProjectNumber(Build().cloudMessagingNumber)
    , AttributionSettings{AppId, Build().attributionKey} {}

std::string GameConsts::ServerEntryPoint() {
    if (BuildSettings::IsTest()) return Build().developServer;
    // A build that is neither for test nor for release gets an empty address.
    return BuildSettings::IsRelease() ? Build().releaseServer : "";
}
std::string GameConsts::UpdateStaticEntryPoint() {
    return Build().developServer;
}
std::string GameConsts::FacebookAppId() {
    return BuildSettings::IsTest() || BuildSettings::IsRelease() ? Build().facebookAppId : "";
}
int GameConsts::VkAppId() {
    return Build().vkAppId;
}
std::string GameConsts::GoogleSignInClientId() {
    return Build().googleClientId;
}
std::string GameConsts::GooglePlayPublicKey() {
    return Build().storeLicenceKey;
}
std::string GameConsts::NeedSocialNetwork() {
    return GameLocalization::IsLocaleRU() ? "vk" : "fb_2";
}
