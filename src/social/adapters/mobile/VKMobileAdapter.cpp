/*
 * Signs the player in with VK, and reads profiles and friends through requests to the network.
 * Both Init and Login can end in BecomeSignedIn, which tells the listeners. Answers about people
 * end in OnGetUserInfo, which turns them into profiles. GetProfile and GetAppFriends first learn
 * ids and then pass them to GetUsers.
 */
#include "social/adapters/mobile/VKMobileAdapter.h"

#include "engine/device/SignIn.h"
#include "social/SocialNetwork.h"

namespace {
const std::string Fields = "first_name,last_name,sex,photo_medium_rec,photo_rec,photo_big,bdate";
} // namespace

VKMobileAdapter::VKMobileAdapter(SocialAdapterParams params)
    : MobileChildAdapter(std::move(params), SocialNetwork::VKONTAKTE) {}

Promise<> VKMobileAdapter::Init() {
    // A session that is still saved signs the player in without a new Login.
    if (Accounts()->IsSignedIn()) BecomeSignedIn();
    co_return;
}

Promise<> VKMobileAdapter::Login() {
    // Only a running sign-in is shared. After it has ended, well or badly, the next call starts a
    // new one.
    if (!_login.IsPending()) _login = Enter().Then(this, [this](const SocialProfile&) { BecomeSignedIn(); });
    return _login;
}

std::string VKMobileAdapter::AccessToken() const {
    return Accounts()->Token();
}

Promise<SocialProfile> VKMobileAdapter::GetProfile() {
    const AccountProfile user = co_await Accounts()->Profile();
    const SocialProfiles profiles = co_await GetUsers(user.id);
    if (profiles.empty()) throw Rejection();
    co_return profiles.front();
}

Promise<SocialProfiles> VKMobileAdapter::GetFriends(int curPage) {
    // With 500 friends a page, page 1 has the offset 0 and page 3 has the offset 1000.
    const int count = MaxCountFriendsFromNetwork();
    co_return OnGetUserInfo(
        co_await Ask("apps.getFriendsList", {{"extended", "1"},
                                             {"count", std::to_string(count)},
                                             {"offset", std::to_string(count * (curPage - 1))},
                                             {"type", "invite"},
                                             {"fields", Fields}}));
}

Promise<SocialProfiles> VKMobileAdapter::GetAppFriends() {
    Log("GetAppFriends + friends.getAppUsers?");
    const Json answer = co_await Ask("friends.getAppUsers", {});
    if (!answer["response"].IsList()) {
        Log(answer.Has("response") ? "afterGetUids() no users" : "afterGetUids() no response");
        throw Rejection();
    }
    std::string ids;
    // Joins the ids for a single users.get request: 5, 6 and 7 become 5,6,7.
    for (const Json& id : answer["response"].Elements()) ids += (ids.empty() ? "" : ",") + id.Text();
    co_return co_await GetUsers(ids);
}

Promise<SocialProfiles> VKMobileAdapter::GetUsers(std::string ids) {
    co_return OnGetUserInfo(co_await Ask("users.get", {{"user_ids", ids}, {"fields", Fields}}));
}

// An answer with an error is thrown as a rejection, whereas one without a list is only logged
// before the conversion.
SocialProfiles VKMobileAdapter::OnGetUserInfo(const Json& answer) const {
    if (answer.Has("error")) {
        Log(answer["error"]["error_msg"].Text());
        throw Rejection();
    }
    if (!answer["response"].IsList())
        Log(answer.Has("response") ? "OnGetUserInfo() no users" : "OnGetUserInfo() no response");
    return SocialProfile::OfList(answer["response"], [](const Json& user) {
        return SocialProfile{user["id"].Text(), user["first_name"].Text(), user["last_name"].Text(),
                             user["photo_100"].Text()};
    });
}
