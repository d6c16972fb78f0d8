/*
 * Names the language file for the current locale and lists the files to load. Both are worked out
 * at each call, so a changed locale shows up in the next list.
 */
#include "config/store/StaticDataFileName.h"

#include "core/GameLocalization.h"

std::string StaticDataFileName::LANG() {
    // The parser recognises this file by its "lang" prefix, so no other configuration file may
    // have a name that starts so.
    return "lang_" + GameLocalization::GetValidLocale();
}

std::vector<std::string> StaticDataFileName::ALL() {
    // A new file must be added here to be loaded, and StaticDataFiles needs a field with the same
    // key, or the parser skips it.
    return {ITEMS,
            LEVELS_SPLIT,
            LOCATIONS,
            QUESTS,
            TUTORS,
            SETTINGS,
            DROPS,
            SHOP,
            BANK,
            BANK_PACKS,
            WIN_BONUS,
            LEVELS_PROBS,
            LEAGUES,
            CUPS,
            COLLECTIONS,
            WIN_RATE_SECTIONS,
            WHEEL,
            MARATHONE_CHESTS,
            BATTLE_PASS,
            SORTING_DATA,
            LEVEL_SETTINGS,
            PROPELLER_WEIGHTS,
            USER_STATES,
            PROFILE_ITEMS,
            CARD_COLLECTIONS,
            CARD_COLLECTION_ITEMS,
            LANG()};
}
