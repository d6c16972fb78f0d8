#pragma once

#include <string>
#include <utility>
#include <vector>

/// The addresses of the server's endpoints.
class ServerAddress {
public:
    using Query = std::vector<std::pair<const char*, std::string>>;

    static std::string Of(const std::string& server, const std::string& file, const Query& query);
    /// The query value that keeps caches on the way from answering.
    static Query::value_type Rnd();

    /// May the game go on to the address that an answer names? The player's keys travel there, so it must be
    /// well-formed, and encrypted if the present one is.
    static bool MayFollow(const std::string& present, const std::string& next);
};
