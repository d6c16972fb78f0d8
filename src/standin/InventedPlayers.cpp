/*
 * Calculates what invented players do from their number and the time, so that their progress needs
 * no storage. `Luck` turns a topic into a fixed fraction for each player. `Sitting` uses it to lay
 * out six times of play a day, and the answers about wins and presence build on these. Topics,
 * constants and the order of the names all feed the results, so changing one of them changes
 * players whom the game has already shown. Times are in seconds since 1970.
 */
#include "standin/InventedPlayers.h"

#include "config/items/Items.h"
#include "net/records/ServerUser.h"
#include "standin/StandInRules.h"
#include "standin/events/EventCalendar.h"
#include "standin/people/InventedWords.h"

#include <charconv>
#include <cmath>

namespace {
constexpr int FirstInventedUid = 9001;
// Invented players are awake for 16 hours a day, and play once in each sixth of that time.
constexpr int SittingsADay = 6;
// Six stretches of 160 minutes make up the 16 hours. The longest sitting has to stay shorter than
// a stretch, or the room for a random delay in `Sitting` would become negative.
constexpr std::int64_t FromOneToTheNext = 160 * 60, ShortestSitting = 30 * 60, LongestSitting = 70 * 60;

enum Topic : std::uint64_t {
    StartingLevel = 1,
    Pace,
    Rhythm,
    Face,
    Border,
    Gold,
    /// To this topic and those below it, callers of `Luck` add the number of a day or of a `Sitting`.
    Form = std::uint64_t{1} << 40,
    // These topics lie 2^40 apart, so that an added number doesn't run into the next topic. Days
    // since 1970 number about 20,000 and sittings about 120,000, far below that distance.
    Start = std::uint64_t{2} << 40,
    Length = std::uint64_t{3} << 40,
    Glance = std::uint64_t{4} << 40
};

// Mixes the bits so that neighbouring inputs give unrelated results. Unsigned overflow wraps, and
// the factors are odd, so different inputs never give the same result.
std::uint64_t Stir(std::uint64_t value) {
    for (const std::uint64_t factor : {0xbf58476d1ce4e5b9, 0x94d049bb133111eb})
        value = (value ^ value >> 31) * factor;
    return value ^ value >> 31;
}

struct Sitting {
    /// A sitting is a time of play without a break. Its number and its times are counted from 1970.
    std::int64_t number, begin, end;

    // Sitting 13 is the second stretch of day 2, as 13 / 6 is 2 with remainder 1. If both random
    // numbers are 0.5, it lasts 3000 seconds and begins 3300 seconds into its stretch. The delay
    // is drawn from what the length leaves free, so a sitting ends within its own stretch.
    Sitting(const InventedPlayer& player, std::int64_t which)
        : number(which) {
        const std::int64_t length = std::lerp(ShortestSitting, LongestSitting,
                                              player.Luck(Length + static_cast<std::uint64_t>(which)));
        const double delay = player.Luck(Start + static_cast<std::uint64_t>(which));
        begin = player.GetsUpAt + which / SittingsADay * CalendarRow::Day +
                which % SittingsADay * FromOneToTheNext +
                static_cast<std::int64_t>(delay * static_cast<double>(FromOneToTheNext - length));
        end = begin + length;
    }

