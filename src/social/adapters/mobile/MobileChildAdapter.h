#pragma once

#include "social/adapters/AbstractSocialAdapter.h"

class SignIn;

/// The sign-in with one network on phones. The `MobileAdapter` owns this adapter, and listens to its events.
class MobileChildAdapter : public AbstractSocialAdapter {
public:
    using AbstractSocialAdapter::AbstractSocialAdapter;

    Event<> LoggedIn, LoggedOut;

    /// Restores a saved sign-in when the game loads. Some adapters do that in `Init` instead.
    virtual void Restore() {}
    bool IsMobile() const override { return true; }
    void Logout() override;

protected:
    /// True if the game's server accepts the account's id as a proof. The id must not be logged then.
    virtual bool IsIdSecret() const { return false; }
    /// The network's own library for the sign-in.
    Keep<SignIn> Accounts() const;
    /// Signs the player in, and returns the profile. The network shows its sign-in only if it has saved no
    /// session.
    Promise<SocialProfile> Enter();
    /// Sends a request to the network. Null if the answer is no JSON.
    Promise<Json> Ask(std::string method, std::vector<std::pair<std::string, std::string>> fields);
    void BecomeSignedIn();
    void BecomeSignedOut();
};
