#pragma once

#include "core/ChipLayer.h"
#include "core/ChipType.h"

#include <array>
#include <span>

/// The colours of chips. Each colour has the same number as its plain chip.
enum class ChipColor : std::int32_t { UNDEFINED = 0, BLUE = 1, GREEN = 2, RED = 3, YELLOW = 4, PINK = 5 };
ENUM_NAMES(ChipColor, ENUM_NAME(UNDEFINED), ENUM_NAME(BLUE), ENUM_NAME(GREEN), ENUM_NAME(RED),
           ENUM_NAME(YELLOW), ENUM_NAME(PINK));

/// Tells to which group a kind of chip belongs, such as the colours, the blinds or the bombs.
class ChipTypeUtils {
public:
    static constexpr int MIN_COLOR_CHIP = 1;
    static constexpr int MAX_COLOR_CHIP = 5;
    static constexpr int MIN_BLIND_CHIP = 51;
    static constexpr int MAX_BLIND_CHIP = 55;

    /// The plain chips of all colours. Random choices depend on their order.
    static constexpr std::array<ChipType, 5> ColorChips{ChipType::BLUE, ChipType::GREEN, ChipType::RED,
                                                        ChipType::YELLOW, ChipType::PINK};

    static constexpr bool IsColor(int chip) { return chip >= MIN_COLOR_CHIP && chip <= MAX_COLOR_CHIP; }
    static constexpr bool IsColor(ChipType chip) { return IsColor(static_cast<int>(chip)); }
    static constexpr bool IsBlind(int chip) { return chip >= MIN_BLIND_CHIP && chip <= MAX_BLIND_CHIP; }
    static constexpr bool IsBlind(ChipType chip) { return IsBlind(static_cast<int>(chip)); }
    /// True for the bombs that a match makes. False for the combined bombs that a swap of two bombs makes.
    static constexpr bool IsBomb(ChipType chip) {
        return chip >= ChipType::HORIZONTAL_BOMB && chip <= ChipType::LIGHTBALL;
    }
    static constexpr ChipType BlindsOf(ChipColor color) {
        return static_cast<ChipType>(static_cast<int>(color) + MIN_BLIND_CHIP - MIN_COLOR_CHIP);
    }

    /// True if a level may put a chip of this kind into this layer. Most kinds may lie in any layer.
    static bool CanLieIn(ChipType chip, ChipLayer layer);
    /// True if a new chip that refills the board can be of this kind.
    static bool CanComeIn(ChipType chip);

    /// The kinds with `Supply::Movable`, and the kinds that a goal can ask for.
    static const std::span<const ChipType> ChipMovableType;
    static const std::span<const ChipType> ChipGoalType;
};
