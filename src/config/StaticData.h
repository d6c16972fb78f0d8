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

/// The configuration of the player's group: every table of it, for as long as the game runs. It is made anew
/// when the game loads again. The tables are there once it is loaded; until then they test false.
class StaticData : public Counted {
public:
    static constexpr int DEFAULT_GRP = 1;
    static constexpr const char* GRP_KEY = "grp";
    /// Players of this group stay in it, whatever the rules say.
    static constexpr int FIXED_GRP = 99;

    /// Reads the player's group, or draws one for a new player.
    StaticData();
    ~StaticData() override;

    /// Reads all files. `progress` hears shares from 0 to 1.
    Promise<> GetStaticData(std::function<void(float)> progress = {});
    void Load(StaticDataResponse record);
    /// Hears which step begins.
    static inline ModelCall<void(const std::string& step)> StepBegins;

    // --- The player's group ---

    /// It may change while the game runs; the tables stay those of LoadedGroup.
    int Group = DEFAULT_GRP;
    int LoadedGroup() const;

    void UpdateGroup();
    void ChangeGroup(int group);
    /// The rules may move players as they go on.
    void UpdateGroupByStaticRules();

    // --- What was read ---

    FileVersionsByGroup::Versions Versions;
    std::shared_ptr<::ModelVersionData> ModelVersionData; ///< null when nothing was ever downloaded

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
    // No file feeds these; they stay empty.
    Service<::TimeRewards> TimeRewards;
    Service<::GameTaskTypes> TaskTypes;
    Service<::GameTasks> Tasks;

    /// An entry of a table of the present configuration: StaticData::Find(&StaticData::Items, 12). Null when
    /// either is missing.
    template <class Table>
    static auto Find(Service<Table> StaticData::* table, int id) {
        const StaticData* present = Present();
        const Table* entries = present ? (present->*table).Get() : nullptr;
        return entries ? entries->Get(id) : nullptr;
    }

private:
    static const StaticData* Present();
};
