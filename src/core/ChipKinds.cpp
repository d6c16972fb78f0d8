/*
 * Builds the table of chip kinds from ChipKinds.def at compile time and answers lookups in it. The
 * same rows are expanded twice: once as data, once as the cases of a switch that proves no kind
 * was forgotten. From the table come the list of names and an index from a kind's number to its
 * row, so `Of` needs no search. The assertions guard the numbering that this index and the boards
 * rely on.
 */
#include "core/ChipKinds.h"

#include "core/ChipType.h"

#include <algorithm>

namespace {
using enum ChipLayer;
using enum ChipKind::Supply;
using Place = ChipKind::Place;
using Sound = ChipKind::Sound;

// Constants and functions that the rows of ChipKinds.def use.
constexpr Place Nowhere{};
// `isOnlyOne` stays true here, so `CanLieIn` accepts just this layer. For `Nowhere` that layer is
// UNKNOWN, which rules out all real ones.
constexpr Place Only(ChipLayer layer) {
    return {layer};
}
// Names the customary layer, but `isOnlyOne` is false, so `CanLieIn` accepts any layer.
constexpr Place Usually(ChipLayer layer) {
    return {layer, false};
}
constexpr bool Falls = true, Stays = false;
constexpr Sound Silent{};
constexpr Sound At(int state, const char* clip) {
    return {clip, state, state};
}
constexpr Sound Between(int first, int last, const char* clip) {
    return {clip, first, last};
}
constexpr Sound UpTo(int last, const char* clip) {
    return {clip, Sound::Least, last};
}
// The upper end is left at `Sound::Most`. With `UpTo(1, "a")` and `From(2, "b")`, state 1 gives
// "a" and state 3 gives "b".
constexpr Sound From(int first, const char* clip) {
    return {clip, first};
}

constexpr ChipKind table[] = {
#define CHIP(kind, place, width, height, fall, supply, goalUnits, makersName, state, param, ...)             \
    {ChipType::kind, #kind,     place,      width, height, fall,                                             \
     supply,         goalUnits, makersName, state, param,  {__VA_ARGS__}},
#include "core/ChipKinds.def"
};

// Stops the build if a member of ChipType has no row in ChipKinds.def.
#pragma clang diagnostic push
#pragma clang diagnostic error "-Wswitch"
constexpr bool HasRow(ChipType type) {
    // There must be no `default` here: it would silence the warning about a missing member. A kind
    // with two rows fails as well, as a duplicate case.
    switch (type) { // each row of ChipKinds.def is a case
#define CHIP(kind, ...) case ChipType::kind:
#include "core/ChipKinds.def"
        return true;
    }
    return false;
}
#pragma clang diagnostic pop

constexpr int FirstMarker = static_cast<int>(ChipType::SCROLL_BORDER);
constexpr auto NumberOf = [](const ChipKind& kind) { return static_cast<int>(kind.type); };
// `is_sorted` alone would let equal numbers pass; the switch above excludes them.
static_assert(HasRow(ChipType::UNDEFINED) && std::ranges::is_sorted(table, {}, NumberOf),
              "The rows of ChipKinds.def stand in the order of their numbers");
// Numbers from SCROLL_BORDER upwards are exempt.
static_assert(std::ranges::none_of(
                  table, [](int number) { return number >= 100 && number < FirstMarker; }, NumberOf),
              "Boards keep their lists of chips by number: a new kind takes a free one below 100");

constexpr auto names = [] {
    std::array<EnumName, std::size(table)> all{};
    std::ranges::transform(table, all.begin(),
                           [](const ChipKind& kind) { return EnumName{NumberOf(kind), kind.name}; });
    return all;
}();
// Maps a number to its row: if the third row has number 5, `rows[5]` is 2. Numbers without a kind
// keep 0, the row of UNDEFINED.
constexpr auto rowByNumber = [] {
    // Limits the numbers to 0 to 999; one outside doesn't compile. The row is kept in one byte, so
    // the table may have at most 256 rows.
    std::array<std::uint8_t, 1000> rows{};
    for (std::size_t row = 0; row < std::size(table); ++row)
        rows[static_cast<std::size_t>(NumberOf(table[row]))] = static_cast<std::uint8_t>(row);
    return rows;
}();
} // namespace

std::span<const EnumName> EnumNames<ChipType>::List() {
    return names;
}

std::span<const ChipKind> ChipKind::All() {
    return table;
}

const ChipKind& ChipKind::Of(ChipType type) {
    const auto number = static_cast<std::uint32_t>(type);
    // The unsigned cast turns a negative number into a huge one, so one comparison catches both
    // ends.
    return table[number < rowByNumber.size() ? rowByNumber[number] : 0];
}

const char* ChipKind::SoundIn(int state) const {
    // The first match wins, so the order of a row's sounds counts. Unused places of the array hold
    // a default `Sound`, which fits any state and has an empty clip.
    for (const Sound& sound : sounds)
        if (state >= sound.first && state <= sound.last) return sound.clip;
    return "";
}
