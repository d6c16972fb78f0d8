#pragma once

#include "config/store/FileVersionsByGroup.h"
#include "core/Service.h"
#include "core/UpCall.h"
#include "engine/core/Promise.h"

#include <functional>
#include <optional>
#include <vector>

class Drops;
class GameTaskTypes;
class GameTasks;
class Items;
class LevelProbs;
class LevelsData;
class LevelsWinRateSettingsData;
class LocationQuests;
class LocationTutorsData;
class Locations;
class MarathonChests;
class PropellerWeightsData;
class Settings;
class ShopItems;
class SortingData;
class StaticBankItems;
class StaticBankPacks;
class StaticBattlePass;
class StaticCardCollections;
class StaticCups;
class StaticLeagues;
class StaticUserStates;
class StaticWinBonus;
class TimeRewards;
class WheelsData;
class WinRateSectionsData;
struct ModelVersionData;
struct StaticChipCollection;
struct StaticDataResponse;

/// All configuration tables for the player's group, as `Game::Static`. They are read each time the game
/// loads; until then, the pointers to the tables are null.
class StaticData : public Counted {
public:
    static constexpr int DEFAULT_GRP = 1;
    static constexpr const char* GRP_KEY = "grp";
    /// The rules of the file "user_group" never move a player out of this group.
    static constexpr int FIXED_GRP = 99;

    /// Reads the player's group from the device. If the device has none, draws one at random.
    StaticData();
    ~StaticData() override;

    /// Reads the configuration files. Calls `progress` with values from 0 to 1.
    Promise<> GetStaticData(std::function<void(float)> progress = {});
    void Load(StaticDataResponse record);
    /// Reports to the server's log that a step of the loading begins.
    static inline ModelCall<void(const std::string& step)> StepBegins;

    // --- The player's group ---

    /// The player's group. The server may change it during play; the loaded tables are still those of
    /// `LoadedGroup`.
    int Group = DEFAULT_GRP;
    int LoadedGroup() const;

    void UpdateGroup();
    void ChangeGroup(int group);
    /// Moves the player to another group if a rule in the file "user_group" says so.
    void UpdateGroupByStaticRules();

    // --- The tables that were read ---

    FileVersionsByGroup::Versions Versions;
    /// Null if there was no file "model_data" for the player's group.
    std::shared_ptr<::ModelVersionData> ModelVersionData;

    Service<::Settings> Settings;
    Service<::Items> Items;
    Service<::LevelsData> Levels;
    Service<::LocationQuests> Quests;
    Service<::LocationTutorsData> Tutors;
    Service<::Locations> Locations;
    Service<::Drops> Drops;
    Service<::ShopItems> Shop;
    Service<::StaticBankItems> Bank;
    Service<::StaticBankPacks> BankPacks;
    Service<::StaticWinBonus> WinBonus;
    Service<::LevelProbs> LevelProbs;
    Service<::StaticLeagues> StaticLeagues;
    Service<::StaticCups> StaticCups;
    std::vector<StaticChipCollection> StaticChipCollections;
    Service<::WinRateSectionsData> WinRateSections;
    Service<::WheelsData> Wheels;
    Service<::MarathonChests> MarathonChests;
    Service<::StaticBattlePass> BattlePass;
    Service<::SortingData> SortingData;
    Service<::LevelsWinRateSettingsData> LevelsWinRateSettingsData;
    Service<::PropellerWeightsData> PropellerWeightsData;
    Service<::StaticUserStates> StaticUserStates;
    Service<::StaticCardCollections> StaticCardCollections;
    // There are no files for these tables, so they are always null.
    Service<::TimeRewards> TimeRewards;
    Service<::GameTaskTypes> TaskTypes;
    Service<::GameTasks> Tasks;

    /// Finds an entry of a table by its number: StaticData::Find(&StaticData::Items, 12). Null if the table
    /// has no such entry, or isn't loaded.
    template <class Table>
    static auto Find(Service<Table> StaticData::* table, int id) {
        const StaticData* present = Present();
        const Table* entries = present ? (present->*table).Get() : nullptr;
        return entries ? entries->Get(id) : nullptr;
    }

private:
    static const StaticData* Present();
};
