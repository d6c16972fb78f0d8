/*
 * Serves the game in a page of Mail.ru through the page's api function. Lists of people go through
 * Profiles, which waits for the numbered answer of Ask. Requests to friends and payments go
 * through ShowDialog, which waits for a named callback instead.
 */
#include "social/adapters/page/MMSocialAdapter.h"

#include "social/SocialNetwork.h"

MMSocialAdapter::MMSocialAdapter(SocialAdapterParams params)
    : PageAdapter(std::move(params), SocialNetwork::MOJMIR) {
    AddActionHandler<SocialRequest>([this](const SocialRequest& request) {
        return ShowDialog("onRequest", "app.friends.request",
                          Json::Map{{"friends", Json::List{request.Uid}},
                                    {"text", request.Message},
                                    {"img_url", request.Url}});
    });
    AddActionHandler<Payment>([this](const Payment& sale) {
        return ShowDialog(
            "onPayment", "app.payments.showDialog",
            Json::Map{{"service_id", sale.Pid}, {"service_name", sale.Pname}, {"mailiki_price", sale.Amt}});
    });
}

Promise<Json> MMSocialAdapter::ShowDialog(const std::string& callback, const std::string& method,
                                          const Json& parameters) {
    // The wait is set up before the call, so that a quick answer is not missed. The promise of Ask
    // is ignored, as the result comes through the callback.
    const Promise<Json> answer = WaitFor(callback);
    Ask("api", {method, parameters.Print()});
    return answer;
}

// The parameters are passed on as text in whatever form the caller gives, such as a plain id.
Promise<SocialProfiles> MMSocialAdapter::Profiles(std::string method, std::string parameters) {
    const Json records = co_await Ask("api", {method, parameters});
    co_return SocialProfile::OfList(records, [](const Json& record) {
        return SocialProfile{record["uid"].Text(), record["first_name"].Text(), record["last_name"].Text(),
                             record["pic"].Text()};
    });
}

Promise<SocialProfile> MMSocialAdapter::GetProfile() {
    const SocialProfiles profiles = co_await Profiles("common.users.getInfo", Uid());
    if (profiles.empty()) throw Rejection();
    _userProfile = profiles.front();
    co_return profiles.front();
}

Promise<SocialProfiles> MMSocialAdapter::GetFriends(int curPage) {
    return Profiles("common.friends.getExtended", "{}");
}

Promise<SocialProfiles> MMSocialAdapter::GetAppFriends() {
    return Profiles("common.friends.getAppUsers", "True");
}

Promise<Json> MMSocialAdapter::Invite(std::string message, Json parameters) {
    Ask("api", {"app.friends.invite", "{}"});
    // Returned without waiting for the page, so it does not tell whom the player invited.
    co_return Json::List{""};
}
