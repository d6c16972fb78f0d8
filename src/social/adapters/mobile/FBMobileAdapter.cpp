/*
 * Connects the game to Facebook's library, and turns its answers into profiles. Init starts the
 * library and so has to run before the other calls; it also signs the player in without a dialog
 * if the library still has a session. The requests go through Ask, and their records are read by
 * SocialProfile::OfGraph.
 */
#include "social/adapters/mobile/FBMobileAdapter.h"

#include "core/GameConsts.h"
#include "engine/device/ServiceError.h"
#include "engine/device/SignIn.h"
#include "engine/time/Clock.h"
#include "net/ServerLogs.h"
#include "social/SocialNetwork.h"

namespace {
const std::string FIELDS = "first_name,last_name,picture.width(128).height(128)";
} // namespace

FBMobileAdapter::FBMobileAdapter(SocialAdapterParams params)
    : MobileChildAdapter(std::move(params), SocialNetwork::FACEBOOK) {}

Promise<> FBMobileAdapter::Init() {
    const Keep<SignIn> accounts = Accounts();
    // Stops the game's time while the library covers the game. It is added before Start, so that a
    // cover during the start counts too. Afterwards the scale becomes 1, whatever it was before.
    accounts->Covering.Add(this, [](bool covers) { Clock::SetTimeScale(covers ? 0 : 1); });
    try {
        co_await accounts->Start(GameConsts::FacebookAppId(), {"gaming_profile", "user_friends"});
    } catch (const ServiceError&) {
        Log("Failed to Initialize the Facebook SDK");
        // Ends without an exception, so Init counts as finished and the player isn't signed in
        // here.
        co_return;
    }
    if (accounts->IsSignedIn()) BecomeSignedIn();
    Log(std::string("initialized ; logged = ") + (IsLoggedIn ? "True" : "False"));
}

Promise<> FBMobileAdapter::Login() {
    try {
        co_await Enter();
    } catch (const ServiceError&) {
        Log("User cancelled login");
        // Passed on so that the caller sees a rejection; BecomeSignedIn is skipped.
        throw;
    }
    BecomeSignedIn();
}

std::string FBMobileAdapter::AccessToken() const {
    // Read from the library at each call, so there is no copy here that could become outdated.
    return Accounts()->Token();
}

Promise<SocialProfile> FBMobileAdapter::GetProfile() {
    const Json answer = co_await Ask("/me", {{"fields", FIELDS}});
    Log("GetProfile => " + answer.Print());
    co_return SocialProfile::OfGraph(answer);
}

Promise<SocialProfiles> FBMobileAdapter::GetFriends(int curPage) {
    co_return Friends(co_await Ask("me/invitable_friends", {{"limit", "10000"}}));
}

Promise<SocialProfiles> FBMobileAdapter::GetAppFriends() {
    co_return Friends(co_await Ask("me/friends", {{"limit", "10000"}, {"fields", "id," + FIELDS}}));
}

SocialProfiles FBMobileAdapter::Friends(const Json& answer) {
    // An answer without a "data" list is rejected, while an empty list simply gives no friends.
    if (!answer["data"].IsList()) throw Rejection();
    return SocialProfile::OfList(answer["data"], SocialProfile::OfGraph);
}

Promise<> FBMobileAdapter::Share(std::string link) {
    Log("Start share");
    try {
        const Json answer = co_await Ask("feed", {{"link", link}});
        // An answer can arrive and still report an error, so only one without that key is counted
        // as a share.
        if (!answer.Has("error")) ServerLogs::ShareSuccess();
    } catch (const ServiceError& error) {
        Log(std::string("Not shared: ") + error.what());
    }
}
