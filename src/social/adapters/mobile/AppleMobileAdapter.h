#pragma once

#include "social/adapters/mobile/MobileChildAdapter.h"

/// The sign-in with Apple on phones. Apple's service has no sign-out, so `Logout` only makes the game count
/// the player as signed out.
class AppleMobileAdapter : public MobileChildAdapter {
public:
    explicit AppleMobileAdapter(SocialAdapterParams params);

    void Restore() override { BecomeSignedIn(); }
    Promise<> Login() override;
    void Logout() override { BecomeSignedOut(); }
    std::string AccessToken() const override { return _identityToken; }
    Promise<SocialProfile> GetProfile() override { return Promise<SocialProfile>::Resolved(_userInfo); }

private:
    SocialProfile _userInfo;
    std::string _identityToken;
};
