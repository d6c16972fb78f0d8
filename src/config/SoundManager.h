/*
 * Gives each kind of event a named method, so that callers need no clip names. Simple events
 * forward straight to `PlaySound`; those that depend on a chip, an item or a counter are worked
 * out in the source file. Sounds that last, such as the slicers and the level's timer, come as a
 * start and a stop method that name the same clip. `PrepareForLevel` belongs before play begins,
 * once the level's chips are known, because its only effect is to have clips decoded ahead of
 * their first use.
 */
#pragma once

#include "core/ChipTypeForward.h"
#include "core/SoundPlayer.h"

#include <vector>

// A forward declaration is enough, since the methods below only take pointers to items.
class Item;

/// Plays the sounds of the game. Most events that can be heard have a function of their own here.
class SoundManager : public SoundPlayer {
    COMPONENT(SoundManager, SoundPlayer)
public:
    // --- The board ---

    /// Decodes sounds that a level with the chips `kinds` needs, so that they later play without a delay.
    void PrepareForLevel(const std::vector<ChipType>& kinds) const;
    void PlayPlayingFieldAppear() { PlaySound("kx_playing_field_appear"); }
    // This clip is also in the list that `PrepareForLevel` decodes for every level. If the name
    // changes here, it must change there too, or the new clip isn't prepared by that list.
    void PlayNewChipLandingSound() { PlaySound("kx_new_chip_landing_3", 1, 0.5f); }
    void PlaySoundChipMove() { PlaySound("kx_chip_move"); }
    void PlaySoundWrongChipMove() { PlaySound("kx_wrong_chip_move"); }
    void PlaySoundShuffle() { PlaySound("kx_board_shuffled"); }
    // Only some chip types have an appear sound; for the others the call does nothing, so callers
    // needn't check the type.
    void PlayChipAppearSound(ChipType type, int state);
    // The clip comes from the chip's own entry in `ChipKind` for this `state`. CAKE_COLORED falls
    // back to a random one of three clips if that entry names none.
    void PlayChipCollectSound(ChipType type, int state);

    void PlayCakeColoredParticleSound() { PlaySound("kx_cake_box_state2_match_2"); }
    void PlayCakeColoredRoseSound() { PlaySound("kx_cake_box_rose_anim"); }
    void PlayCakeColoredParticleLandSound() { PlaySound("kx_eyechip_match"); }
    // State 0 plays the cat; any other state, even a negative one, plays the macarons.
    void PlayCatBoxCollectSound(int state) { PlaySound(state ? "kx_macarons_match" : "kx_cat"); }
    void PlaySoundBurgerChangeState(bool isOpen) { PlaySound(isOpen ? "kx_burger_open" : "kx_burger_close"); }
    void PlaySoundWaffleChangeState(bool isOpen) { PlaySound("kx_waffles_open"); }
    void PlaySoundHamsterJump() { PlaySound("kx_hamster_move"); }
    void PlaySoundHamsterEat() { PlaySound("kx_hamster_eat"); }
    void PlaySoundSodaDynamitLightsUp() { PlaySound("kx_soda_wick_lights_up"); }
    void PlaySoundBlindsOnChipCollect() { PlaySound("kx_curtain_chip_landing"); }
    void PlayTableClothCollectSound() { PlaySound("kx_tablecloth_full_match"); }
    void PlayTableClothChipArrivalSound() { PlaySound("kx_tablecloth_chip_arrival"); }
    void PlayTableClothChipCompletedSound() { PlaySound("kx_tablecloth_chip_completed"); }
    void PlaySoundMixerBatteryFlyEnd() { PlaySound("kx_battery_combine_charging"); }
    void PlaySoundMixerFlyBubblesEnd() { PlaySound("kx_combine_match"); }
    // Borrows the TNT's clip, so a new sound for the TNT changes this one as well unless the names
    // are separated.
    void PlayColaBottleLandingSound() { PlaySound("kx_boost_tnt_activated"); }
    void PlayBoostCoffeeGrinderLandingSound() { PlaySound("kx_coffee_grinder_landing"); }
    // Starts a loop that `PlaySoundBreadSlicerStop` ends by the same clip name. A caller that
    // starts it must also see to the stop, including when the slicer goes away early.
    void PlaySoundBreadSlicerStart() { PlayLoopSound("kx_baguette_grinds_loop"); }
    void PlaySoundBreadSlicerStop() { StopLoopSound("kx_baguette_grinds_loop"); }
    void PlaySoundCandySlicerStart() { PlayLoopSound("kx_candy_cr_loop"); }
    // Must name the clip that `PlaySoundCandySlicerStart` plays, because the name is all that
    // tells the loops apart here.
    void PlaySoundCandySlicerStop() { StopLoopSound("kx_candy_cr_loop"); }

    // --- Bombs and boosters ---

