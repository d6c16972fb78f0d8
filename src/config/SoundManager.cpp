/*
 * Turns game events into clip names and hands these to `PlaySound`. Before a level,
 * `PrepareForLevel` loads and decodes a fixed list plus the clips of the level's chips.
 * `PlayChipCollectSound` later takes its clip from `ChipKind` too, so both must treat a '#' at the
 * end of a name alike. The appear sounds of knife, coffee grinder and TNT all end in
 * `PlayBoostAppearSound` and share its counter.
 */
#include "config/SoundManager.h"

#include "config/items/Item.h"
#include "core/ChipKinds.h"
#include "core/ChipType.h"
#include "engine/core/Random.h"
#include "engine/sound/SoundDevice.h"

COMPONENT_FIELDS(SoundManager);

namespace {
// Sounds that are decoded at the start of each level, so that they later play without a delay.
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

// A share up to 0.33 gives the first clip and one up to 0.67 the second, so 0.5 plays
// "kx_cake_box_state1.2".
const char* OneOfThreeCakeSounds() {
    const float share = Random::Share();
    return share <= 0.33f   ? "kx_cake_box_state1.1"
           : share <= 0.67f ? "kx_cake_box_state1.2"
                            : "kx_cake_box_state1.3";
}
} // namespace

void SoundManager::PrepareForLevel(const std::vector<ChipType>& kinds) const {
    // With the sound off, nothing is loaded or decoded for the level.
    if (IsSoundOff()) return;
    const auto prepare = [](const std::string& clip) {
        SoundDevice::Prepare(AudioClip::Load(GetSoundUrl(clip)));
    };
    for (const char* clip : soundsOfEveryLevel) prepare(clip);
    for (const ChipType kind : kinds)
        for (const ChipKind::Sound& sound : ChipKind::Of(kind).sounds) {
            // A copy, because the last character is overwritten below and the chip's table must
            // keep its '#'.
            std::string clip = sound.clip;
            // `back()` needs at least one character, so empty names must be skipped first.
            if (clip.empty()) continue;
            // A name that ends in '#' stands for two clips: "a#" means "a1" and "a2". Both are
            // prepared, since the choice falls only when the sound is played.
            const bool isOneOfTwo = clip.back() == '#';
            if (isOneOfTwo) clip.back() = '1';
            prepare(clip);
            if (isOneOfTwo) prepare(clip.replace(clip.size() - 1, 1, "2"));
        }
}

void SoundManager::PlayChipCollectSound(ChipType type, int state) {
    std::string clip = ChipKind::Of(type).SoundIn(state);
    // `ends_with` is false for an empty name, so `back()` is reached only when there is a
    // character to replace.
    if (clip.ends_with('#')) clip.back() = Random::Whole(1, 3) == 1 ? '1' : '2';
    if (!clip.empty()) return PlaySound(clip);
    // Reached only if the chip has no clip for this state.
    if (type == ChipType::CAKE_COLORED) PlaySound(OneOfThreeCakeSounds());
}

// `state` matters only for BOMB_FRAGMENT; types without a case make no sound.
void SoundManager::PlayChipAppearSound(ChipType type, int state) {
    using enum ChipType;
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
    // The index goes 1, 2, 3 and is left at 4 after the third clip; the next call then sets it
    // back to 1.
    if (_currentBoostAppearIndex > 3) _currentBoostAppearIndex = 1;
    PlaySound("kx_boost_appear_" + std::to_string(_currentBoostAppearIndex++));
}

void SoundManager::PlaySoundBoostActivated(const Item* item) {
    // A null item counts as UNDEFINED, which has no case here and stays silent.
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
    // The view points into the item's own string, and an empty one replaces the code of a null
    // item, so no further null check is needed.
    const std::string_view code = item ? item->ModelId : std::string_view();
    PlaySound(code == Item::MONEY1 ? "kx_bonus_move_coins_landing"
              : code == Item::STAR ? "kx_star_landing"
                                   : "kx_star_boost_to_button");
}

void SoundManager::PlaySoundForObjectOnLocation(int id) {
    // Id 7 plays "gs_obj_appear_7".
    if (id > 0) PlaySound("gs_obj_appear_" + std::to_string(id));
}
