#pragma once

#include "UserTest.h"
#include "engine/data/Holds.h"
#include "net/operations/Operation.h"
#include "service/local/LocalServiceProvider.h"

/// A profile, what is asked of it, and what must hold afterwards.
struct LocalCase {
    const char* name;
    std::string before; ///< laid over a player on level 5 who has nothing
    std::vector<Operation> operations;
    std::string after;         ///< "same": the last operation changed nothing
    std::string answer = "{}"; ///< of the last operation; {"rejected": text} for none
};

/// The server on the device with the small configuration, for the player "7".
class LocalTest : public UserTest {
protected:
    LocalTest();

    /// A server with this profile, which is not saved yet.
    void Begin(std::string_view before = "{}");
    Json Send(const Operation& operation);
    Json Profile() const;
    void Check(const std::vector<LocalCase>& cases);

    /// An operation of a request in JSON.
    template <class Op>
    static Op Ask(std::string_view request = "{}") {
        return Op(ReadJson<typename Op::Request>(request, {.strict = true}));
    }

    Keep<LocalServiceProvider> server;
};
