#pragma once

#include "social/adapters/page/PageAdapter.h"

/// The adapter for the game in a web page of Facebook. The page sends the game's requests to Facebook, and
/// shows Facebook's own dialogs.
class FBSocialAdapter : public PageAdapter {
public:
    explicit FBSocialAdapter(SocialAdapterParams params);

    Promise<SocialProfile> GetProfile() override;
    Promise<SocialProfiles> GetFriends(int curPage) override;
    Promise<SocialProfiles> GetAppFriends() override;
    Promise<Json> Invite(std::string message, Json parameters) override;

    std::string Uid() const override { return Var("viewer_id"); }
    bool AppUser() const override { return true; }
    std::string FlashVarsReferrer() const override { return Var("owner_id"); }
    std::string FlashVarsAccessToken() const { return Var("access_token"); }
    std::string CommunityURL() const override { return GroupPage(SN(), "pages/" + Var("communpage") + "/"); }

private:
    Promise<SocialProfiles> Friends(std::string path);
    Promise<Json> Ui(const Json& dialog);
    Promise<Json> SendRequest(SocialRequest request);
    Promise<Json> Publish(const FBViralGraph& story) const;
};
