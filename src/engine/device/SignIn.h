#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"

#include <string>
#include <utility>
#include <vector>

struct AccountProfile {
    std::string id, firstName, lastName, email;
    std::string picture; ///< the URL of the account's picture
};

/// The sign-in of one social network. This base class stands for a network that isn't available.
class SignIn : public Counted {
public:
    using Fields = std::vector<std::pair<std::string, std::string>>;

    /// Prepares the sign-in. `application` is the game's id at the network, and `permissions` are what the
    /// network asks the player to allow.
    virtual Promise<> Start(const std::string& application,
                            const std::vector<std::string>& permissions = {}) {
        return Promise<>::Resolved();
    }
    virtual bool IsSignedIn() const { return false; }
    virtual Promise<> Enter();
    virtual void Leave() {}
    /// A token that proves who has signed in; "" if nobody has.
    virtual std::string Token() const { return ""; }
    virtual Promise<AccountProfile> Profile();
    /// Calls a method of the network, such as "users.get". Resolved with the text of the network's answer.
    virtual Promise<std::string> Request(const std::string& method, const Fields& fields);

    /// Raised with true when the network's own screens cover the game, with false when they are gone.
    Event<bool> Covering;
};
