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

    /// True if the game may change from the server address `present` to `next`. The new address must be
    /// well-formed, and use HTTPS if the present one does.
    static bool MayFollow(const std::string& present, const std::string& next);
};
