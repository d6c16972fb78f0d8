#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// A regular expression for Unicode texts, in which \d, \s and \w also match digits, spaces and letters
/// beyond ASCII. Construct it only once, because compiling the pattern takes time. A broken pattern throws
/// std::invalid_argument.
class Regex {
public:
    struct Match {
        std::size_t begin; ///< where the match begins in the text, in bytes
        /// The whole match, then what each group has matched; "" for a group that wasn't used.
        std::vector<std::string> groups;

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