    /// Returns the player's sitting at this time. If there is none, returns the previous or the next one.
    static Sitting Around(const InventedPlayer& player, std::int64_t time) {
        // Must not be negative, because division and remainder round toward zero and would give
        // the wrong day.
        const std::int64_t own = time - player.GetsUpAt;
        // At night this is 6 or more, and the limit below turns it into the day's last sitting. 20
        // hours after getting up, it is 7 and becomes 5.
        const std::int64_t ofDay = own % CalendarRow::Day / FromOneToTheNext;
        return {player,
                own / CalendarRow::Day * SittingsADay + std::min<std::int64_t>(ofDay, SittingsADay - 1)};
    }
};

// Interpolates between the totals at the start and end of the player's day, so the count never
// falls. With 12 wins per day and random parts of 0.5 and 0.75, day 100 runs from 1206 to 1221.
// Halfway through its fourth sitting, 3.5 / 6 of these 15 wins are added, which gives 1214.
std::int64_t WinsUntil(const InventedPlayer& player, std::int64_t time) {
    const Sitting sitting = Sitting::Around(player, time);
    const std::int64_t day = sitting.number / SittingsADay;
    // Returns the wins before this day: WinsPerDay for each earlier day, and a random part of WinsPerDay in
    // addition. So some days are better than others.
    const auto before = [&](std::int64_t thatDay) {
        return player.WinsPerDay *
               (static_cast<double>(thatDay) + player.Luck(Form + static_cast<std::uint64_t>(thatDay)));
    };
    // The limits make the count stand still between sittings.
    const double played = std::clamp(static_cast<double>(time - sitting.begin) /
                                         static_cast<double>(sitting.end - sitting.begin),
                                     0.0, 1.0);
    const double ofDay = (static_cast<double>(sitting.number % SittingsADay) + played) / SittingsADay;
    return static_cast<std::int64_t>(std::lerp(before(day), before(day + 1), ofDay));
}

/// Counts an invented player's wins up to a time as former versions did.
std::int64_t FormerWinsUntil(const InventedPlayer& player, std::int64_t time) {
    constexpr std::int64_t hour = CalendarRow::Hour, sittings = 3;
    const auto lieIn = static_cast<std::int64_t>(player.Luck(Rhythm) * (3 * hour));
    const std::int64_t own = time - 7 * hour - lieIn, ofDay = own % CalendarRow::Day;
    const std::int64_t earlierToday = std::min(ofDay / (5 * hour), sittings - 1);
    // Sittings here last one hour and begin five hours apart. At 5.5 hours into the day, 1.5 of 3
    // sittings are played: 6 wins at 12 per day.
    const double played =
        own / CalendarRow::Day * sittings + earlierToday +
        std::min(1.0, static_cast<double>(ofDay - earlierToday * 5 * hour) / static_cast<double>(hour));
    return static_cast<std::int64_t>(played * player.WinsPerDay / sittings);
}

std::optional<int> OneOf(const std::vector<Item*>& items, double luck) {
    if (items.empty()) return {};
    return items[static_cast<std::size_t>(luck * items.size())]->Id;
}
} // namespace

// The list is built at the first call and never changes, so pointers from `Find` and `Pick` stay
// valid.
std::span<const InventedPlayer> InventedPlayer::All() {
    static const std::vector<InventedPlayer> all = [] {
        std::vector<InventedPlayer> players;
        for (int number = 0; number < static_cast<int>(std::size(InventedWords{}.Names)); ++number) {
            // `Number` has to be set before the calls of `Luck` below, which depend on it.
            InventedPlayer& player =
                players.emplace_back(InventedPlayer{number, std::to_string(FirstInventedUid + number)});
            player.FirstLevel = 8 + static_cast<int>(player.Luck(StartingLevel) * 250);
            player.WinsPerDay = 4 + player.Luck(Pace) * 36;
            player.GetsUpAt = static_cast<std::int64_t>(player.Luck(Rhythm) * CalendarRow::Day);
        }
        return players;
    }();
    return all;
}

const InventedPlayer* InventedPlayer::Find(std::string_view uid) {
    int number = 0;
    std::from_chars(uid.data(), uid.data() + uid.size(), number);
    const int place = number - FirstInventedUid;
    // Comparing the text rejects uids such as "09001" or "9001x", which are read as the same
    // number. Text without a number leaves 0, which is below the first place.
    const bool isOne = place >= 0 && place < std::ssize(All()) && All()[place].Uid == uid;
    return isOne ? &All()[place] : nullptr;
}

std::vector<const InventedPlayer*> InventedPlayer::Pick(std::size_t count, std::uint64_t seed) {
    std::vector<const InventedPlayer*> picked;
    for (const InventedPlayer& player : All()) picked.push_back(&player);
    count = std::min(count, picked.size());
    // Inverting the seed moves small seeds away from the values in `Topic`. Seed 1 would otherwise
    // order the players by their starting level.
    std::ranges::partial_sort(picked, picked.begin() + static_cast<std::ptrdiff_t>(count), {},
                              [seed](const InventedPlayer* player) { return player->Luck(~seed); });
    picked.resize(count);
    return picked;
}

