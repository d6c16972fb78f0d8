#pragma once

#include "core/ChipLayer.h"
#include "core/ChipTypeForward.h"

#include <array>
#include <limits>

/// What is true of every chip of one kind: a row of ChipKinds.def, which explains the columns.
struct ChipKind {
    /// How a chip gets onto the board beside being drawn in a level.
    enum class Supply : std::uint8_t {
        Placed,  ///< other chips make it, or nothing does
        ComesIn, ///< also cells make it when they are empty
        Movable, ///< the same, and ChipMovableType names it
    };
    struct Place {
        ChipLayer layer = ChipLayer::UNKNOWN;
        bool isOnlyOne = true;
    };
    /// A clip for some states of the chip. "#" in its name stands for 1 or 2 by chance.
    struct Sound {
        static constexpr int Least = std::numeric_limits<int>::min(), Most = std::numeric_limits<int>::max();
        constexpr Sound(const char* clip = "", int first = Least, int last = Most)
            : clip(clip)
            , first(first)
            , last(last) {}

        const char* clip;
        int first, last;
    };

    ChipType type;
    const char* name;
    Place place;
    int width, height;
    bool falls;
    Supply supply;
    int goalUnits;
    const char* makersName;
    int state, param;
    std::array<Sound, 5> sounds;

    /// In the order of their numbers.
    static std::span<const ChipKind> All();
    /// That of UNDEFINED for a number that is no kind.
    static const ChipKind& Of(ChipType type);

    bool CanLieIn(ChipLayer layer) const { return place.layer == layer || !place.isOnlyOne; }
    bool IsGoal() const { return goalUnits > 0; }
    /// The clip of a hit that leaves it in this state; "" for none.
    const char* SoundIn(int state) const;
};
