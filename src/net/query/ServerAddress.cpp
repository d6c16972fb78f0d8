#include "net/query/ServerAddress.h"

#include "engine/data/Encoding.h"
#include "engine/data/Regex.h"

#include <limits>
#include <random>

std::string ServerAddress::Of(const std::string& server, const std::string& file, const Query& query) {
    std::string address = server + file;
    for (char mark = '?'; const auto& [key, value] : query)
        address += std::exchange(mark, '&') + std::string(key) + "=" + EscapeAddress(value);
    return address;
}

ServerAddress::Query::value_type ServerAddress::Rnd() {
    // A generator of its own: with the game's `Random`, the moment of a request would change which chips fall
    // onto the board.
    static std::mt19937 source{std::random_device()()};
    std::uniform_int_distribution<int> range(1, std::numeric_limits<int>::max() - 1);
    return {"rnd", std::to_string(range(source))};
}

bool ServerAddress::MayFollow(const std::string& present, const std::string& next) {
    static const Regex form(
        R"(\Ahttps?://(\[[0-9A-Fa-f:.]+\]|[A-Za-z0-9.-]+)(:[0-9]{1,5})?/[A-Za-z0-9._~%/-]*\z)");
    return form.Matches(next) && (next.starts_with("https:") || !present.starts_with("https:"));
}
