#pragma once

#include "social/adapters/mobile/MobileChildAdapter.h"

/// Sign-in with Facebook, whose kit keeps its session by itself and answers questions to the Graph.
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
    /// Resolved whether or not the player has shared it.
    Promise<> Share(std::string link) override;

private:
    Promise<> Init() override;
    static SocialProfiles Friends(const Json& answer);
};
