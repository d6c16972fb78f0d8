/*
 * Loads the configuration tables and settles which group of players they are read for. The
 * constructor sees to it that the device has a group stored. `GetStaticData` reads that number
 * back, has the files parsed for it and passes the result to `Load`, which fills the tables. The
 * group methods change only `Group` and the stored number, so a new group reaches the tables with
 * the next `GetStaticData`.
 */
#include "config/StaticData.h"

#include "config/PlayerTraits.h"
#include "config/groups/GroupsProbability.h"
#include "config/groups/StaticUserGroups.h"
#include "config/store/FileResourcesLoader.h"
#include "config/store/StaticDataFileName.h"
#include "config/store/StaticDataParser.h"
#include "config/store/StaticFilesGate.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "engine/data/Preferences.h"

namespace {
// Keeps the static files locked for as long as it lives. It can't be copied, because a copy would
// unlock them a second time.
class Gate {
public:
    Gate() { StaticFilesGate::LockStaticFiles(); }
    ~Gate() { StaticFilesGate::UnlockStaticFiles(); }
    Gate(const Gate&) = delete;
};
} // namespace

StaticData::StaticData() {
    UpdateGroup();
}
// Defined here because the header only declares `StaticChipCollection`, and destroying a vector of
// them needs the full type.
StaticData::~StaticData() = default;

// Lets the `Find` template reach `Game::Static` without the header including core/Game.h.
const StaticData* StaticData::Present() {
    return Game::Static;
}

Promise<> StaticData::GetStaticData(std::function<void(float)> progress) {
    StepBegins("static load start");
    // If no number is stored, this falls back to group 1 and draws nothing.
    Group = Preferences::GetNumber(GRP_KEY, DEFAULT_GRP);
    // Lives in the coroutine's frame, so the lock lasts through the wait for the parser and
    // through `Load`, and ends even if one of them throws.
    const Gate gate;
    const auto parser = Make<StaticDataParser>(StaticDataFileName::ALL(), Group);
    const auto record = co_await parser->Parse(std::move(progress));
    StepBegins("static parse start");
    Load(std::move(*record));
}

// Takes the record by value so that rows can be moved into the tables. A field must not be read
// again after its move.
void StaticData::Load(StaticDataResponse record) {
    StaticDataFiles& files = record.Files;
    Versions = std::move(record.Versions);
    ModelVersionData =
        record.ModelVersion ? std::make_shared<::ModelVersionData>(*record.ModelVersion) : nullptr;
    if (Game::Localization) Game::Localization->Load(files.Localization);

    Settings = files.Settings;
    // Both services get the same settings object, so they agree on the group that was loaded.
    Game::Settings = files.Settings;
    // The items of three files are joined before `Items` is set, so the service never shows a
    // table with only part of them.
    const auto items = Make<::Items>(std::move(files.ItemsJson));
    items->AddItems(files.ProfileItems);
    items->AddItems(files.CardCollectionItems);
    Items = items;
    Levels = Make<::LevelsData>(std::move(files.LevelsJsonSplit));
    Quests = Make<::LocationQuests>(std::move(files.Quests));
    Tutors = Make<::LocationTutorsData>(std::move(files.Tutors));
    Locations = Make<::Locations>(std::move(files.Locations));
    Drops = Make<::Drops>(std::move(files.Drops));
    Shop = Make<::ShopItems>(std::move(files.Shop));
    Bank = Make<::StaticBankItems>(std::move(files.Bank));
    BankPacks = Make<::StaticBankPacks>(std::move(files.BankPacks));
    WinBonus = Make<::StaticWinBonus>(files.WinBonus);
    LevelProbs = Make<::LevelProbs>(std::move(files.LevelProbs));
    StaticLeagues = Make<::StaticLeagues>(std::move(files.Leagues));
    StaticCups = Make<::StaticCups>(std::move(files.Cups));
    StaticChipCollections = std::move(files.Collections);
    WinRateSections = Make<::WinRateSectionsData>(std::move(files.WinRateSections));
    Wheels = Make<::WheelsData>(std::move(files.Wheels));
    MarathonChests = Make<::MarathonChests>(std::move(files.MarathonChests));
    BattlePass = Make<::StaticBattlePass>(std::move(files.StaticBattlePassData));
    SortingData = Make<::SortingData>(std::move(files.SortingData));
    LevelsWinRateSettingsData = Make<::LevelsWinRateSettingsData>(std::move(files.LevelsSettings));
    PropellerWeightsData = Make<::PropellerWeightsData>(std::move(files.PropellerWeights));
    StaticUserStates = Make<::StaticUserStates>(std::move(files.UserStates));
    StaticCardCollections = Make<::StaticCardCollections>(std::move(files.CardCollections));
}

// --- The player's group ---

int StaticData::LoadedGroup() const {
    // 0 means that no settings are loaded yet.
    return Settings ? Settings->Group : 0;
}

void StaticData::UpdateGroup() {
    // -1 marks a device without a group; only then is one drawn. `ChangeGroup` stores it, so later
    // starts keep it.
    Group = Preferences::GetNumber(GRP_KEY, -1);
    if (Group != -1) return;
    auto groups = FileResourcesLoader::NoGroup().LoadJson<GroupsProbability::Map>("reg_groups");
    ChangeGroup(GroupsProbability(std::move(groups).value_or(GroupsProbability::Map())).GetRandomGroup());
}

// Sets both copies, because `GetStaticData` takes the group from the preferences and not from
// `Group`.
void StaticData::ChangeGroup(int group) {
    Group = group;
    Preferences::SetNumber(GRP_KEY, group);
}

void StaticData::UpdateGroupByStaticRules() {
    if (Group == FIXED_GRP) return;
    auto rules = FileResourcesLoader::NoGroup().LoadJson<StaticUserGroups::Map>("user_group");
    // Starts as the current group and is used only if a rule matches. If a rule moves group 1 to
    // 4, "grp" becomes 4 while `LoadedGroup` stays 1 until the next load.
    int next = Group;
    if (rules && StaticUserGroups(std::move(*rules)).TryGetNextGroup(ProfileOnDevice(), Group, next))
        ChangeGroup(next);
}
