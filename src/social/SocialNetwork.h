#pragma once

#include "core/Service.h"
#include "core/SocialNetworkCode.h"
#include "engine/core/Promise.h"
#include "engine/data/Json.h"
#include "engine/scene/Component.h"

class AbstractSocialAdapter;
struct ISocialAction;

/// The platform that the player comes from, and the adapter through which the game talks to it: a phone's
/// sign-ins, a network's web page, or nothing at all on a developer's machine.
class SocialNetwork : public Component, public SocialNetworkCode {
    COMPONENT(SocialNetwork, Component)
public:
    /// The sign-ins that this build offers.
    static constexpr bool NeedGSI = true, NeedAppleSignIn = false, NeedVK = false, NeedHSI = false;
    static constexpr bool CanSaveProgress = true;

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
