/*
 * Signs the player in with Facebook, and fetches the profile and friends by plain HTTP requests.
 * The token is the shared state: the constructor loads it from Preferences, SetToken changes it in
 * memory and in Preferences together with IsLoggedIn, and ApiRequest adds it to the address.
 * GetProfile and Friends turn a null answer of ApiRequest into a rejection.
 */
#include "social/adapters/WNDSAdapter.h"

#include "core/BuildSettings.h"
#include "core/GameConsts.h"
#include "engine/data/Encoding.h"
#include "engine/data/Preferences.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/SignIn.h"
#include "engine/net/HttpRequest.h"
#include "social/SocialNetwork.h"

WNDSAdapter::WNDSAdapter(SocialAdapterParams params)
    : AbstractSocialAdapter(std::move(params), SocialNetwork::WINDOWS_STORE)
    , _accessToken(Preferences::GetText(WNDS_FB_TOKEN)) {
    // A saved token counts as signed in without asking Facebook; that it has expired shows only at
    // a later request.
    IsLoggedIn = !_accessToken.empty();
}

Promise<> WNDSAdapter::Login() {
    const Keep<SignIn> accounts = OutsideServices::All().Accounts(SocialNetwork::FACEBOOK);
    co_await accounts->Start(GameConsts::FacebookAppId(), {"public_profile", "email"});
    co_await accounts->Enter();
    // Rejects before SetToken, so a sign-in that yields no token leaves the saved one as it is.
    if (accounts->Token().empty()) throw Rejection();
    SetToken(accounts->Token());
}

void WNDSAdapter::SetToken(std::string token) {
    _accessToken = std::move(token);
    Preferences::SetText(WNDS_FB_TOKEN, _accessToken);
    IsLoggedIn = !_accessToken.empty();
}

Promise<SocialProfile> WNDSAdapter::GetProfile() {
    const Json answer = co_await ApiRequest("/me?fields=first_name,last_name,email");
    if (!answer) throw Rejection();
    Log("GetProfile => ");
    co_return SocialProfile::OfGraph(answer);
}

Promise<SocialProfiles> WNDSAdapter::GetFriends(int curPage) {
    return Friends("me/invitable_friends?limit=10000");
}

Promise<SocialProfiles> WNDSAdapter::GetAppFriends() {
    return Friends("me/friends?limit=10000&fields=id,first_name,last_name,picture,email");
}

Promise<SocialProfiles> WNDSAdapter::Friends(std::string path) {
    const Json answer = co_await ApiRequest(path);
    if (!answer["data"].IsList()) throw Rejection();
    co_return SocialProfile::OfList(answer["data"], SocialProfile::OfGraph);
}

Promise<Json> WNDSAdapter::ApiRequest(std::string path) {
    // The path must already contain a "?", because the token is appended with "&".
    const HttpAnswer reply = co_await HttpRequest{BuildSettings::Instance().socialSites.Get("graph") + path +
                                                  "&access_token=" + EscapeAddress(_accessToken)}
                                 .Send();
    // Facebook reports an expired token in an answer with an error status, so the text is read even then.
    std::string error;
    Json answer = Json::Parse(reply.bytes, error);
    if (answer["error"]["type"].Text() == "OAuthException") {
        // Logout clears the saved token first. The promise of Login isn't awaited, so the caller
        // is rejected at once and has to repeat its request after the sign-in.
        Logout();
        Login();
        throw Rejection();
    }
    if (!reply.IsOk()) {
        Log("onError url = " + path);
        co_return nullptr;
    }
    // Logs only the size, because the answer may contain the token.
    Log("data: " + std::to_string(reply.bytes.size()) + " bytes");
    if (!error.empty()) Log("[ERROR]: " + error);
    // An answer that isn't a JSON object becomes null, so callers treat it like a failed request.
    co_return answer.IsMap() ? std::move(answer) : Json();
}
