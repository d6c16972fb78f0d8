/*
 * Connects the game to the VK page around it: requests, purchases and adverts go out as calls to
 * the page, and its answers come back as promises. Player data goes through `Api`, which has the
 * page run a VK method and unwraps the answer. Friends are first read as a list of uids, which is
 * kept for later calls, and then turned into profiles one page at a time.
 */
#include "social/adapters/page/VKSocialAdapter.h"

#include "social/ExternalInterface.h"
#include "social/SocialNetwork.h"

namespace {
constexpr const char* PlayerFields =
    "uid,first_name,last_name,sex,photo_medium_rec,photo_rec,photo_big,bdate";

// Makes the end of a log line, such as "True with data: ...". The caller passes `flag` because
// each advert event reports its result in a different field.
std::string Outcome(const Json& answer, const char* flag) {
    return std::string(answer[flag].Flag() ? "True" : "False") + " with data: " + answer["data"].Text();
}
} // namespace

VKSocialAdapter::VKSocialAdapter(SocialAdapterParams params)
    : PageAdapter(std::move(params), SocialNetwork::VKONTAKTE) {
    AddActionHandler<SocialRequest>([this](const SocialRequest& request) {
        return CallAndWait("onRequest", "VK.callMethod",
                           {"showRequestBox", request.Uid, request.Message, request.RequestKey});
    });
    AddActionHandler<Payment>([this](const Payment& sale) {
        return CallAndWait("onPayment", "payment", {sale.Pid, sale.Amt, sale.Pname});
    });
    AddActionHandler<SocialSubscription>([this](const SocialSubscription& sale) {
        return CallAndWait("onSubscription", "subscription", {sale.Pid, sale.Amt, sale.Pname});
    });
    // Any state other than `SHOW` prepares an advert.
    AddActionHandler<Advertising>([this](const Advertising& advert) {
        Log("Adv Call");
        return advert.State == Advertising::SHOW ? ShowAdvert() : PrepareAdvert();
    });
    AddActionHandler<AdvertisingPreroll>([this](const AdvertisingPreroll&) { return ShowPreroll(); });
}

// `method` is taken by value because it is read again after the wait, when a reference to the
// caller's string could be dangling. An answer without a "response" becomes an exception, so
// callers never go on with a missing result.
Promise<Json> VKSocialAdapter::Api(std::string method, Json parameters) {
    const Json data = co_await Ask("api", {method, parameters.Print()});
    if (data["response"]) co_return data["response"];
    Log(method + " response is null");
    throw std::runtime_error("response is null");
}

Promise<SocialProfile> VKSocialAdapter::GetProfile() {
    const SocialProfiles profiles = co_await GetProfiles(Uid());
    // `front` needs at least one profile, so an empty answer is rejected first.
    if (profiles.empty()) throw Rejection();
    _userProfile = profiles.front();
    co_return profiles.front();
}

Promise<SocialProfiles> VKSocialAdapter::GetFriends(int curPage) {
    // The uids are requested once, and further pages are cut from the kept list. If `Api` throws,
    // nothing is assigned, so the next call asks again. Here the uids are inside "items", while
    // `friends.getAppUsers` answers with the plain list.
    if (!_friendList)
        _friendList = ReadUids((co_await Api("friends.get", Json::Map{{"user_id", Uid()}}))["items"]);
    co_return co_await GetPage(*_friendList, curPage);
}

Promise<SocialProfiles> VKSocialAdapter::GetAppFriends() {
    if (!_appFriendList)
        _appFriendList = ReadUids(co_await Api("friends.getAppUsers", Json::Map{{"user_id", Uid()}}));
    // Only the first page is loaded, so friends beyond it are left out.
    co_return co_await GetPage(*_appFriendList, 0);
}

// A player without friends is a normal case: page 0 of an empty list resolves without a request.
// Otherwise, a page that yields no uids is an error.
Promise<SocialProfiles> VKSocialAdapter::GetPage(const Uids& uids, int page) {
    if (uids.empty() && page == 0) return Promise<SocialProfiles>::Resolved();
    const std::string ids = Page(uids, page);
    return ids.empty() ? Promise<SocialProfiles>::Rejected(std::runtime_error("Wrong page"))
                       : GetProfiles(ids);
}

Promise<SocialProfiles> VKSocialAdapter::GetProfiles(std::string ids) {
    const Json records = co_await Api("getProfiles", Json::Map{{"user_ids", ids}, {"fields", PlayerFields}});
    co_return SocialProfile::OfList(records, [this](const Json& record) { return CreateProfile(record); });
}

// Recognizes VK's placeholder pictures by their file names. "camera_" is enough by itself, but
// "deactivated_" counts only if the page has passed `default_photo_50`. In both cases the profile
// gets the default picture instead.
SocialProfile VKSocialAdapter::CreateProfile(const Json& record) const {
    const std::string photo = record["photo_rec"].Text();
    const bool hasNone = photo.find("camera_") != photo.npos ||
                         (photo.find("deactivated_") != photo.npos && IframeVars().Has("default_photo_50"));
    return {record["id"].Text(), record["first_name"].Text(), record["last_name"].Text(),
            hasNone ? Var("default_photo_100") : record["photo_medium_rec"].Text()};
}

// Resolves as soon as the box was requested, so the result doesn't tell whether the player has
// invited anybody.
Promise<Json> VKSocialAdapter::Invite(std::string message, Json parameters) {
    ExternalInterface::CallFromIframe("VK.callMethod", {"showInviteBox"});
    co_return Json::List{""};
}

TransactionQueueData VKSocialAdapter::ParseTransactionQueue(const Json& data) const {
    return {static_cast<int>(data["item_id"].Integer()), data["sig"].Text()};
}

// Resolves with false if no advert is available, whereas `ShowAdvert` throws if there is no
// reward. Once an answer has arrived, the next call waits for a new one.
Promise<Json> VKSocialAdapter::PrepareAdvert() {
    if (!_prepared.IsPending())
        _prepared = WaitFor("onMidrollReadyState").Then(this, [this](const Json& answer) -> Json {
            Log("Adv is " + Outcome(answer, "available"));
            return answer["available"].Flag();
        });
    // Called after `WaitFor`, so that even a quick answer finds its listener. This is sent again
    // even if an earlier call is still pending.
    ExternalInterface::CallFromIframe("invokeAd", {Advertising::PREPARE});
    return _prepared;
}

Promise<Json> VKSocialAdapter::ShowAdvert() {
    const Json answer = co_await CallAndWait("onMidrollCompleteState", "invokeAd", {Advertising::SHOW});
    Log("Adv complete " + Outcome(answer, "rewarded"));
    if (!answer["rewarded"].Flag()) throw std::runtime_error("Adv error: " + answer["data"].Text());
    co_return true;
}

Promise<Json> VKSocialAdapter::ShowPreroll() {
    Log("Preroll Call");
    const Json answer = co_await CallAndWait("onPrerollCompleteState", "invokePreroll", {});
    Log("Preroll complete " + Outcome(answer, "completed"));
    // An unfinished preroll is a failure, so a resolved promise always means that it was
    // completed.
    if (!answer["completed"].Flag()) throw std::runtime_error("Preroll Error: " + answer["data"].Text());
    co_return true;
}
