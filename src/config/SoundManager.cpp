#include "config/SoundManager.h"

#include "config/items/Item.h"
#include "core/ChipType.h"
#include "engine/core/Random.h"
#include "engine/sound/SoundDevice.h"

#include <algorithm>
#include <limits>

COMPONENT_FIELDS(SoundManager);

namespace {
using enum ChipType;

/// The clip of a collected chip, for the states from `first` to `last`. "#" stands for 1 or 2 by chance.
struct CollectSound {
    ChipType type;
    const char* clip;
    int first = std::numeric_limits<int>::min();
    int last = std::numeric_limits<int>::max();
};
constexpr int Lowest = std::numeric_limits<int>::min();

// The first row that fits counts.
constexpr CollectSound collectSounds[] = {
    {BLUE, "kx_blue_chip_match"},
    {GREEN, "kx_green_chip_match"},
    {RED, "kx_red_chip_match"},
    {YELLOW, "kx_yellow_chip_match"},
    {PINK, "kx_orange_chip_match"},
    {HORIZONTAL_BOMB, "kx_boost_knife_activated"},
    {VERTICAL_BOMB, "kx_boost_knife_activated"},
    {PROPELLER, "kx_boost_coffee_grinder_activated"},
    {PROPELLER_WITH_TNT, "kx_boost_coffee_grinder_activated"},
    {PROPELLER_WITH_HORIZONTAL_BOMB, "kx_boost_coffee_grinder_activated"},
    {PROPELLER_WITH_VERTICAL_BOMB, "kx_boost_coffee_grinder_activated"},
    {TNT, "kx_boost_tnt_activated"},
    {COOKIE, "kx_cookie_match"},
    {COOKIE_COLORED, "kx_cookie_match"},
    {RICE, "kx_jelly_match", 1, 1},
    {RICE, "kx_jelly_match2"},
    {TOASTER, "kx_toaster_bread_pop_up"},
    {EGG, "kx_egg_match#"},
    {MILK, "kx_milk_mutch"},
    {ICE, "kx_crystal_heart"},
    {DISHWASHER, "kx_dishwasher_door_disappear", 10, 10},
    {DISHWASHER, "kx_cup_mutch#"},
    {BREADSLICER, "kx_baguette_disappear"},
    {SHELF_WITH_JAM, "kx_jam_match#"},
    {CAT, "kx_cat"},
    {OVEN, "kx_oven_condition1_pie_appear", 4, 4},
    {OVEN, "kx_oven_condition2_flame_up", 2, 3},
    {OVEN, "kx_oven_condition3_pie_done", 1, 1},
    {MUFFIN_MONSTER, "kx_eyechip_match"},
    {AVOCADO, "kx_avocado_match_part2", 1, 1},
    {AVOCADO, "kx_avocado_match_part1"},
    {PINK_GENERATOR, "kx_pink_chip_generator"},
    {MONEY, "kx_coin_match"},
    {CASHBOX, "kx_cash_register_match"},
    {HAMSTER, "kx_hamster_fly"},
    {ICE_CREAM_BUCKET, "kx_cream_tiles_appear", Lowest, 0},
    {ICE_CREAM_BUCKET, "kx_cream_appear_in_pail"},
    {ICE_CREAM, "kx_cream_tile_match"},
    {SODA, "kx_soda_explousion", Lowest, 0},
    {SODA, "kx_soda_fill"},
    {MACARON, "kx_macarons_match", Lowest, 0},
    {MACARON, "kx_macarons_disappear"},
    {FRIDGE, "kx_soda_freezer_open", 6, 6},
    {FRIDGE, "kx_soda_freezer_match", Lowest, 0},
    {FRIDGE, "kx_soda_freezer_bottel_fly"},
    {BURGER, "kx_burger_match"},
    {CANDY_SLICER, "kx_candy_cr_match"},
    {PASTRY_GENERATOR, "kx_sauce_generator_step1", 1, 1},
    {PASTRY_GENERATOR, "kx_sauce_generator_step2"},
    {WAFFLE, "kx_waffles_match"},
    {CHOCOLATE_BEAR, "kx_marm_bear_match", Lowest, 0},
    {CHOCOLATE_BEAR, "kx_choco_break"},
    {NUT, "kx_nuts_match", Lowest, 0},
    {NUT, "kx_nuts_break"},
    {SUSHI, "kx_rolls_match", Lowest, 0},
    {SUSHI, "kx_rolls_clo\u0441he_disappear"}, // the c of "cloche" is Cyrillic in the clip's name
    {MIXER_BATTERY, "kx_battery_active"},
    {MIXER, "kx_combine_filling_5", Lowest, 0},
    {MIXER, "kx_combine_filling_4", 1, 1},
    {MIXER, "kx_combine_filling_3", 2, 2},
    {MIXER, "kx_combine_filling_2", 3, 3},
    {MIXER, "kx_combine_filling_1"},
    {CAKE_COLORED, "kx_cake_box_state0", 9},
    {BOMB_FRAGMENT, "kx_fireball_landing", 2, 2},
    {BOMB_FRAGMENT, "kx_energyball_landing"},
};

// The first big explosion would come late, were it decoded when it is heard.
constexpr const char* soundsOfEveryLevel[] = {
    "kx_chip_move",
    "kx_new_chip_landing_3",
    "kx_wrong_chip_move",
    "kx_blue_chip_match",
    "kx_green_chip_match",
    "kx_red_chip_match",
    "kx_yellow_chip_match",
    "kx_orange_chip_match",
    "kx_boost_tnt_activated",
    "kx_boost_knife_activated",
    "kx_boost_coffee_grinder_activated",
    "kx_coffee_grinder_landing",
    "kx_boost_color_bomb_explousion",
    "kx_boost_color_bomb_rays",
    "kx_boost_color_bomb_shoot",
    "kx_color_bomb_appear",
    "kx_boost_tnt_appear",
    "kx_boost_knife_appear",
    "kx_boost_coffee_grinder_appear",
    "kx_boost_appear_1",
    "kx_boost_appear_2",
    "kx_boost_appear_3",
};

const char* OneOfThreeCakeSounds() {
    const float share = Random::Share();
    return share <= 0.33f   ? "kx_cake_box_state1.1"
           : share <= 0.67f ? "kx_cake_box_state1.2"
                            : "kx_cake_box_state1.3";
}
} // namespace

