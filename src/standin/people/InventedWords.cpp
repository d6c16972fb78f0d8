#include "standin/people/InventedWords.h"

extern const InventedWords English, Russian, German, Japanese, Spanish, French, Italian, Portuguese, Polish,
    Turkish, Hindi;

const InventedWords& InventedWords::In(std::string_view language) {
    static const std::pair<std::string_view, const InventedWords*> all[] = {
        {"ru", &Russian}, {"de", &German},     {"ja", &Japanese}, {"es", &Spanish}, {"fr", &French},
        {"it", &Italian}, {"pt", &Portuguese}, {"pl", &Polish},   {"tr", &Turkish}, {"hi", &Hindi}};
    const auto found = std::ranges::find(all, language, [](const auto& entry) { return entry.first; });
    return found == std::end(all) ? English : *found->second;
}
