#pragma once

#include "social/adapters/mobile/MobileChildAdapter.h"

/// The sign-in with Facebook on phones. Facebook's own library saves the session, and sends the requests.
class FBMobileAdapter : public MobileChildAdapter {
public:
    explicit FBMobileAdapter(SocialAdapterParams params);

    Promise<> Login() override;
    std::string AccessToken() const override;
    Promise<SocialProfile> GetProfile() override;

    int MaxCountFriendsFromNetwork() const override { return 500; }
    Promise<SocialProfiles> GetFriends(int curPage) override;
    Promise<SocialProfiles> GetAppFriends() override;
    bool IsShareAvailable() const override { return true; }
    /// Resolved even if the player doesn't share the link.
    Promise<> Share(std::string link) override;

private:
    Promise<> Init() override;
    static SocialProfiles Friends(const Json& answer);
};
