/*
 * Turns the game's requests into calls to functions of the surrounding Facebook page. Profiles and
 * friends go through Ask to the page's api function, invitations and requests to friends through
 * Ui to its ui function. Payments and subscriptions use CallAndWait, which waits for a named
 * callback. The constructor ties each kind of action to its handler.
 */
#include "social/adapters/page/FBSocialAdapter.h"

#include "engine/data/Encoding.h"
#include "social/ExternalInterface.h"
#include "social/SocialNetwork.h"

namespace {
const std::string ProfileFields = "id,first_name,last_name,gender,picture.width(128).height(128),email,link,"
                                  "birthday,third_party_id,currency";

// The values go by position, so a missing Xbank is sent as null to keep Pdesc in fifth place.
Json::List Arguments(const SocialSale& sale) {
    return {sale.Pid, sale.Amt, sale.Pname, sale.Xbank ? Json(*sale.Xbank) : Json(), sale.Pdesc};
}
} // namespace

FBSocialAdapter::FBSocialAdapter(SocialAdapterParams params)
    : PageAdapter(std::move(params), SocialNetwork::FACEBOOK) {
    AddActionHandler<SocialRequest>([this](const SocialRequest& request) { return SendRequest(request); });
    AddActionHandler<Payment>(
        [this](const Payment& sale) { return CallAndWait("onPayment", "payment", Arguments(sale)); });
    AddActionHandler<SocialSubscription>([this](const SocialSubscription& sale) {
        return CallAndWait("onSubscription", "subscription", Arguments(sale));
    });
    AddActionHandler<FBViralGraph>([this](const FBViralGraph& story) { return Publish(story); });
}

Promise<SocialProfile> FBSocialAdapter::GetProfile() {
    // The profile is also kept in _userProfile. If the request fails, the earlier one stays.
    _userProfile = SocialProfile::OfGraph(co_await Ask("api", {"me?fields=" + ProfileFields}));
    co_return *_userProfile;
}

Promise<SocialProfiles> FBSocialAdapter::GetFriends(int curPage) {
    return Friends("me/invitable_friends?limit=10000");
}

Promise<SocialProfiles> FBSocialAdapter::GetAppFriends() {
    return Friends("me/friends?limit=10000&fields=" + ProfileFields);
}

Promise<SocialProfiles> FBSocialAdapter::Friends(std::string path) {
    const Json answer = co_await Ask("api", {path});
    // The people lie under data in the answer, unlike the single profile in GetProfile.
    co_return SocialProfile::OfList(answer["data"], SocialProfile::OfGraph);
}

Promise<Json> FBSocialAdapter::Ui(const Json& dialog) {
    Log("Ui call: " + dialog.Print());
    return Ask("ui", {dialog});
}

Promise<Json> FBSocialAdapter::Invite(std::string message, Json parameters) {
    Json dialog = Json::Map{{"method", "apprequests"},
                            {"message", message},
                            {"data", parameters["request_key"].Text()},
                            {"filters", Json::List{"app_non_users"}}};
    // Without this entry the dialog names no recipients, and the player chooses them there.
    if (parameters.Has("to")) dialog.Set("to", parameters["to"]);
    const Json answer = co_await Ui(dialog);
    Log("Invited :" + answer.Print());
    co_return answer;
}

Promise<Json> FBSocialAdapter::SendRequest(SocialRequest request) {
    const Json answer = co_await Ui(Json::Map{{"method", "apprequests"},
                                              {"message", request.Message},
                                              {"data", request.RequestKey},
                                              {"to", request.Uid}});
    Log("Request was sent");
    co_return answer;
}

Promise<Json> FBSocialAdapter::Publish(const FBViralGraph& story) const {
    // Obj cup, Id 7 and Action win give ?obj=cup&id=7&action=win after ogurl, and an extra
    // parameter level with the text 3 adds &level=3. Texts are escaped so that an & inside a value
    // does not begin a new parameter.
    std::string address = Var("ogurl") + "?obj=" + EscapeAddress(story.Obj) +
                          "&id=" + std::to_string(story.Id) + "&action=" + EscapeAddress(story.Action);
    for (const auto& [name, value] : story.ExtraParams.Members())
        address += "&" + EscapeAddress(name) + "=" + EscapeAddress(value.Text());
    ExternalInterface::CallFromIframe("opengraph", {story.Action, story.Obj, address, story.Mess});
    // Resolved at once, so it tells nothing about whether the story was published.
    return Promise<Json>::Resolved();
}
