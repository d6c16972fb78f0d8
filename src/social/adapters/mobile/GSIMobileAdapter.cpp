/*
 * Signs the player in with Google: Init starts the device's sign-in with the game's client id, and
 * Login keeps the profile from which the token is later read.
 */
#include "social/adapters/mobile/GSIMobileAdapter.h"

#include "core/GameConsts.h"
#include "engine/device/ServiceError.h"
#include "engine/device/SignIn.h"
#include "social/SocialNetwork.h"

GSIMobileAdapter::GSIMobileAdapter(SocialAdapterParams params)
    : MobileChildAdapter(std::move(params), SocialNetwork::GOOGLE_SIGN_IN) {}

Promise<> GSIMobileAdapter::Init() {
    return Accounts()->Start(GameConsts::GoogleSignInClientId());
}

Promise<> GSIMobileAdapter::Login() {
    try {
        _googleSignInUser = co_await Enter();
    } catch (const ServiceError& error) {
        Log(error.cancelled ? "Canceled" : std::string("Got Error: ") + error.what());
        IsLoggedIn = false;
        throw;
    }
    // Comes last, so that listeners to LoggedIn find the new profile already stored.
    BecomeSignedIn();
}