void SoundManager::PrepareForLevel(const std::vector<ChipType>& kinds) const {
    if (IsSoundOff()) return;
    const auto prepare = [](const std::string& clip) {
        SoundDevice::Prepare(AudioClip::Load(GetSoundUrl(clip)));
    };
    for (const char* clip : soundsOfEveryLevel) prepare(clip);
    for (const CollectSound& sound : collectSounds) {
        if (std::ranges::find(kinds, sound.type) == kinds.end()) continue;
        std::string clip = sound.clip;
        const bool isOneOfTwo = clip.back() == '#';
        if (isOneOfTwo) clip.back() = '1';
        prepare(clip);
        if (isOneOfTwo) prepare(clip.replace(clip.size() - 1, 1, "2"));
    }
}

void SoundManager::PlayChipCollectSound(ChipType type, int state) {
    for (const CollectSound& sound : collectSounds) {
        if (sound.type != type || state < sound.first || state > sound.last) continue;
        std::string clip = sound.clip;
        if (clip.back() == '#') clip.back() = Random::Whole(1, 3) == 1 ? '1' : '2';
        return PlaySound(clip);
    }
    if (type == CAKE_COLORED) PlaySound(OneOfThreeCakeSounds());
}

void SoundManager::PlayChipAppearSound(ChipType type, int state) {
    switch (type) {
    case HORIZONTAL_BOMB:
    case VERTICAL_BOMB:
        return PlayBoostKnifeAppearSound();
    case PROPELLER:
        return PlayBoostCoffeeGrinderAppearSound();
    case TNT:
        return PlayTNTAppearSound();
    case LIGHTBALL:
        return PlaySoundLightBombAppear();
    case BOMB_FRAGMENT:
        return PlaySound(state == 2 ? "kx_fireball_flying" : "kx_energyball_flying");
    default:
        return;
    }
}

void SoundManager::PlayBoostKnifeAppearSound() {
    PlaySound("kx_boost_knife_appear");
    PlayBoostAppearSound();
}
void SoundManager::PlayBoostCoffeeGrinderAppearSound() {
    PlaySound("kx_boost_coffee_grinder_appear");
    PlayBoostAppearSound();
}
void SoundManager::PlayTNTAppearSound() {
    PlaySound("kx_boost_tnt_appear");
    PlayBoostAppearSound();
}

void SoundManager::PlayBoostAppearSound() {
    if (_currentBoostAppearIndex > 3) _currentBoostAppearIndex = 1;
    PlaySound("kx_boost_appear_" + std::to_string(_currentBoostAppearIndex++));
}

void SoundManager::PlaySoundBoostActivated(const Item* item) {
    switch (item ? item->BoostType() : BoostType::UNDEFINED) {
    case BoostType::CHIP_REMOVE:
        return PlaySound("kx_boost_scapula_activated");
    case BoostType::ROW_REMOVE:
        return PlaySound("kx_boost_aerator_activated");
    case BoostType::COLUMN_REMOVE:
        return PlaySound("kx_rolling_pin_boost_activated");
    case BoostType::GLOVE:
        return PlaySound("kx_boost_glove_activated");
    default:
        return;
    }
}

void SoundManager::PlaySoundRewards(const Item* item) {
    if (item && item->ModelId == Item::MONEY1) PlaySound("kx_bonus_move_coins_fly");
}

void SoundManager::PlaySoundDropIn(const Item* item) {
    const std::string_view code = item ? item->ModelId : std::string_view();
    PlaySound(code == Item::MONEY1 ? "kx_bonus_move_coins_landing"
              : code == Item::STAR ? "kx_star_landing"
                                   : "kx_star_boost_to_button");
}

void SoundManager::PlaySoundForObjectOnLocation(int id) {
    if (id > 0) PlaySound("gs_obj_appear_" + std::to_string(id));
}
