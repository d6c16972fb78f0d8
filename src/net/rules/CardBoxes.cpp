/*
 * Turns boxes of cards into random cards, and computes the chances that the draw gives. Both start
 * from the cards of all unlocked albums. A box promises a random number of new cards, which are
 * drawn first; its weights choose the number of stars, and wider choices follow when no card fits.
 * ChanceOf repeats these rules as arithmetic, so a change to the draw in GenerateCards must be
 * made there and in ShareOf too.
 */
#include "net/rules/CardBoxes.h"

#include "config/StaticData.h"
#include "config/collections/StaticCardCollection.h"
#include "config/collections/StaticCardCollectionItem.h"
#include "core/Game.h"
#include "foundation/UtilsCollections.h"
#include "net/records/BaseApiResponse.h"

namespace {
using Card = const StaticCardCollectionItem*;

std::vector<Card> UnlockedCards() {
    std::vector<Card> cards;
    for (const StaticCardCollection* collection : Game::Static->StaticCardCollections->GetAllUnlocked())
        cards.insert(cards.end(), collection->AllCards().begin(), collection->AllCards().end());
    return cards;
}

int SumOf(const OrderedMap<int, int>& weights) {
    int sum = 0;
    for (const auto& [stars, weight] : weights) sum += weight;
    return sum;
}

// Takes each weight off a number between 1 and their sum until nothing is left. With weights 70
// for one star and 30 for two, a draw of 75 leaves 5 after the first and falls to two stars.
// Without weights the result is 0.
int DrawStars(const OrderedMap<int, int>& weights) {
    int draw = Random::Whole(1, SumOf(weights) + 1);
    for (const auto& [stars, weight] : std::map(weights.begin(), weights.end()))
        if ((draw -= weight) <= 0) return stars;
    return weights.Empty() ? 0 : weights.At(0).first;
}

// GenerateCards relies on a null result when no card fits, and then widens the choice.
template <class Test>
Card PickOne(const std::vector<Card>& cards, Test fits) {
    std::vector<Card> fitting;
    std::ranges::copy_if(cards, std::back_inserter(fitting), fits);
    return UtilsCollections::RandomElement(fitting);
}

/// The probability that a card drawn from `cards` has this number of stars. The draw picks a number of stars
/// by `weights`, and then a card that has it. If no card has it, or without weights, any card is drawn.
double ShareOf(int stars, const std::vector<Card>& cards, const OrderedMap<int, int>& weights = {}) {
    const auto countWith = [&](int number) {
        return std::ranges::count(cards, number, [](Card card) { return card->Stars; });
    };
    // This also keeps an empty list from reaching the division by its size.
    if (countWith(stars) == 0) return 0;
    // Weights of star numbers that no card has are shared among all cards. With weights 50, 30 and
    // 20 for one to three stars, and six cards of one star, four of two and none of three, one
    // star gets (50 + 20 * 0.6) / 100 = 0.62.
    int anyOfThem = weights.Empty() ? 1 : 0;
    for (const auto& [number, weight] : weights)
        if (countWith(number) == 0) anyOfThem += weight;
    const double share = static_cast<double>(countWith(stars)) / static_cast<double>(cards.size());
    return (weights.Get(stars) + anyOfThem * share) / std::max(SumOf(weights), 1);
}
} // namespace

// `boxes` must hold an item and a count above 0, which is the number of cards and a divisor here.
// Each card is reckoned from the full lists, though GenerateCards takes drawn cards out.
double CardBoxes::ChanceOf(int stars, const ItemCount& boxes) const {
    const Item& box = *boxes.Item();
    const std::vector<Card> pool = UnlockedCards();
    std::vector<Card> missing = pool;
    std::erase_if(missing, [this](Card card) { return !IsNew(card); });
    const double promised = ShareOf(stars, missing, box.GenerationProbability), any = ShareOf(stars, pool),
                 usual = ShareOf(stars, pool, box.GenerationProbability);

    double sum = 0;
    // Each possible promise weighs the same. For 5 cards, a promise of 2 and one missing card, 1
    // card counts as `promised`, 1 as `any` and 3 as `usual`.
    for (int newCards = box.NewCardMin; newCards <= box.NewCardMax; ++newCards) {
        const int wanted = std::min(newCards, boxes.Count);
        const int found = std::min(wanted, static_cast<int>(missing.size()));
        sum += found * promised + (wanted - found) * any + (boxes.Count - wanted) * usual;
    }
    return sum / (box.NewCardMax - box.NewCardMin + 1) / boxes.Count;
}

const Item* CardBoxes::BoxOf(const ItemCount& entry) {
    const Item* item = entry.Item();
    return item && item->IsCardCollectionBox() ? item : nullptr;
}

// If any part of the profile is absent, every card is new.
bool CardBoxes::IsNew(const Item* card) const {
    return !_profile || !_profile->User || !_profile->User->Items ||
           _profile->User->Items->GetCount(card) == 0;
}

std::vector<ItemCount> CardBoxes::GenerateCards(const Item& box, int count,
                                                std::span<const Item* const> excludeCards) const {
    const std::vector<Card> pool = UnlockedCards();
    std::vector<Card> eligible = pool;
    // Only `eligible` shrinks; `pool` stays whole as the last resort.
    for (const Item* excluded : excludeCards) std::erase(eligible, excluded);

    std::vector<ItemCount> chosen;
    const int promisedNew = Random::Whole(box.NewCardMin, box.NewCardMax + 1);
    for (int i = 0; i < count && !pool.empty(); ++i) {
        const int stars = DrawStars(box.GenerationProbability);
        const bool needNew = i < promisedNew;
        Card card =
            PickOne(eligible, [&](Card each) { return each->Stars == stars && (!needNew || IsNew(each)); });
        // The promise of a new card outranks the drawn number of stars.
        if (!card && needNew) card = PickOne(eligible, [&](Card each) { return IsNew(each); });
        // Once `eligible` is used up, cards come from the whole pool, so excluded cards and
        // repeats become possible, but the count is still met.
        if (!card) card = UtilsCollections::RandomElement(eligible.empty() ? pool : eligible);
        std::erase(eligible, card);
        chosen.emplace_back(card, 1);
    }
    if (chosen.empty()) {
        const ServerLevelData* level = _profile && _profile->User ? _profile->User->LevelData.Get() : nullptr;
        LogWarning("No cards generated, user level " + (level ? std::to_string(level->LevelId) : ""));
        LogError("No cards generated");
    }
    return chosen;
}

void CardBoxes::TryGenerateCardsInList(std::vector<ItemCount>& items) const {
    // Going backwards keeps the remaining indexes right: removal shifts only later entries, and
    // the new cards land behind the current position.
    for (auto i = std::ssize(items); i-- > 0;) {
        const auto entry = items.begin() + i;
        const Item* box = BoxOf(*entry);
        if (!box) continue;
        // The cards must be made before the removal, which makes `entry` invalid.
        const std::vector<ItemCount> cards = GenerateCards(*box, entry->Count);
        items.erase(entry);
        items.insert(items.end(), cards.begin(), cards.end());
    }
}
