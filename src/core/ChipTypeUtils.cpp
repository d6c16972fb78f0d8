#include "core/ChipTypeUtils.h"

#include <algorithm>

namespace {
using enum ChipType;

constexpr ChipType movable[] = {BLUE,
                                GREEN,
                                RED,
                                YELLOW,
                                PINK,
                                HORIZONTAL_BOMB,
                                VERTICAL_BOMB,
                                PROPELLER,
                                TNT,
                                LIGHTBALL,
                                COOKIE,
                                EGG,
                                MILK,
                                CAT,
                                MUFFIN_MONSTER,
                                AVOCADO,
                                MONEY,
                                HAMSTER,
                                BURGER,
                                PASTRY_GENERATOR,
                                WAFFLE,
                                NUT};
constexpr ChipType goals[] = {BLUE,
                              GREEN,
                              RED,
                              YELLOW,
                              PINK,
                              COOKIE,
                              RICE,
                              TOASTER,
                              EGG,
                              MILK,
                              ICE,
                              DISHWASHER,
                              BREADSLICER,
                              SHELF_WITH_JAM,
                              CAT,
                              OVEN,
                              MUFFIN_MONSTER,
                              AVOCADO,
                              RICE_BEAR,
                              PASTRY,
                              MONEY,
                              COOKIE_COLORED,
                              HIDDEN_OBJECT,
                              HAMSTER,
                              ICE_CREAM_BUCKET,
                              ICE_CREAM,
                              SODA,
                              MACARON,
                              PLATE,
                              FRIDGE,
                              BURGER,
                              CANDY_SLICER,
                              CAT_BOX,
                              PASTRY_GENERATOR,
                              WAFFLE,
                              CHOCOLATE_BEAR,
                              NUT,
                              HONEY_BOTTOM,
                              SUSHI,
                              MIXER,
                              CAKE_COLORED};
} // namespace

constinit const std::span<const ChipType> ChipTypeUtils::ChipMovableType = movable;
constinit const std::span<const ChipType> ChipTypeUtils::ChipGoalType = goals;

bool ChipTypeUtils::CanLieIn(ChipType chip, ChipLayer layer) {
    if (IsBlind(chip)) return layer == ChipLayer::TOP;
    switch (chip) {
    case RICE:
    case ICE_CREAM:
    case PLATE_SHELF:
    case HONEY_BOTTOM:
    case SUSHI_CONVEYOR:
        return layer == ChipLayer::BOTTOM;
    case PASTRY:
    case HONEY_TOP:
        return layer == ChipLayer::TOP;
    case HIDDEN_OBJECT:
        return layer == ChipLayer::HIDDEN_BOTTOM;
    case ICE:
        return layer != ChipLayer::HIDDEN_BOTTOM;
    case BOMB_FRAGMENT:
        return false;
    default:
        return layer == ChipLayer::COMMON;
    }
}

bool ChipTypeUtils::CanComeIn(ChipType chip) {
    return std::ranges::find(movable, chip) != std::end(movable) || chip == ICE || chip == ICE_CREAM_BUCKET ||
           chip == MIXER_BATTERY || (chip >= COOKIE_BLUE && chip <= COOKIE_PINK);
}
