#pragma once

#include <string>
#include <vector>

/// The configuration files that every player group has.
struct StaticDataFileName {
    static constexpr const char *ITEMS = "items", *LEVELS = "levels", *LEVELS_SPLIT = "levels_split",
                                *LOCATIONS = "locations", *QUESTS = "quests", *TUTORS = "tutors",
                                *SETTINGS = "sett", *DROPS = "drops", *SHOP = "shop", *BANK = "bank",
                                *BANK_PACKS = "bank_packs", *WIN_BONUS = "winbonus",
                                *LEVELS_PROBS = "levels_probs", *LEAGUES = "leagues", *CUPS = "cups",
                                *COLLECTIONS = "collections", *WIN_RATE_SECTIONS = "win_rate_sections",
                                *WHEEL = "wheel_levels", *MARATHONE_CHESTS = "three_chests",
                                *BATTLE_PASS = "pass_reward3", *SORTING_DATA = "sorting",
                                *LEVEL_SETTINGS = "level_settings", *PROPELLER_WEIGHTS = "propeller_weights",
                                *USER_STATES = "states", *PROFILE_ITEMS = "profile",
                                *CARD_COLLECTIONS = "card_collections",
                                *CARD_COLLECTION_ITEMS = "card_collection_items";

    /// The texts of the player's language.
    static std::string LANG();
    /// In the order of loading. Levels come from LEVELS_SPLIT only.
    static std::vector<std::string> ALL();
};
