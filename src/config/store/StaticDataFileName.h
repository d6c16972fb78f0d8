#pragma once

#include <string>
#include <vector>

/// The names of the configuration files. Each group of players can have its own files with these names.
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

    /// The file with the texts in the player's language.
    static std::string LANG();
    /// All configuration files in the order in which they are loaded. LEVELS isn't one of them, because the
    /// levels are read from LEVELS_SPLIT.
    static std::vector<std::string> ALL();
};
