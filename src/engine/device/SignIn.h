#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"

#include <string>
#include <utility>
#include <vector>

struct AccountProfile {
    std::string id, firstName, lastName, email;
    std::string picture; ///< its address
};

/// One network of accounts with which a person can sign in. A refusal is a rejection. This class itself is
/// the network that isn't there.
class SignIn : public Counted {
public:
    using Fields = std::vector<std::pair<std::string, std::string>>;

    /// Under the name that the network knows the game by, with what it will ask the person to allow.
    virtual Promise<> Start(const std::string& application,
                            const std::vector<std::string>& permissions = {}) {
        return Promise<>::Resolved();
    }
    virtual bool IsSignedIn() const { return false; }
    virtual Promise<> Enter();
    virtual void Leave() {}
    /// Proves the account to the game's server; "" while nobody is signed in.
    virtual std::string Token() const { return ""; }
    virtual Promise<AccountProfile> Profile();
    /// Any other question to the network, by the name that it has there; the answer as it came.
    virtual Promise<std::string> Request(const std::string& method, const Fields& fields);

    Event<bool> Covering; ///< its own screens hide the game, or no longer do
};
