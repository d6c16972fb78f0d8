#pragma once

#include "social/adapters/AbstractSocialAdapter.h"

/// The adapter of the Windows store's build. The player signs in with Facebook; the token is kept in the
/// preferences, and friends and profile are asked of the Graph directly.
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
    /// Null when no answer can be had. An expired token signs the player out and in again.
    Promise<Json> ApiRequest(std::string path);

    std::string _accessToken;
};
