/*
 * Carries the parsed configuration files from `StaticDataParser` to `StaticData::Load`.
 * `StaticDataFiles` holds plain rows, mostly as the `Map` type of the table they will fill, and
 * `StaticDataResponse` adds the versions. `Load` moves the rows out and builds the tables from
 * them, so the record serves for one load only. A new file needs a row here and a line in `Load`.
 */
#pragma once

#include "config/Drops.h"
#include "config/FileVersionsByGroup.h"
#include "config/Items.h"
#include "config/LocationTutorData.h"
#include "config/Locations.h"
#include "config/MarathonChests.h"
#include "config/PropellerWeight.h"
#include "config/ShopItem.h"
#include "config/SortingData.h"
#include "config/StaticBankItem.h"
#include "config/StaticBankPack.h"
#include "config/StaticBattlePass.h"
#include "config/StaticCardCollection.h"
#include "config/StaticCardCollectionItem.h"
#include "config/StaticChipCollection.h"
#include "config/StaticLeagues.h"
#include "config/StaticProfileItem.h"
#include "config/StaticUserStates.h"
#include "config/StaticWheel.h"
#include "config/StaticWinBonus.h"
#include "core/Settings.h"
#include "gameplay/level/LevelProbs.h"
#include "gameplay/level/LevelsData.h"
#include "gameplay/level/WinRateSections.h"

/// The server's configuration model, as of the last download.
struct ModelVersionData {
    std::int64_t Version = 0;
    std::int64_t Time = 0;

    RECORD(ModelVersionData);
};

/// Everything that the configuration files of one group say. The rows are named like the files, and each file
/// is read by its row.
struct StaticDataFiles {
    ::Items::Map ItemsJson;
    ::Locations::Map Locations;
    ::LocationQuests::Map Quests;
    ::LocationTutorsData::Map Tutors;
    // Already a finished object: `Load` hands this one to both `StaticData::Settings` and
    // `Game::Settings`.
    Keep<::Settings> Settings;
    ::Drops::Map Drops;
    ::ShopItems::Map Shop;
    ::StaticBankItems::Map Bank;
    ::StaticBankPacks::Map BankPacks;
    ::StaticWinBonus::Map WinBonus;
    ::LevelProbs::Map LevelProbs;
    ::StaticLeagues::Map Leagues;
    ::StaticCups::Map Cups;
    // Has no table class around it; `Load` moves the vector over as it is.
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

    RECORD(StaticDataFiles);

    // These two have forms of their own.
    LevelsData::Lazy LevelsJsonSplit;
    // Goes to `Game::Localization`, if that exists, and isn't kept in `StaticData`.
    OrderedMap<std::string, std::string> Localization;
};

// Passed by value into `Load`, which takes it apart.
struct StaticDataResponse {
    StaticDataFiles Files;
    FileVersionsByGroup::Versions Versions;
    // Empty if there is no model version to report; `StaticData::ModelVersionData` is then null,
    // which also clears the value of an earlier load.
    std::optional<ModelVersionData> ModelVersion;
};
