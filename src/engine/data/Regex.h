#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Regular expressions over Unicode texts: \d, \s and \w know every alphabet. Made once and kept, since
/// reading a pattern costs more than a match. A broken pattern throws std::invalid_argument with its place.
class Regex {
public:
    struct Match {
        std::size_t begin;               ///< in bytes
        std::vector<std::string> groups; ///< the whole match first; a group that took no part is empty

        const std::string& Text() const { return groups[0]; }
    };

    explicit Regex(std::string_view pattern);

    bool Matches(std::string_view text) const { return First(text).has_value(); }
    std::optional<Match> First(std::string_view text) const;
    std::vector<Match> All(std::string_view text) const;
    std::string Replace(std::string_view text,
                        const std::function<std::string(const Match&)>& replacement) const;

private:
    std::optional<Match> Find(std::string_view text, std::size_t from, bool notEmpty) const;
    std::shared_ptr<void> _code;
};
