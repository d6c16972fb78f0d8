/*
 * Carries the sign-in steps that the networks' phone adapters share. Enter and Ask go through
 * Accounts, while BecomeSignedIn and BecomeSignedOut set the flag before they raise the event.
 */
#include "social/adapters/mobile/MobileChildAdapter.h"

#include "engine/device/OutsideServices.h"
#include "engine/device/SignIn.h"

Keep<SignIn> MobileChildAdapter::Accounts() const {
    return OutsideServices::All().Accounts(SN());
}

// Raises no event; the caller must still call BecomeSignedIn.
Promise<SocialProfile> MobileChildAdapter::Enter() {
    co_await Accounts()->Enter();
    const AccountProfile user = co_await Accounts()->Profile();
    Log("UserId: " + (IsIdSecret() ? "***" : user.id));
    co_return SocialProfile{user.id, user.firstName, user.lastName, user.picture, user.email};
}

Promise<Json> MobileChildAdapter::Ask(std::string method, SignIn::Fields fields) {
    const std::string text = co_await Accounts()->Request(method, fields);
    std::string error;
    // An error reported inside valid JSON is left to the caller.
    co_return Json::Parse(text, error);
}

void MobileChildAdapter::Logout() {
    Accounts()->Leave();
    BecomeSignedOut();
}

void MobileChildAdapter::BecomeSignedIn() {
    IsLoggedIn = true;
    LoggedIn.Raise();
}

void MobileChildAdapter::BecomeSignedOut() {
    IsLoggedIn = false;
    LoggedOut.Raise();
}
