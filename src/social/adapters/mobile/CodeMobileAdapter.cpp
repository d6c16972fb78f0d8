/*
 * Keeps the chosen network in Preferences and marks the player as signed in or out, with Login
 * also serving as the start.
 */
#include "social/adapters/mobile/CodeMobileAdapter.h"

#include "engine/data/Preferences.h"
#include "social/SocialNetwork.h"

bool CodeMobileAdapter::Serves(const std::string& sn) {
    return sn == SocialNetwork::ODNOKLASSNIKI || sn == SocialNetwork::MOJMIR;
}

std::string CodeMobileAdapter::SavedNetwork() {
    // With no saved value, as after Logout, the answer is Odnoklassniki.
    return Preferences::GetText(SnKey, SocialNetwork::ODNOKLASSNIKI);
}

CodeMobileAdapter::CodeMobileAdapter(SocialAdapterParams params, std::string sn)
    : MobileChildAdapter(std::move(params), SocialNetwork::OKMM)
    , CurSn(std::move(sn)) {}

Promise<> CodeMobileAdapter::Login() {
    Preferences::SetText(SnKey, CurSn);
    BecomeSignedIn();
    co_return;
}

void CodeMobileAdapter::Logout() {
    Preferences::Delete(SnKey);
    BecomeSignedOut();
}
