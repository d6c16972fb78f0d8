#pragma once

#include "social/adapters/mobile/MobileChildAdapter.h"

/// Sign-in with VK, whose client keeps its session by itself. It is also the child of a phone on which
/// nobody has signed in yet.
class VKMobileAdapter : public MobileChildAdapter {
public:
    explicit VKMobileAdapter(SocialAdapterParams params);

    /// Whoever asks while the person is being asked gets the same answer.
    Promise<> Login() override;
    std::string AccessToken() const override;
    Promise<SocialProfile> GetProfile() override;

    int MaxCountFriendsFromNetwork() const override { return 500; }
    /// Pages count from 1.
    Promise<SocialProfiles> GetFriends(int curPage) override;
    Promise<SocialProfiles> GetAppFriends() override;

private:
    Promise<> Init() override;
    Promise<SocialProfiles> GetUsers(std::string ids);
    SocialProfiles OnGetUserInfo(const Json& answer) const;

    Promise<> _login;
};
