#pragma once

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

    virtual bool IsSignedIn() const { return false; }
    virtual Promise<> Enter();
    virtual void Leave() {}
    /// Proves the account to the game's server; "" while nobody is signed in.
    virtual std::string Token() const { return ""; }
    virtual Promise<AccountProfile> Profile();
    /// Any other question to the network, by the name that it has there; the answer as it came.
    virtual Promise<std::string> Request(const std::string& method, const Fields& fields);
};
