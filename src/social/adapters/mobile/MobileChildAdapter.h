#pragma once

#include "social/adapters/AbstractSocialAdapter.h"

class SignIn;

/// One of the sign-ins of a phone, held by the MobileAdapter, which hears of every sign-in and sign-out.
class MobileChildAdapter : public AbstractSocialAdapter {
public:
    using AbstractSocialAdapter::AbstractSocialAdapter;

    Event<> LoggedIn, LoggedOut;

    /// The player was signed in here when the game last ran. Platforms that keep a session know by
    /// themselves.
    virtual void Restore() {}
    bool IsMobile() const override { return true; }
    void Logout() override;

protected:
    /// Where the server takes the id for a proof of the account, it isn't logged either.
    virtual bool IsIdSecret() const { return false; }
    /// The platform's own kit.
    Keep<SignIn> Accounts() const;
    /// Asks the person unless the platform has a session; gives who that is.
    Promise<SocialProfile> Enter();
    /// A question to the network; null when its answer is no JSON.
    Promise<Json> Ask(std::string method, std::vector<std::pair<std::string, std::string>> fields);
    void BecomeSignedIn();
    void BecomeSignedOut();
};