    void PlayBoostKnifeAppearSound();
    // Like the knife's and the TNT's, this plays two sounds: its own clip and then the next one
    // from `PlayBoostAppearSound`.
    void PlayBoostCoffeeGrinderAppearSound();
    void PlayTNTAppearSound();
    /// Plays the next of three sounds at each call.
    void PlayBoostAppearSound();
    void PlaySoundLightBombAppear() { PlaySound("kx_color_bomb_appear"); }
    // A loop, unlike the other light bomb sounds, so it needs `PlaySoundLightBombEffectStop` when
    // the effect ends.
    void PlaySoundLightBombEffectStart() { PlayLoopSound("kx_boost_color_bomb_shoot"); }
    void PlaySoundLightBombEffectStop() { StopLoopSound("kx_boost_color_bomb_shoot"); }
    void PlaySoundLightBombOneRay() { PlaySound("kx_boost_color_bomb_rays"); }
    // The spelling "explousion" is part of the clip's name and is the same in the list for every
    // level. Correcting it in one place only would make the two differ.
    void PlaySoundLightBombExplosion() { PlaySound("kx_boost_color_bomb_explousion"); }
    // Accepts null. Makes a sound only for the four boost types that have a case in the source
    // file.
    void PlaySoundBoostActivated(const Item* item);
    void PlaySoundBoostGloveSelect() { PlaySound("kx_boost_glove_chip_choice"); }

    // --- The end of a level ---

    void PlaySoundTimerLoopStart() { PlayLoopSound("kx_time_is_running_out_loop"); }
    // Has to be called however the countdown ends, since the start method sets no end for the
    // loop.
    void PlaySoundTimerLoopStop() { StopLoopSound("kx_time_is_running_out_loop"); }
    void PlaySoundFlySuperboom() { PlaySound("kx_remaining_moves_bonus_shoot"); }
    // Shares the superboom's sound by calling its method, so a change there applies to both.
    void PlaySoundFlyStarDrop() { PlaySoundFlySuperboom(); }
    void PlaySoundPerfecto() { PlaySound("kx_jingle_lvl_complete_perfecto"); }
    void PlaySoundPerfectoBonus() { PlaySound("kx_bonus_level_complete"); }
    void PlaySoundWinGame() { PlaySound("kx_star_bravo_window"); }
    void PlaySoundLoseGame() { PlaySound("kx_level_lost"); }
    void PlaySoundWinGameBonus() { PlaySound("kx_bonus_jackpot_window_appear"); }

    // --- Interface, rewards and collections ---

    void PlayBasicButtonClick() { PlaySound("kx_click_1"); }
    void PlayTabClick() { PlaySound("kx_click_2"); }
    void PlayPurchase() { PlaySound("kx_purchase"); }
    /// These two functions do nothing yet, because there are no sounds for them.
    void PlayWindowAppear() {}
    void PlaySoundChatAlarm() {}
    /// Plays sound number `id` when a new object appears in the café. Plays nothing if `id` is 0 or less.
    void PlaySoundForObjectOnLocation(int id);
    /// Plays the sound of a reward that flies off (`PlaySoundRewards`, only for coins) or lands
    /// (`PlaySoundDropIn`).
    void PlaySoundRewards(const Item* item);
    // Coins and stars have landing sounds of their own; any other item, and null, gets the sound
    // of a boost that reaches its button.
    void PlaySoundDropIn(const Item* item);
    void PlaySoundOpenChest() { PlaySound("kx_chest_opening"); }
    void PlaySoundChestIdleStart() { PlayLoopSound("kx_waiting_for_chest_opening_loop"); }
    // Ends the loop of `PlaySoundChestIdleStart`. `PlaySoundOpenChest` doesn't do so itself, so
    // opening a chest takes both calls if the idle loop is running.
    void PlaySoundChestIdleStop() { StopLoopSound("kx_waiting_for_chest_opening_loop"); }
    void PlaySoundCutTheRibbon() { PlaySound("kx_ribbon_cut"); }
    void PlaySoundCollectionBurn() { PlaySound("kx_create_collection_1"); }
    void PlaySoundCollectionLightning() { PlaySound("kx_create_collection_2"); }
    void PlaySoundUnlockCardCollection() { PlaySound("kx_unlock_collections"); }
    void PlaySoundChangeCard() { PlaySound("kx_card_wild_to_normal"); }
    void PlaySoundCardCollectionFly() { PlaySound("kx_cards_appear"); }
    void PlaySoundCardCollectionComplete() { PlaySound("kx_collection_complete"); }

    // --- Events ---

    void PlaySoundRaceDeliveryDrop() { PlaySound("kx_car_reaction"); }
    // The same clip as `PlayCatBoxCollectSound` with state 0.
    void PlaySoundRaceMidnightDrop() { PlaySound("kx_cat"); }
    void PlaySoundRaceTipAppear() { PlaySound("kx_event_plank_appear"); }
    void PlaySoundRaceTipDrop() { PlaySound("kx_event_drop_ui_impact"); }
    void PlaySoundRacePicnicAppear() { PlaySound("kx_plank_mm_appear"); }
    void PlaySoundRacePicnicDrop() { PlaySound("kx_mm_landing"); }
    void PlaySoundRaceMouseAppear() { PlaySound("kx_mouse_plank_appear"); }
    void PlaySoundRaceMouseDrop() { PlaySound("kx_event_mouse_ico_reaction"); }
    void PlaySoundCaribbeanDrop() { PlaySound("kx_ice_axe_to_ico"); }
    void PlaySoundCaribbeanCocktailPartCollect() { PlaySound("kx_cocktail_part_move"); }
    void PlaySoundCaribbeanCocktailPartLanding() { PlaySound("kx_cocktail_part_landing"); }
    void PlaySoundCaribbeanIceCrush() { PlaySound("kx_ice_crush"); }

private:
    // Number of the next "kx_boost_appear_" clip. It is 4 after the third clip and wraps to 1
    // before the next use. Knife, coffee grinder and TNT share it, so boosters that appear in turn
    // sound different.
    int _currentBoostAppearIndex = 1;
};
