/*
 * Holds the result of reading one group's configuration: the contents of the files, the versions
 * and, if there is one, the model's version. `StaticDataParser::Parse` promises a shared
 * `StaticDataResponse`, and its private loaders fill a `StaticDataFiles` step by step. Most
 * members of that struct are matched to files through the field table in the source file, while
 * the levels and the texts stand outside it.
 */
#pragma once

#include "config/Settings.h"
#include "config/SortingData.h"
#include "config/bank/ShopItem.h"
#include "config/bank/StaticBankItem.h"
#include "config/bank/StaticBankPack.h"
#include "config/collections/StaticCardCollection.h"
#include "config/collections/StaticCardCollectionItem.h"
#include "config/collections/StaticChipCollection.h"
#include "config/events/MarathonChests.h"
#include "config/events/StaticBattlePass.h"
#include "config/events/StaticLeagues.h"
#include "config/events/StaticWheel.h"
#include "config/groups/StaticUserStates.h"
#include "config/items/Drops.h"
#include "config/items/Items.h"
#include "config/items/StaticProfileItem.h"
#include "config/levels/LevelProbs.h"
#include "config/levels/LevelsData.h"
#include "config/levels/WinRateSections.h"
#include "config/progress/LocationTutorData.h"
#include "config/progress/Locations.h"
#include "config/progress/PropellerWeight.h"
#include "config/progress/StaticWinBonus.h"
#include "config/store/FileVersionsByGroup.h"
#include "config/store/ModelVersionData.h"

/// The contents of all configuration files of one group of players. RECORD_FIELDS gives most members the
/// names of their files.
struct StaticDataFiles {
    ::Items::Map ItemsJson;
    ::Locations::Map Locations;
    ::LocationQuests::Map Quests;
    ::LocationTutorsData::Map Tutors;
    // The leading `::` matters throughout this struct: several members, like this one, bear the
    // name of their type, and within the struct the plain name would mean the member.
    Keep<::Settings> Settings;
    ::Drops::Map Drops;
    ::ShopItems::Map Shop;
    ::StaticBankItems::Map Bank;
    ::StaticBankPacks::Map BankPacks;
    ::StaticWinBonus::Map WinBonus;
    ::LevelProbs::Map LevelProbs;
    ::StaticLeagues::Map Leagues;
    ::StaticCups::Map Cups;
    // A plain list, unlike the maps around it, so a collection has to be looked up by searching or
    // by position.
    std::vector<StaticChipCollection> Collections;
    ::WinRateSectionsData::Map WinRateSections;
    ::WheelsData::Map Wheels;
    ::MarathonChests::Map MarathonChests;
    ::StaticBattlePass::Map StaticBattlePassData;
    ::SortingData::Map SortingData;
    ::LevelsWinRateSettingsData::Map LevelsSettings;
    ::PropellerWeightsData::Map PropellerWeights;
    ::StaticUserStates::Map UserStates;
    ::StaticCollection<StaticProfileItem>::Map ProfileItems;
    ::StaticCardCollections::Map CardCollections;
    ::StaticCollection<StaticCardCollectionItem>::Map CardCollectionItems;

    // Goes with the `RECORD_FIELDS` table in the source file. A new member above needs a `KEY`
    // there as well.
    RECORD(StaticDataFiles);

    // The levels and the texts, whose files have formats of their own.
    LevelsData::Lazy LevelsJsonSplit;
    OrderedMap<std::string, std::string> Localization;
};

struct StaticDataResponse {
    StaticDataFiles Files;
    FileVersionsByGroup::Versions Versions;
    std::optional<ModelVersionData> ModelVersion;
};
