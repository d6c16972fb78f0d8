#pragma once

#include "social/adapters/page/PageAdapter.h"

/// The adapter for the game in a web page of VK.
class VKSocialAdapter : public PageAdapter {
public:
    explicit VKSocialAdapter(SocialAdapterParams params);

    Promise<SocialProfile> GetProfile() override;
    Promise<SocialProfiles> GetFriends(int curPage) override;
    Promise<SocialProfiles> GetAppFriends() override;
    Promise<Json> Invite(std::string message, Json parameters) override;
    bool TellsOfPayments() const override { return true; }
    TransactionQueueData ParseTransactionQueue(const Json& data) const override;

    std::string Uid() const override { return Var("viewer_id"); }
    std::string FlashVarsReferrer() const override { return Var("request_key"); }
    std::string CommunityURL() const override { return GroupPage(SN()); }

private:
    Promise<Json> Api(std::string method, Json parameters);
    Promise<SocialProfiles> GetPage(const Uids& uids, int page);
    Promise<SocialProfiles> GetProfiles(std::string ids);
    SocialProfile CreateProfile(const Json& record) const;

    Promise<Json> PrepareAdvert();
    Promise<Json> ShowAdvert();
    Promise<Json> ShowPreroll();

    Promise<Json> _prepared; ///< the last answer of `PrepareAdvert`; calls share it while it is pending
};
