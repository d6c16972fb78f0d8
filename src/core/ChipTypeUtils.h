#pragma once

#include "core/ChipLayer.h"
#include "core/ChipType.h"

#include <array>
#include <span>

/// The colours of chips. A colour has the number of its plain chip.
enum class ChipColor : std::int32_t { UNDEFINED = 0, BLUE = 1, GREEN = 2, RED = 3, YELLOW = 4, PINK = 5 };
ENUM_NAMES(ChipColor, ENUM_NAME(UNDEFINED), ENUM_NAME(BLUE), ENUM_NAME(GREEN), ENUM_NAME(RED),
           ENUM_NAME(YELLOW), ENUM_NAME(PINK));

/// Which kinds belong together by their numbers.
class ChipTypeUtils {
public:
    static constexpr int MIN_COLOR_CHIP = 1;
    static constexpr int MAX_COLOR_CHIP = 5;
    static constexpr int MIN_BLIND_CHIP = 51;
    static constexpr int MAX_BLIND_CHIP = 55;

    /// Every choice among the colours goes through them in this order.
    static constexpr std::array<ChipType, 5> ColorChips{ChipType::BLUE, ChipType::GREEN, ChipType::RED,
                                                        ChipType::YELLOW, ChipType::PINK};

    static constexpr bool IsColor(int chip) { return chip >= MIN_COLOR_CHIP && chip <= MAX_COLOR_CHIP; }
    static constexpr bool IsColor(ChipType chip) { return IsColor(static_cast<int>(chip)); }
    static constexpr bool IsBlind(int chip) { return chip >= MIN_BLIND_CHIP && chip <= MAX_BLIND_CHIP; }
    static constexpr bool IsBlind(ChipType chip) { return IsBlind(static_cast<int>(chip)); }
    /// The bombs that matches make; those that exist only while a pair goes off are not counted.
    static constexpr bool IsBomb(ChipType chip) {
        return chip >= ChipType::HORIZONTAL_BOMB && chip <= ChipType::LIGHTBALL;
    }
    static constexpr ChipType BlindsOf(ChipColor color) {
        return static_cast<ChipType>(static_cast<int>(color) + MIN_BLIND_CHIP - MIN_COLOR_CHIP);
    }

    /// May a level put it there? Most kinds have a usual layer, but may lie in any.
    static bool CanLieIn(ChipType chip, ChipLayer layer);
    /// Can it be what a cell makes when it is empty? Not what needs more room, or more than its kind to be
    /// made.
    static bool CanComeIn(ChipType chip);

    /// What the player can swap, and what a goal may ask for.
    static const std::span<const ChipType> ChipMovableType;
    static const std::span<const ChipType> ChipGoalType;
};
