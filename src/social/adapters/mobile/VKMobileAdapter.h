#pragma once

#include "social/adapters/mobile/MobileChildAdapter.h"

/// The sign-in with VK on phones. VK's own library saves the session.
class VKMobileAdapter : public MobileChildAdapter {
public:
    explicit VKMobileAdapter(SocialAdapterParams params);

    /// Signs the player in. While a sign-in is running, returns its promise.
    Promise<> Login() override;
    std::string AccessToken() const override;
    Promise<SocialProfile> GetProfile() override;

    int MaxCountFriendsFromNetwork() const override { return 500; }
    /// Friends whom the player can invite, page by page. `curPage` begins with 1.
    Promise<SocialProfiles> GetFriends(int curPage) override;
    Promise<SocialProfiles> GetAppFriends() override;

private:
    Promise<> Init() override;
    Promise<SocialProfiles> GetUsers(std::string ids);
    SocialProfiles OnGetUserInfo(const Json& answer) const;

    Promise<> _login;
};
