/*
 * Compares two saved games by level, places, payments and items, but leaves presents out when it
 * decides whether a game was played on. `NotePresent` keeps a running count of presents in the
 * game's settings, and `IsPlayedOn` subtracts that count from the items before it compares them.
 * So `NotePresent` must run after a present was added, with the item counts from before. The other
 * checks use the full counts, presents included.
 */
#include "net/rules/SavedGames.h"

#include "net/records/ServerUser.h"

#include <map>

namespace {
template <class Record>
const Record& OrEmpty(const Maybe<Record>& record) {
    static const Record empty;
    return record ? *record : empty;
}

bool HasMoreItems(const ServerItems& one, const ServerItems& other) {
    return std::ranges::any_of(one,
                               [&](const auto& item) { return item.second > other.GetCount(item.first); });
}

/// In a game: how many of each item came as presents.
constexpr const char* PresentsKey = "presents";

std::map<int, std::int64_t> ItemsWithoutPresents(const ServerUser& user) {
    std::map<int, std::int64_t> items;
    const Json* const presents = user.Settings.Find(PresentsKey);
    for (const auto& [id, count] : OrEmpty(user.Items))
        if (const auto rest = count - (presents ? (*presents)[std::to_string(id)].Integer() : 0); rest != 0)
            items[id] = rest;
    return items;
}
} // namespace

bool SavedGames::HasMore(const ServerUser& one, const ServerUser& other) {
    return IsFurther(one, other) || HasMoreItems(OrEmpty(one.Items), OrEmpty(other.Items));
}

bool SavedGames::IsFurther(const ServerUser& one, const ServerUser& other) {
    return HasWonMore(one, other) || OrEmpty(one.Bank).FixedPayCount() > OrEmpty(other.Bank).FixedPayCount();
}

void SavedGames::NotePresent(ServerUser& user, const ServerItems& before) {
    for (const auto& [id, count] : OrEmpty(user.Items)) {
        // With 4 before, 6 now and 1 already noted, 2 are added and the note becomes 3. Only items
        // that the game still lists are looked at.
        const std::int64_t added = count - before.GetCount(id);
        if (added == 0) continue;
        Json& presents = user.Settings[PresentsKey];
        const std::string key = std::to_string(id);
        presents.Set(key, presents[key].Integer() + added);
    }
}

bool SavedGames::IsPlayedOn(const ServerUser& one, const ServerUser& other) {
    // Whoever has begun to buy something has played: only their game knows what the payment is for.
    const auto gist = [](const ServerUser& user) {
        const Json* const purchases = user.Settings.Find("purchases");
        return WriteJson(user.LevelData) + WriteJson(user.Bank) + (purchases ? purchases->Print() : "");
    };
    // Both comparisons look for any difference, so the order of the two games doesn't matter.
    return gist(one) != gist(other) || ItemsWithoutPresents(one) != ItemsWithoutPresents(other);
}

bool SavedGames::HasWonMore(const ServerUser& one, const ServerUser& other) {
    // Only the level id is compared here, not the number of levels played.
    return OrEmpty(one.LevelData).LevelId > OrEmpty(other.LevelData).LevelId || HasMorePlaces(one, other);
}

bool SavedGames::HasMorePlaces(const ServerUser& one, const ServerUser& other) {
    return std::ranges::any_of(OrEmpty(one.Locations).Locations, [&](const auto& entry) {
        const ServerLocation& place = entry.second;
        const ServerLocation built = OrEmpty(other.Locations).Locations.Get(entry.first);
        // A place counts if it's finished only in the first game, or if the other game lacks at
        // least one of its finished quests.
        return (place.IsFinished == true && built.IsFinished != true) ||
               std::ranges::any_of(place.FinishedQuests, [&](int quest) {
                   return std::ranges::count(built.FinishedQuests, quest) == 0;
               });
    });
}
