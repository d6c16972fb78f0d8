#pragma once

#include "core/Service.h"
#include "engine/core/Promise.h"
#include "engine/data/Json.h"
#include "engine/scene/Component.h"

#include <string>

class AbstractSocialAdapter;
struct ISocialAction;

/// The platform that the player comes from, and the adapter through which the game talks to it: a phone's
/// sign-ins, a network's web page, or nothing at all on a developer's machine.
class SocialNetwork : public Component {
    COMPONENT(SocialNetwork, Component)
public:
    /// Codes of networks, as the server knows them.
    static constexpr const char *ODNOKLASSNIKI = "ok", *VKONTAKTE = "vk", *YANDEX = "yg", *FACEBOOK = "fb",
                                *FACEBOOK_2 = "fb_2", *MOJMIR = "mm", *NK = "nk", *DRAUGIEM = "dg",
                                *KONGREGATE = "kg", *DRAUGAS = "dgs", *YABAGE = "yb", *SPIELAFFE = "sl",
                                *BIGFISH = "bf", *HYVES = "hv", *FOTOSTRANA = "fs", *WASD = "wd",
                                *NICONICO = "nn", *YAHOO = "yh", *WYSEPLAY = "wp", *SITE = "site",
                                *RAMBLER = "rb", *PLINGA = "pg", *GAMES_MAIL_RU = "gmr", *APPLE = "apple",
                                *MOBILE_FB = "mfb", *IOS = "ios", *AND_RU = "and_ru", *AND_HW = "and_hw",
                                *MOBILE_SITE = "msite", *WINDOWS_STORE = "wnds", *AND_AMZ = "and_amz",
                                *OKMM = "mscode", *GOOGLE_PLAY_GAMES = "gpg", *GOOGLE_SIGN_IN = "gsi",
                                *HUAWEI_SIGN_IN = "hsi", *LOCAL = "local", *NONE = "none";

    /// The sign-ins that this build offers.
    static constexpr bool NeedGSI = true, NeedAppleSignIn = false, NeedVK = false, NeedHSI = false;
    static constexpr bool CanSaveProgress = true;

    /// Goes with every request; contents of the bank differ by it. Only a hosting page changes it.
    static inline std::string Network = AND_RU;

    static bool IsFacebook() { return Network == FACEBOOK || Network == FACEBOOK_2; }
    static bool IsLocal();
    static bool IsMobile();
    /// The present adapter; null while there is none.
    static AbstractSocialAdapter* CurrentAdapter();

    Service<AbstractSocialAdapter> Adapter;

    /// Makes the adapter; resolved when that is ready, whatever has become of its platform. `iframeVars` is
    /// what a hosting page has told, null without one.
    Promise<> Init(std::string locale, Json iframeVars = {});
    Promise<Json> Request(const ISocialAction& action) const;
    void Free();

    void OnDestroyed() override { Free(); }
};