// Keeps the upper 53 bits, as many as a double holds exactly, so the result never rounds up to 1.
// `OneOf` relies on this for its index.
double InventedPlayer::Luck(std::uint64_t topic) const {
    return static_cast<double>(Stir(Stir(topic) + Number + 1) >> 11) / (std::uint64_t{1} << 53);
}

// Both ends are rounded down as totals, so the wins of adjoining periods add up to those of the
// whole period.
int InventedPlayer::WinsBetween(std::int64_t from, std::int64_t to) const {
    return static_cast<int>(std::max<std::int64_t>(0, WinsUntil(*this, to) - WinsUntil(*this, from)));
}

bool InventedPlayer::IsAtPlay(std::int64_t now) const {
    const Sitting sitting = Sitting::Around(*this, now);
    return sitting.begin <= now && now < sitting.end;
}

std::int64_t InventedPlayer::NextAtPlay(std::int64_t from) const {
    const Sitting sitting = Sitting::Around(*this, from);
    // After the day's last sitting, the next number is the first sitting of the following day.
    return from < sitting.end ? std::max(from, sitting.begin) : Sitting(*this, sitting.number + 1).begin;
}

std::int64_t InventedPlayer::NextAwake(std::int64_t from) const {
    const std::int64_t morning = Morning(from);
    if (from < morning + SittingsADay * FromOneToTheNext) return from;
    // The player first looks at the phone within an hour after getting up.
    const double luck = Luck(Glance + static_cast<std::uint64_t>(morning / CalendarRow::Day));
    // The random number belongs to the day that is ending, so every call during one night gives
    // the same time.
    return morning + CalendarRow::Day + static_cast<std::int64_t>(luck * CalendarRow::Hour);
}

std::int64_t InventedPlayer::Morning(std::int64_t now) const {
    return now - (now - GetsUpAt) % CalendarRow::Day;
}

std::int64_t InventedPlayer::LastSeen(std::int64_t now) const {
    const Sitting sitting = Sitting::Around(*this, now);
    return now < sitting.begin ? Sitting(*this, sitting.number - 1).end : std::min(now, sitting.end);
}

// Squaring favours low levels: a random number of 0.5 gives level 53 here, but 133 in `All`.
int InventedPlayer::Former::FirstLevel(const InventedPlayer& player) {
    return 8 + static_cast<int>(std::pow(player.Luck(StartingLevel), 2) * 180);
}

int InventedPlayer::Former::WinsBetween(const InventedPlayer& player, std::int64_t from, std::int64_t to) {
    return static_cast<int>(
        std::max<std::int64_t>(0, FormerWinsUntil(player, to) - FormerWinsUntil(player, from)));
}

int InventedPlayer::PlacesAt(int level, const StandInRules& rules) {
    constexpr int levelsToEach = 15; // about so many won levels bring the stars to rebuild one location
    return std::min(level / levelsToEach, rules.LastPlace);
}

ServerUser InventedPlayer::Card(int level, std::int64_t now, const StandInRules& rules) const {
    ServerUser card;
    card.Info = ServerUserInfo{.Uid = Uid,
                               .AvatarId = OneOf(rules.Avatars, Luck(Face)),
                               .AvatarFrameId = OneOf(rules.AvatarFrames, Luck(Border)),
                               .FirstName = InventedWords::Now().Names[Number],
                               .LastWasOnline = LastSeen(now),
                               .level_end_try_1 = level * 3 / 5,
                               .locations_end = PlacesAt(level, rules)};
    if (Luck(Gold) < 0.2) card.Info->GoldenNameTime = now + 7 * CalendarRow::Day;
    card.LevelData.Make().LevelId = std::min(level, rules.LastLevel + 1);
    // With a last level of 1000, level 1001 means that all are won and no points exist yet. Level
    // 1031 gives 30 points.
    if (level <= rules.LastLevel + 1) return card;
    // Wins after the last level count as league points.
    card.RoyalScore = level - rules.LastLevel - 1;
    card.Leagues = ServerLeaguesInfo{*card.RoyalScore};
    card.Info->league_all_score = *card.RoyalScore;
    // The most points in one run of the league.
    card.Info->league_max_score = std::min(*card.RoyalScore, static_cast<int>(2 * WinsPerDay));
    return card;
}
