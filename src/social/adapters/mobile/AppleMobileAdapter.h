#pragma once

#include "social/adapters/mobile/MobileChildAdapter.h"

/// Sign-in with Apple. The service is asked only to sign in: it knows no signing out.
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
