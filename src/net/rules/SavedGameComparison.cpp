/*
 * Compares two saved games by level progress, places, payments and items, and makes the text that
 * identifies a game's content. The directed checks build on each other: `HasMorePlaces` is part of
 * `HasWonMore`, that of `IsFurther`, and that of `HasMore`. They can be true in both directions,
 * when each game has something that the other lacks. `IsPlayedOn` and `Content` work on
 * written-out text instead, so there a decrease counts as a difference as well. Parts that a
 * record lacks are read as default values.
 */
#include "net/rules/SavedGameComparison.h"

#include "net/records/BaseApiResponse.h"

namespace {
template <class Record>
const Record& OrEmpty(const Maybe<Record>& record) {
    // One shared default record for each type. It's static, so the returned reference stays valid
    // after the call.
    static const Record empty;
    return record ? *record : empty;
}

bool HasMoreItems(const ServerItems& one, const ServerItems& other) {
    // One larger count is enough: 3 of an item against 2 gives true, even if the other game has
    // more of everything else.
    return std::ranges::any_of(one,
                               [&](const auto& item) { return item.second > other.GetCount(item.first); });
}

/// Returns a text that changes when the player wins, spends, or begins to buy something.
std::string PlayOf(const BaseApiResponse& game) {
    const ServerUser& user = OrEmpty(game.User);
    return WriteJson(user.LevelData) + WriteJson(user.Items) + WriteJson(game.MetaPayments) +
           std::to_string(OrEmpty(user.Bank).FixedPayCount());
}
} // namespace

bool SavedGameComparison::HasMore(const ServerUser& one, const ServerUser& other) {
    return IsFurther(one, other) || HasMoreItems(OrEmpty(one.Items), OrEmpty(other.Items));
}

bool SavedGameComparison::IsFurther(const ServerUser& one, const ServerUser& other) {
    return HasWonMore(one, other) || OrEmpty(one.Bank).FixedPayCount() > OrEmpty(other.Bank).FixedPayCount();
}

bool SavedGameComparison::IsPlayedOn(const BaseApiResponse& one, const BaseApiResponse& other) {
    return PlayOf(one) != PlayOf(other);
}

std::string SavedGameComparison::Content(const BaseApiResponse& game) {
    const ServerUser& user = OrEmpty(game.User);
    // Places are added here and not in `PlayOf`, so a change in them alone gives a new content but
    // doesn't make `IsPlayedOn` true.
    std::string all = PlayOf(game) + WriteJson(user.Locations);
    if (user.RemoteData) all += WriteJson(user.RemoteData->Offers);
    // These events can change while levels, items and purchases stay the same.
    const ServerGlobalData& global = OrEmpty(game.Global);
    if (global.BattlePasses) all += WriteJson(global.BattlePasses->Cafe);
    if (global.Hunger) all += WriteJson(global.Hunger->Fire);
    if (global.Temples) all += WriteJson(global.Temples->Caribbean);
    if (global.Races)
        for (const auto& race : {global.Races->Midnight, global.Races->Picnic})
            all += " " + std::to_string(race ? race->CooldownEndTime.value_or(0) : 0);
    return all;
}

bool SavedGameComparison::HasWonMore(const ServerUser& one, const ServerUser& other) {
    const ServerLevelData &levels = OrEmpty(one.LevelData), &others = OrEmpty(other.LevelData);
    // In a league, `LevelId` stays as it is, but the number of levels played grows.
    return levels.LevelId > others.LevelId || levels.LevelPlayedCorrected() > others.LevelPlayedCorrected() ||
           HasMorePlaces(one, other);
}

bool SavedGameComparison::HasMorePlaces(const ServerUser& one, const ServerUser& other) {
    return std::ranges::any_of(OrEmpty(one.Locations).Locations, [&](const auto& entry) {
        const ServerLocation& place = entry.second;
        const ServerLocation built = OrEmpty(other.Locations).Locations.Get(entry.first);
        // An unset `IsFinished` counts as not finished. A place also counts if a single finished
        // quest is missing in the other game: quests 1, 2, 3 against 1, 3 give true because of 2.
        return (place.IsFinished == true && built.IsFinished != true) ||
               std::ranges::any_of(place.FinishedQuests, [&](int quest) {
                   return std::ranges::count(built.FinishedQuests, quest) == 0;
               });
    });
}
