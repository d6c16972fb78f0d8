/*
 * Serves the game in a page of Odnoklassniki in two ways. Api sends requests for friends, profiles
 * and wall posts to the network through _network, while dialogs call a function of the page and
 * wait for a named callback. GetFriends and GetAppFriends fetch the ids once, keep them, and ask
 * GetProfiles for one page of them. Invite and Notify share the name confirmRequest, so a new call
 * of either rejects the one still waiting.
 */
#include "social/adapters/page/OKSocialAdapter.h"

#include "social/ExternalInterface.h"
#include "social/SocialNetwork.h"

#include <algorithm>

namespace {
constexpr const char* UserFields =
    "uid,first_name,last_name,gender,pic_1,pic_2,pic_3,pic_4,url_profile,birthday";
} // namespace

OKSocialAdapter::OKSocialAdapter(SocialAdapterParams params)
    : PageAdapter(std::move(params), SocialNetwork::ODNOKLASSNIKI)
    , _network(Make<OKAdapterNetworkManager>(IframeVars())) {
    AddActionHandler<SocialRequest>([this](const SocialRequest& request) { return Notify(request); });
    AddActionHandler<Payment>([this](const Payment& sale) {
        return CallAndWait("confirmPayment", "FAPI.UI.showPayment",
                           {sale.Pname, sale.Pdesc, sale.Pid, sale.Amt, nullptr, nullptr, "ok", "true"});
    });
    AddActionHandler<Advertising>([this](const Advertising& advert) { return Advert(advert.State); });
}

// Does not call PageAdapter::Init, so it adds no listener for apiCallback; this class uses Api
// instead of Ask.
Promise<> OKSocialAdapter::Init() {
    // The page can report an invitation under this other name, so the answer is passed on to the
    // promise that waits under confirmRequest.
    ExternalInterface::AddListener("confirmInvite", {this, [this](const Json& answer) {
                                                         Log("onInvite");
                                                         Settle("confirmRequest", answer);
                                                     }});
    ExternalInterface::AddListener(
        "onFapiCallback", {this, [this](const Json& answer) { Log("apiCallback " + answer.Print()); }});
    co_return;
}

Promise<Json> OKSocialAdapter::Api(std::string method, AdapterNetworkQuery::Params args) {
    return _network->SendToSN(std::move(method), std::move(args));
}

Promise<bool> OKSocialAdapter::CompleteWallPost(AdapterNetworkQuery::Params streamPublishArgs,
                                                bool isMediaTopic) {
    const Json resig = co_await WaitFor("confirmStreamPublish");
    // For a media topic, anything but null counts as published, and no request is sent from here.
    if (!resig || isMediaTopic) co_return !resig.IsNull();
    streamPublishArgs["resig"] = resig.IsMap() ? resig.Print() : resig.Text();
    const Json answer = co_await Api("stream/publish", std::move(streamPublishArgs));
    Log("on stream/publish");
    // An answer can arrive and still carry an error_code, so its arrival alone is no success.
    co_return answer && !answer.Has("error_code");
}

Promise<SocialProfile> OKSocialAdapter::GetProfile() {
    const SocialProfiles profiles = co_await GetProfiles(Uid());
    if (profiles.empty()) {
        Log("No User Profile");
        co_return SocialProfile();
    }
    _userProfile = profiles.front();
    co_return profiles.front();
}

Promise<SocialProfiles> OKSocialAdapter::GetFriends(int curPage) {
    // If the request throws, the list stays unset and the next call asks again.
    if (!_friendList) _friendList = ReadUids(co_await Api("friends/get"));
    co_return co_await GetProfiles(Page(*_friendList, curPage));
}

Promise<SocialProfiles> OKSocialAdapter::GetAppFriends() {
    if (!_appFriendList) {
        const Json answer = co_await Api("friends/getAppUsers");
        if (!answer["uids"]) {
            // Nothing is kept in this case, so the next call asks the network again.
            Log("GetAppFriends No uids");
            co_return SocialProfiles();
        }
        _appFriendList = ReadUids(answer["uids"]);
    }
    co_return co_await GetProfiles(Page(*_appFriendList, 0));
}

Promise<SocialProfiles> OKSocialAdapter::GetProfiles(std::string ids) {
    // A page past the end of a list gives no ids, and then no request is sent.
    if (ids.empty()) co_return SocialProfiles();
    const Json records =
        co_await Api("users/getInfo", {{"uids", ids}, {"fields", UserFields}, {"emptyPictures", "True"}});
    if (!records) Log("getProfiles response is null");
    // A record without pic_1 gets the default picture that the page has passed.
    co_return SocialProfile::OfList(records, [this](const Json& record) {
        return SocialProfile{record["uid"].Text(), record["first_name"].Text(), record["last_name"].Text(),
                             record["pic_1"].Text(Var("default_photo_50"))};
    });
}

Promise<Json> OKSocialAdapter::Invite(std::string message, Json parameters) {
    return CallAndWait("confirmRequest", "FAPI.UI.showInvite", {message, "", ""});
}

Promise<Json> OKSocialAdapter::Notify(const SocialRequest& request) {
    Json::List arguments{request.Message};
    if (!request.Uid.empty()) {
        Log("try to send request " + request.Uid);
        std::string recipients = request.Uid;
        // Recipients are passed with semicolons between them: 12,34 becomes 12;34.
        std::ranges::replace(recipients, ',', ';');
        arguments.insert(arguments.end(), {"", recipients});
    }
    return CallAndWait("confirmRequest", "FAPI.UI.showNotification", std::move(arguments));
}

Promise<Json> OKSocialAdapter::Advert(std::string state) {
    Log("Adv Call");
    const Json answer = co_await CallAndWait("confirmMidroll", "FAPI.invokeUIMethod", {state});
    // A missing advert resolves with false instead of a rejection, so callers must look at the
    // value.
    const bool exists = answer["isExist"].Flag();
    Log((exists ? "ads is " : "ads is absent with err: ") + answer["data"].Text());
    co_return exists;
}

TransactionQueueData OKSocialAdapter::ParseTransactionQueue(const Json& data) const {
    return {static_cast<int>(data["product_code"].Integer()), data["sig"].Text()};
}

Json OKSocialAdapter::WallParams() const {
    Log("flashVars.wp = " + Var("wp"));
    // The page passes the arguments with backslashes, like the inside of a JSON string.
    std::string error;
    const std::string arguments = Var("custom_args");
    return SplitPairs(Json::Parse('"' + arguments + '"', error).Text(arguments), '&');
}
