/*
 * Ties the members of two records to the keys under which their values are stored. Several keys
 * differ from the members' names, such as "three_chests" for `MarathonChests`, so search for a key
 * here.
 */
#include "config/store/StaticDataResponse.h"

RECORD_FIELDS(ModelVersionData, KEY("ver", Version).As(ExactVersion), KEY("time", Time));
// A member without a `KEY` here isn't part of the record. That holds for `LevelsJsonSplit` and
// `Localization`, which must be filled separately.
RECORD_FIELDS(StaticDataFiles, KEY("items", ItemsJson), KEY("locations", Locations), KEY("quests", Quests),
              KEY("tutors", Tutors), KEY("sett", Settings), KEY("drops", Drops), KEY("shop", Shop),
              KEY("bank", Bank), KEY("bank_packs", BankPacks), KEY("winbonus", WinBonus),
              KEY("levels_probs", LevelProbs), KEY("leagues", Leagues), KEY("cups", Cups),
              KEY("collections", Collections), KEY("win_rate_sections", WinRateSections),
              KEY("wheel_levels", Wheels), KEY("three_chests", MarathonChests),
              KEY("pass_reward3", StaticBattlePassData), KEY("sorting", SortingData),
              KEY("level_settings", LevelsSettings), KEY("propeller_weights", PropellerWeights),
              KEY("states", UserStates), KEY("profile", ProfileItems),
              KEY("card_collections", CardCollections), KEY("card_collection_items", CardCollectionItems));
