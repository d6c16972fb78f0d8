#pragma once

#include "social/adapters/AbstractSocialAdapter.h"

/// The adapter for the program in the Windows store. The player signs in with Facebook, and the preferences
/// store the token. Friends and profiles are requested from Facebook directly.
class WNDSAdapter : public AbstractSocialAdapter {
public:
    static constexpr const char* WNDS_FB_TOKEN = "wnds_fb_token";

    explicit WNDSAdapter(SocialAdapterParams params);

    Promise<> Login() override;
    void Logout() override { SetToken(""); }
    std::string AccessToken() const override { return _accessToken; }
    Promise<SocialProfile> GetProfile() override;
    Promise<SocialProfiles> GetFriends(int curPage) override;
    Promise<SocialProfiles> GetAppFriends() override;

private:
    void SetToken(std::string token);
    Promise<SocialProfiles> Friends(std::string path);
    /// Sends a request to Facebook. Null if it fails. If the token has expired, signs the player out, begins
    /// a new sign-in, and rejects the promise.
    Promise<Json> ApiRequest(std::string path);

    std::string _accessToken;
};
