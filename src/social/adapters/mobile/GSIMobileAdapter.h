#pragma once

#include "social/adapters/mobile/MobileChildAdapter.h"

/// Sign-in with Google. Restored from an earlier run it is signed in without knowing whom: token and profile
/// stay empty until the player signs in again.
class GSIMobileAdapter : public MobileChildAdapter {
public:
    explicit GSIMobileAdapter(SocialAdapterParams params);

    void Restore() override { BecomeSignedIn(); }
    Promise<> Login() override;
    /// The server knows these accounts by their ids.
    std::string AccessToken() const override { return _googleSignInUser.Uid; }
    Promise<SocialProfile> GetProfile() override {
        return Promise<SocialProfile>::Resolved(_googleSignInUser);
    }

private:
    Promise<> Init() override;
    bool IsIdSecret() const override { return true; }

    SocialProfile _googleSignInUser;
};
