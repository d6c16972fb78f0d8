#pragma once

#include "social/adapters/mobile/MobileChildAdapter.h"

/// The sign-in with Google on phones. After a new start or a reload, the player still counts as signed in,
/// but token and profile stay empty until the next sign-in.
class GSIMobileAdapter : public MobileChildAdapter {
public:
    explicit GSIMobileAdapter(SocialAdapterParams params);

    void Restore() override { BecomeSignedIn(); }
    Promise<> Login() override;
    /// The account's id, by which the game's server recognises accounts of Google.
    std::string AccessToken() const override { return _googleSignInUser.Uid; }
    Promise<SocialProfile> GetProfile() override {
        return Promise<SocialProfile>::Resolved(_googleSignInUser);
    }

private:
    Promise<> Init() override;
    bool IsIdSecret() const override { return true; }

    SocialProfile _googleSignInUser;
};
