#pragma once

#include "social/adapters/page/PageAdapter.h"

/// The game inside a page of Facebook: the page asks the Graph for it, and shows the network's own dialogs.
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
