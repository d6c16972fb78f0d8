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
constexpr std::int64_t Sitting = 2 * 3600;

enum Topic : std::uint64_t { StartingLevel = 1, Pace, Rhythm, Face, Border, Gold };

std::uint64_t Stir(std::uint64_t value) {
    for (const std::uint64_t factor : {0xbf58476d1ce4e5b9, 0x94d049bb133111eb})
        value = (value ^ value >> 31) * factor;
    return value ^ value >> 31;
}

/// Seconds on a player's own clock, by which sittings begin.
std::int64_t OwnTime(const InventedPlayer& player, std::int64_t time) {
    return time + static_cast<std::int64_t>(player.Luck(Rhythm) * Sitting);
}

/// All wins of a sitting fall into its first quarter.
std::int64_t WinsUntil(const InventedPlayer& player, std::int64_t time) {
    const std::int64_t own = OwnTime(player, time);
    const double sittings = own / Sitting + std::min(1.0, own % Sitting * 4.0 / Sitting);
    return static_cast<std::int64_t>(sittings * player.WinsPerDay * Sitting / CalendarRow::Day);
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
    return now - std::max<std::int64_t>(0, OwnTime(*this, now) % Sitting - Sitting / 4);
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
