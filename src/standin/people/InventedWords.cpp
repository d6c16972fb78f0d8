/*
 * Picks the word list for a language, fills names or numbers into its sentences, and recognises
 * finished chat lines so that they can be put into another language. `Say` and `FillingIn` are
 * opposites that both rely on `Around`, so a change to how it closes a gap affects both.
 * `Translated` joins them: it finds the sentence behind a line and says the one at the same index
 * in the other language.
 */
#include "standin/people/InventedWords.h"

#include "foundation/Format.h"

extern const InventedWords English, Russian, German, Japanese, Spanish, French, Italian, Portuguese, Polish,
    Turkish, Hindi;

const InventedWords& InventedWords::In(std::string_view language) {
    static const std::pair<std::string_view, const InventedWords*> all[] = {
        {"ru", &Russian}, {"de", &German},     {"ja", &Japanese}, {"es", &Spanish}, {"fr", &French},
        {"it", &Italian}, {"pt", &Portuguese}, {"pl", &Polish},   {"tr", &Turkish}, {"hi", &Hindi}};
    const auto found = std::ranges::find(all, language, [](const auto& entry) { return entry.first; });
    return found == std::end(all) ? English : *found->second;
}

std::vector<const char*> InventedWords::Sentences() const {
    std::vector<const char*> all;
    const auto add = [&](const auto& some) { all.insert(all.end(), std::begin(some), std::end(some)); };
    // `Translated` pairs languages by index in this list, so each language must be listed in the
    // same order.
    add(Greetings), add(Arrivals), add(Hellos), add(Nods), add(Cheers), add(Thanks), add(Talk);
    return all;
}

/// Splits a sentence into the text before "{}" and after it. If there is no name to fill in, the comma or
/// blank beside "{}" is left out, too, and so is the Japanese title after it.
static std::pair<std::string_view, std::string_view> Around(std::string_view sentence, bool isFilled) {
    const std::size_t gap = sentence.find("{}");
    if (gap == sentence.npos) return {sentence, ""};
    std::string_view before = sentence.substr(0, gap), after = sentence.substr(gap + 2);
    if (isFilled) return {before, after};
    const auto drop = [](std::string_view& from, std::string_view what, bool isAtEnd) {
        if (isAtEnd ? !from.ends_with(what) : !from.starts_with(what)) return false;
        isAtEnd ? from.remove_suffix(what.size()) : from.remove_prefix(what.size());
        return true;
    };
    // The title goes first, because a comma may follow it: "{}さん、" has to lose both.
    drop(after, "さん", false);
    // `||` stops at the first match, so only one separator goes. ", " comes before " ", or
    // "Welcome, {}!" would become "Welcome,!".
    drop(before, "、", true) || drop(after, "、", false) || drop(before, ", ", true) ||
        drop(before, " ", true) || drop(after, ", ", false);
    return {before, after};
}

std::string InventedWords::Say(std::string_view sentence, std::string_view filling) {
    if (!filling.empty()) return Format(sentence, filling);
    const auto [before, after] = Around(sentence, false);
    return std::string(before) + std::string(after);
}

std::optional<std::string_view> InventedWords::FillingIn(std::string_view line, std::string_view sentence) {
    const bool hasGap = sentence.find("{}") != sentence.npos;
    for (const bool isFilled : {hasGap, false}) {
        const auto [before, after] = Around(sentence, isFilled);
        const std::size_t around = before.size() + after.size();
        // For "Welcome, Ann!" the parts take 9 + 1 of 13 bytes, which leaves "Ann". The size check
        // also keeps the two parts from overlapping. A line without a name gives an empty filling,
        // which still counts as a match.
        if (isFilled ? line.size() > around : line.size() == around)
            if (line.starts_with(before) && line.ends_with(after))
                return line.substr(before.size(), line.size() - around);
    }
    return {};
}

std::string InventedWords::Translated(const std::string& line, const InventedWords& other) const {
    const std::vector<const char*> sentences = Sentences();
    for (std::size_t i = 0; i < sentences.size(); ++i)
        if (const auto filling = FillingIn(line, sentences[i])) {
            // A filling that isn't in `Names`, such as a level's number, is carried over
            // unchanged.
            const auto name = std::ranges::find(Names, *filling);
            return Say(other.Sentences()[i],
                       name == std::end(Names) ? *filling : std::string_view(other.Names[name - Names]));
        }
    return line;
}
