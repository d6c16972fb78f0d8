#pragma once

#include "core/Service.h"
#include "core/SocialNetworkCode.h"
#include "engine/core/Promise.h"
#include "engine/data/Json.h"
#include "engine/scene/Component.h"

class AbstractSocialAdapter;
struct ISocialAction;

/// The social network or app store for which the program runs, and the adapter for this platform.
class SocialNetwork : public Component, public SocialNetworkCode {
    COMPONENT(SocialNetwork, Component)
public:
    /// True for the sign-ins that `ChooseSocialWindow` offers.
    static constexpr bool NeedGSI = true, NeedAppleSignIn = false, NeedVK = false, NeedHSI = false;
    static constexpr bool CanSaveProgress = true;

    static bool IsFacebook() { return Network == FACEBOOK || Network == FACEBOOK_2; }
    static bool IsLocal();
    static bool IsMobile();
    /// The adapter for the present platform, or null.
    static AbstractSocialAdapter* CurrentAdapter();

    Service<AbstractSocialAdapter> Adapter;

    /// Creates and starts the adapter. Resolved when the game can go on, even if the platform has failed.
    /// `iframeVars` are the values that the surrounding web page has passed, or null without such a page.
    Promise<> Init(std::string locale, Json iframeVars = {});
    Promise<Json> Request(const ISocialAction& action) const;
    void Free();

    void OnDestroyed() override { Free(); }
};
