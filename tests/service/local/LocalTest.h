#pragma once

#include "config/ConfigTest.h"
#include "net/operations/Operation.h"
#include "service/local/LocalServiceProvider.h"

/// Is all of `expected` in `actual`? Maps may have more keys, null stands for an absent one, lists are whole,
/// and fractions count to three places.
testing::AssertionResult Holds(const Json& actual, std::string_view expected);

/// A profile, what is asked of it, and what must hold afterwards.
struct LocalCase {
    const char* name;
    std::string before; ///< laid over a player on level 5 who has nothing
    std::vector<Operation> operations;
    std::string after;         ///< "same": the last operation changed nothing
    std::string answer = "{}"; ///< of the last operation; {"rejected": text} for none
};

/// The server on the device with a small configuration (see LocalTest.cpp), for the player "7", at the time
/// Now.
class LocalTest : public ConfigTest {
protected:
    static constexpr std::int64_t Now = 100000;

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
