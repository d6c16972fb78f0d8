/*
 * Compiles a pattern with PCRE2 and runs it over UTF-8 texts. Each search goes through `Find`,
 * which makes its own match data, so a search leaves the Regex unchanged. `All` repeats `Find`
 * from the end of the last match, and `Replace` joins the results of `All` with the text between
 * them. Copies of a Regex share the compiled code, which is freed with the last of them.
 */
#include "engine/data/Regex.h"

#include "engine/data/Unicode.h"

#include <stdexcept>

// Must come before the include: pcre2.h uses it to map names such as pcre2_match to the functions
// for 8-bit units.
#define PCRE2_CODE_UNIT_WIDTH 8
#include <pcre2.h>

Regex::Regex(std::string_view pattern) {
    int error;
    PCRE2_SIZE place;
    pcre2_code* code =
        pcre2_compile(reinterpret_cast<PCRE2_SPTR>(pattern.data()), pattern.size(),
                      PCRE2_UTF | PCRE2_UCP | PCRE2_MATCH_INVALID_UTF, &error, &place, nullptr);
    if (!code) {
        PCRE2_UCHAR reason[128] = {};
        pcre2_get_error_message(error, reason, sizeof reason);
        throw std::invalid_argument("Broken pattern \"" + std::string(pattern) + "\" at " +
                                    std::to_string(place) + ": " + reinterpret_cast<char*>(reason));
    }
    // A shared_ptr<void> keeps PCRE2's types out of the header, so the deleter has to cast back to
    // the real type.
    _code = {code, [](void* held) { pcre2_code_free(static_cast<pcre2_code*>(held)); }};
}

// Searches from byte `from`. With `notEmpty`, a match must begin exactly there and have at least
// one byte.
std::optional<Regex::Match> Regex::Find(std::string_view text, std::size_t from, bool notEmpty) const {
    const auto* code = static_cast<const pcre2_code*>(_code.get());
    const std::unique_ptr<pcre2_match_data, void (*)(pcre2_match_data*)> data(
        pcre2_match_data_create_from_pattern(code, nullptr), pcre2_match_data_free);
    // The whole text is passed along with an offset, so that lookbehinds and ^ still see what
    // stands before `from`, and places count from the text's beginning.
    const int count =
        pcre2_match(code, reinterpret_cast<PCRE2_SPTR>(text.data()), text.size(), from,
                    notEmpty ? PCRE2_NOTEMPTY_ATSTART | PCRE2_ANCHORED : 0, data.get(), nullptr);
    if (count <= 0) return {}; // no match, or an error such as too many steps
    const PCRE2_SIZE* places = pcre2_get_ovector_pointer(data.get());
    Match match{places[0], {}};
    for (std::uint32_t i = 0; i < pcre2_get_ovector_count(data.get()); ++i) {
        // An unused group has PCRE2_UNSET as its place. A begin behind the end, which \K in a
        // lookahead can cause, would make the length wrap around.
        const bool took = places[2 * i] != PCRE2_UNSET && places[2 * i] <= places[2 * i + 1];
        match.groups.emplace_back(took ? text.substr(places[2 * i], places[2 * i + 1] - places[2 * i]) : "");
    }
    return match;
}

std::optional<Regex::Match> Regex::First(std::string_view text) const {
    return Find(text, 0, false);
}

// For a* in "baa" this finds "" at 0, steps over the b, then finds "aa" at 1 and "" at 3.
std::vector<Regex::Match> Regex::All(std::string_view text) const {
    std::vector<Match> matches;
    std::size_t from = 0;
    bool afterEmpty = false; // true after an empty match: at the same position, only a longer match counts
    while (from <= text.size()) {
        std::optional<Match> match = Find(text, from, afterEmpty);
        if (match) {
            from = match->begin + match->Text().size();
            afterEmpty = match->Text().empty();
            matches.push_back(std::move(*match));
        } else if (afterEmpty && from < text.size()) {
            // Nothing longer matches here, so the search moves on by a whole letter. A single byte
            // could end up inside a UTF-8 sequence.
            std::string_view rest = text.substr(from);
            TakeLetter(rest);
            from = text.size() - rest.size();
            afterEmpty = false;
        } else {
            break;
        }
    }
    return matches;
}

std::string Regex::Replace(std::string_view text,
                           const std::function<std::string(const Match&)>& replacement) const {
    std::string result;
    std::size_t from = 0;
    for (const Match& match : All(text)) {
        // Places refer to the original text, so replacements aren't searched again.
        result.append(text.substr(from, match.begin - from)).append(replacement(match));
        from = match.begin + match.Text().size();
    }
    return result.append(text.substr(from));
}
