#pragma once

#include "social/adapters/page/OKAdapterNetworkManager.h"
#include "social/adapters/page/PageAdapter.h"

/// The adapter for the game in a web page of Odnoklassniki. The page shows dialogs. Friends and profiles are
/// requested from the network directly.
class OKSocialAdapter : public PageAdapter {
public:
    explicit OKSocialAdapter(SocialAdapterParams params);

    Promise<Json> Api(std::string method, AdapterNetworkQuery::Params args = {});
    /// Publishes a post on the player's wall, after the player has confirmed it in the page's dialog. The
    /// caller opens that dialog. If `isMediaTopic` is true, the page itself publishes the post. True if the
    /// post was published.
    Promise<bool> CompleteWallPost(AdapterNetworkQuery::Params streamPublishArgs, bool isMediaTopic);

    Promise<SocialProfile> GetProfile() override;
    Promise<SocialProfiles> GetFriends(int curPage) override;
    Promise<SocialProfiles> GetAppFriends() override;
    Promise<Json> Invite(std::string message, Json parameters) override;
    bool TellsOfPayments() const override { return true; }
    TransactionQueueData ParseTransactionQueue(const Json& data) const override;

    std::string Uid() const override { return Var("logged_user_id"); }
    bool AppUser() const override { return Var("authorized") == "1"; }
    std::string FlashVarsReferrer() const override { return Var("referer"); }
    std::string CommunityURL() const override { return GroupPage(SN(), "group/"); }
    Json WallParams() const override;

private:
    Promise<> Init() override;
    Promise<SocialProfiles> GetProfiles(std::string ids);
    Promise<Json> Notify(const SocialRequest& request);
    Promise<Json> Advert(std::string state);

    Keep<OKAdapterNetworkManager> _network;
};
