#pragma once

#include <string>
#include <utility>
#include <vector>

/// Writes the addresses of the server's endpoints, and checks a new server's address.
class ServerAddress {
public:
    using Query = std::vector<std::pair<const char*, std::string>>;

    static std::string Of(const std::string& server, const std::string& file, const Query& query);
    /// A random query parameter. It makes each address unique, so that no cache between device and server can
    /// answer.
    static Query::value_type Rnd();

    /// True if the game may change to the server address `next`, which an answer has named. The player's keys
    /// are sent there, so the address must be well-formed, and encrypted if the present one is.
    static bool MayFollow(const std::string& present, const std::string& next);
};
