/*
 * Declares a page adapter that reads the player's id and the referrer from the page's variables,
 * and gets people and dialogs through the page's functions.
 */
#pragma once

#include "social/adapters/page/PageAdapter.h"

/// The adapter for the game in a web page of Mail.ru.
class MMSocialAdapter : public PageAdapter {
public:
    explicit MMSocialAdapter(SocialAdapterParams params);

    Promise<SocialProfile> GetProfile() override;
    Promise<SocialProfiles> GetFriends(int curPage) override;
    Promise<SocialProfiles> GetAppFriends() override;
    Promise<Json> Invite(std::string message, Json parameters) override;

    std::string Uid() const override { return Var("vid"); }
    std::string FlashVarsReferrer() const override { return Var("referer_id"); }
    std::string CommunityURL() const override { return GroupPage(SN(), "community/"); }

private:
    Promise<SocialProfiles> Profiles(std::string method, std::string parameters);
    // The result arrives when the page calls the callback, not as the answer to the request.
    Promise<Json> ShowDialog(const std::string& callback, const std::string& method, const Json& parameters);
};
