#pragma once

#include "social/adapters/AbstractSocialAdapter.h"

/// The adapter for the program in the Windows store. The player signs in with Facebook.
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
    /// Sends a request to Facebook. Null if it fails. If the token has expired, rejects the promise and
    /// begins a new sign-in.
    Promise<Json> ApiRequest(std::string path);

    std::string _accessToken;
};
