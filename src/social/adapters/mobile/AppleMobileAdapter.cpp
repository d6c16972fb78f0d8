/*
 * Signs the player in with Apple, and keeps the profile and token of that sign-in for later calls.
 */
#include "social/adapters/mobile/AppleMobileAdapter.h"

#include "engine/device/ServiceError.h"
#include "engine/device/SignIn.h"
#include "social/SocialNetwork.h"

AppleMobileAdapter::AppleMobileAdapter(SocialAdapterParams params)
    : MobileChildAdapter(std::move(params), SocialNetwork::APPLE) {}

Promise<> AppleMobileAdapter::Login() {
    try {
        _userInfo = co_await Enter();
    } catch (const ServiceError& error) {
        Log(std::string("Errors occurred: ") + error.what());
        throw;
    }
    // Stored before BecomeSignedIn, so that code which this call sets off finds the new token.
    _identityToken = Accounts()->Token();
    BecomeSignedIn();
}
