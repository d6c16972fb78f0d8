/*
 * Answers the game's requests with fixed results and with values from the surrounding page,
 * without asking any network.
 */
#include "social/adapters/LocalAdapter.h"

#include "social/SocialNetwork.h"

LocalAdapter::LocalAdapter(SocialAdapterParams params)
    : AbstractSocialAdapter(std::move(params), SocialNetwork::LOCAL) {
    IsLoggedIn = true;
    const auto always = [](Json answer) {
        return [answer](const ISocialAction&) { return Promise<Json>::Resolved(answer); };
    };
    AddActionHandler<SocialRequest>(always(true));
    // Payment and SocialSubscription derive from SocialSale, so this handler answers them as well,
    // with a resolved null.
    AddActionHandler<SocialSale>(always(nullptr));
    AddActionHandler<Advertising>(always(false));
    AddActionHandler<AdvertisingPreroll>(always(true));
}

Promise<SocialProfile> LocalAdapter::GetProfile() {
    co_return SocialProfile{.FirstName = Uid(), .LastName = Uid()};
}

Promise<Json> LocalAdapter::Invite(std::string message, Json parameters) {
    co_return Json::List{""};
}

std::string LocalAdapter::CommunityURL() const {
    return GroupPage(SocialNetwork::VKONTAKTE);
}
