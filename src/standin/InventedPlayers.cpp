#include "standin/InventedPlayers.h"

#include "config/items/Items.h"
#include "net/records/ServerUser.h"
#include "standin/StandInRules.h"
#include "standin/events/EventCalendar.h"
#include "standin/people/InventedWords.h"

#include <cmath>

namespace {
constexpr int FirstInventedUid = 9001;
constexpr int LevelsToAnArea = 15; ///< so many win the stars that rebuild one
// They play by day, and all have three sittings of an hour, some a little earlier than others.
constexpr int SittingsADay = 3;
constexpr std::int64_t Sitting = CalendarRow::Hour, FromOneToTheNext = 5 * CalendarRow::Hour,
                       EarliestStart = 7 * CalendarRow::Hour, LatestStart = 10 * CalendarRow::Hour;

enum Topic : std::uint64_t { StartingLevel = 1, Pace, Rhythm, Face, Border, Gold };

std::uint64_t Stir(std::uint64_t value) {
    for (const std::uint64_t factor : {0xbf58476d1ce4e5b9, 0x94d049bb133111eb})
        value = (value ^ value >> 31) * factor;
    return value ^ value >> 31;
}

/// The one that has begun last; it may be over.
struct LastSitting {
    std::int64_t earlierOnes, secondsSinceStart;

    LastSitting(const InventedPlayer& player, std::int64_t time) {
        const auto lieIn = static_cast<std::int64_t>(player.Luck(Rhythm) * (LatestStart - EarliestStart));
        const std::int64_t own = time - EarliestStart - lieIn, ofDay = own % CalendarRow::Day;
        const std::int64_t earlierToday = std::min<std::int64_t>(ofDay / FromOneToTheNext, SittingsADay - 1);
        earlierOnes = own / CalendarRow::Day * SittingsADay + earlierToday;
        secondsSinceStart = ofDay - earlierToday * FromOneToTheNext;
    }
};

std::int64_t WinsUntil(const InventedPlayer& player, std::int64_t time) {
    const LastSitting last(player, time);
    const double sittings =
        last.earlierOnes + std::min(1.0, static_cast<double>(last.secondsSinceStart) / Sitting);
    return static_cast<std::int64_t>(sittings * player.WinsPerDay / SittingsADay);
}

std::optional<int> OneOf(const std::vector<Item*>& items, double luck) {
    if (items.empty()) return {};
    return items[static_cast<std::size_t>(luck * items.size())]->Id;
}
} // namespace

std::span<const InventedPlayer> InventedPlayer::All() {
    static const std::vector<InventedPlayer> all = [] {
        std::vector<InventedPlayer> players;
        for (int number = 0; number < static_cast<int>(std::size(InventedWords{}.Names)); ++number) {
            InventedPlayer& player =
                players.emplace_back(InventedPlayer{number, std::to_string(FirstInventedUid + number)});
            player.FirstLevel = 8 + static_cast<int>(std::pow(player.Luck(StartingLevel), 2) * 180);
            player.WinsPerDay = 4 + player.Luck(Pace) * 36;
        }
        return players;
    }();
    return all;
}

const InventedPlayer* InventedPlayer::Find(std::string_view uid) {
    const auto found = std::ranges::find(All(), uid, &InventedPlayer::Uid);
    return found == All().end() ? nullptr : &*found;
}

std::vector<const InventedPlayer*> InventedPlayer::Pick(std::size_t count, std::uint64_t seed) {
    std::vector<const InventedPlayer*> picked;
    for (const InventedPlayer& player : All()) picked.push_back(&player);
    count = std::min(count, picked.size());
    std::ranges::partial_sort(picked, picked.begin() + static_cast<std::ptrdiff_t>(count), {},
                              [seed](const InventedPlayer* player) { return player->Luck(~seed); });
    picked.resize(count);
    return picked;
}

double InventedPlayer::Luck(std::uint64_t topic) const {
    return static_cast<double>(Stir(Stir(topic) + Number + 1) >> 11) / (std::uint64_t{1} << 53);
}

int InventedPlayer::WinsBetween(std::int64_t from, std::int64_t to) const {
    return static_cast<int>(std::max<std::int64_t>(0, WinsUntil(*this, to) - WinsUntil(*this, from)));
}

std::int64_t InventedPlayer::LastSeen(std::int64_t now) const {
    return now - std::max<std::int64_t>(0, LastSitting(*this, now).secondsSinceStart - Sitting);
}

ServerUser InventedPlayer::Card(int level, std::int64_t now, const StandInRules& rules) const {
    ServerUser card;
    card.Info = ServerUserInfo{.Uid = Uid,
                               .AvatarId = OneOf(rules.Avatars, Luck(Face)),
                               .AvatarFrameId = OneOf(rules.AvatarFrames, Luck(Border)),
                               .FirstName = InventedWords::Now().Names[Number],
                               .LastWasOnline = LastSeen(now),
                               .level_end_try_1 = level * 3 / 5,
                               .locations_end = std::min(level, rules.LastLevel) / LevelsToAnArea};
    if (Luck(Gold) < 0.2) card.Info->GoldenNameTime = now + 7 * CalendarRow::Day;
    card.LevelData.Make().LevelId = std::min(level, rules.LastLevel + 1);
    if (level <= rules.LastLevel + 1) return card;
    // Wins beyond the last level are league points, and earn the chef's hat.
    card.RoyalScore = level - rules.LastLevel - 1;
    card.Leagues = ServerLeaguesInfo{*card.RoyalScore};
    card.Info->league_all_score = *card.RoyalScore;
    card.Info->league_max_score = std::min(*card.RoyalScore, static_cast<int>(2 * WinsPerDay)); // in a season
    return card;
}
