#pragma once

#include "core/ChipLayer.h"
#include "core/ChipTypeForward.h"

#include <array>
#include <limits>

/// The properties that all chips of one kind share: a row of `ChipKinds.def`, which explains the columns.
struct ChipKind {
    /// How chips of this kind get onto the board.
    enum class Supply : std::uint8_t {
        Placed,  ///< only levels and other chips make chips of this kind
        ComesIn, ///< new chips that refill the board can be of this kind, too
        Movable, ///< like `ComesIn`; also listed in `ChipMovableType`
    };
    struct Place {
        ChipLayer layer = ChipLayer::UNKNOWN;
        bool isOnlyOne = true;
    };
    /// The sound of a hit, for states from `first` to `last`. The chip's class passes the state. A "#" at the
    /// end of the clip's name stands for 1 or 2, chosen at random.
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

    /// The rows of all kinds, sorted by the kinds' numbers.
    static std::span<const ChipKind> All();
    /// The row of this kind, or the row of UNDEFINED if no kind has this number.
    static const ChipKind& Of(ChipType type);

    bool CanLieIn(ChipLayer layer) const { return place.layer == layer || !place.isOnlyOne; }
    bool IsGoal() const { return goalUnits > 0; }
    /// The clip of the first entry of `sounds` that fits this state; can be "".
    const char* SoundIn(int state) const;
};
