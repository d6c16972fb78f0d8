/*
 * Reads the configuration packaged with the game and checks that nothing is lost, missing or
 * without a text. The first two tests read each file or level line into its records, write it back
 * and compare the two forms. The others load everything through LoadPackaged and then question
 * Game::Static, so they depend on the real data, such as level 30 being hard. ExpectKept does the
 * comparison for tables and allows the written form to hold more than the original.
 */
#include "ConfigTest.h"
#include "config/collections/StaticCardCollection.h"
#include "config/items/Items.h"
#include "config/levels/LevelData.h"
#include "config/levels/LevelDifficulty.h"
#include "config/levels/LevelsData.h"
#include "config/progress/LocationTutorData.h"
#include "config/progress/Locations.h"
#include "config/store/FileResourcesLoader.h"
#include "config/store/StaticDataFileName.h"
#include "config/store/StaticDataResponse.h"
#include "core/GameLocalization.h"
#include "core/Util.h"
#include "engine/data/Folders.h"

using PackagedConfigTest = ConfigTest;

namespace {
// Collects the keys that are whole numbers, in the order in which they stand, and passes over the
// others. Comparing two such lists shows a changed order as well as a lost entry.
std::vector<std::int64_t> Ids(const Json& map) {
    std::vector<std::int64_t> ids;
    for (const auto& [key, value] : map.Members())
        if (std::int64_t id = 0; ParseInteger(key, id)) ids.push_back(id);
    return ids;
}

/// Everything that the first says stands in the second, which may say more. Entries of tables keep their
/// order.
void ExpectKept(const Json& original, const Json& written, const std::string& place) {
    if (original.IsMap()) {
        EXPECT_EQ(Ids(original), Ids(written)) << place;
        for (const auto& [key, value] : original.Members()) {
            // A failed ASSERT leaves this call only, so the caller goes on with its next key and
            // one run can report several losses.
            ASSERT_TRUE(written.Has(key)) << place << "." << key << " is lost";
            ExpectKept(value, written[key], place + "." + key);
        }
    } else if (original.IsList()) {
        // The lengths must agree before the loop, which uses one index for both lists.
        ASSERT_EQ(original.Count(), written.Count()) << place;
        for (std::size_t i = 0; i < original.Count(); ++i)
            ExpectKept(original[i], written[i], place + "." + std::to_string(i));
    } else if (original.Type() == JsonType::Number) {
        // Both sides are narrowed to float, since a fraction such as 0.1 is not the same number as
        // float and as double.
        EXPECT_FLOAT_EQ(static_cast<float>(original.Real()), static_cast<float>(written.Real())) << place;
    } else if (original.Type() == JsonType::Text && written.Type() == JsonType::Number) {
        // A number that the file keeps in quotes may be written without them: "5" and 5 agree when
        // both are taken as text.
        EXPECT_EQ(original.Text(), written.Text()) << place;
    } else {
        EXPECT_EQ(original, written) << place;
    }
}
} // namespace

TEST_F(PackagedConfigTest, EveryFileIsReadAndWrittenWithoutLoss) {
    const FileVersionsByGroup& store = FileResourcesLoader::GetGroup(1);
    int count = 0;
    // The list of fields drives the loop, so a table added to StaticDataFiles is covered without a
    // change here. Each file gets fresh records, which keeps values of one file from hiding a loss
    // in another.
    for (const Field& file : StaticDataFiles::Fields().All()) {
        StaticDataFiles files;
        const auto text =
            Files::ReadText(Folders::Assets() + "/" + store.GetResourcesPath(file.key) + ".json");
        ReadJsonInto(text, file.In(&files), *file.kind, {.file = file.key});
        JsonWriter writer;
        WriteValue(writer, file.In(&files), *file.kind);
        ExpectKept(Json::Parse(text), Json::Parse(writer.TakeResult()), file.key);
        ++count;
    }
    // Ties the list of fields to the list of file names: a name without a field, or a field
    // without a name, makes the sums differ.
    EXPECT_EQ(count + 2, static_cast<int>(StaticDataFileName::ALL().size())) << "beside levels and texts";
    EXPECT_EQ(log->Count(LogKind::Error), 0);
}

TEST_F(PackagedConfigTest, EveryLevelIsReadAndWrittenWithoutLoss) {
    const auto lines = FileResourcesLoader::GetGroup(1).LoadLines(StaticDataFileName::LEVELS_SPLIT);
    for (const std::string& line : *lines) {
        auto level = Make<LevelData>();
        ReadJsonInto(line, level.Get(), kindOf<LevelData>, {});
        // Stricter than ExpectKept: the text must match to the character, including the order of
        // keys and the form of numbers.
        EXPECT_EQ(WriteJson(*level), line);
        // Without clearing the raw grid first, the second comparison could succeed on what was
        // read instead of on what ParseGridListToRaw builds.
        level->GridRaw.clear();
        level->ParseGridListToRaw();
        EXPECT_EQ(WriteJson(*level), line) << "also from its sections";
    }
}

TEST_F(PackagedConfigTest, AllTablesAreThere) {
    LoadPackaged();
    const StaticData& data = *Game::Static;
    EXPECT_EQ(data.Group, 1);
    EXPECT_EQ(data.LoadedGroup(), 1);
    EXPECT_TRUE(data.Levels->Get(static_cast<int>(data.Levels->Count()))) << "a number is left out";
    // Comparing the addresses proves that the second call hands out the same object.
    EXPECT_EQ(data.Levels->Get(1).Get(), data.Levels->Get(1).Get()) << "a level is read once";
    EXPECT_FALSE(data.Levels->Get(1000));
    EXPECT_EQ(data.Versions.Get("items"), 1);
    EXPECT_TRUE(data.Items->Money1() && data.Items->Money1()->IsMoney1());
    EXPECT_TRUE(data.Items->Get(101)->IsProfileItem() && data.Items->Get(201)->IsCardCollection());
    EXPECT_EQ(log->Count(LogKind::Error) + log->Count(LogKind::Warning), 0);
}

TEST_F(PackagedConfigTest, LevelsCountAsHardAsTheConfigurationSays) {
    LoadPackaged();
    const auto hard = Game::Static->Levels->Get(30), first = Game::Static->Levels->Get(1)->Clone();
    EXPECT_TRUE(first->IsTutorLevel() && !hard->IsTutorLevel());
    EXPECT_EQ(hard->GameDifficulty(), LevelDifficulty::Hard);
    // From here the models are told that the player is in a league, for as long as this variable
    // lives. The hard level was asked for its difficulty before and is asked again after; the
    // first level is asked only now.
    const auto league = LevelData::IsPlayerInLeague.AnswerInstead([] { return true; });
    EXPECT_EQ(hard->GameDifficulty(), LevelDifficulty::Hard) << "the player knows it as such";
    EXPECT_EQ(first->GameDifficulty(), LevelDifficulty::Event);
    // The event brings more money than the level's own difficulty would.
    EXPECT_GT(first->GameDifficultyFactors().Money, first->DifficultyFactors().Money);
    EXPECT_EQ(Make<LevelData>()->Difficulty(), LevelDifficulty::Medium) << "a level that nobody knows";
}

TEST_F(PackagedConfigTest, EveryTextThatTheDataAsksForExists) {
    for (const char* language : {"en", "ru"}) {
        // The language has to be set before the load, and data is taken anew after it in each
        // round.
        GameLocalization::Locale = language;
        LoadPackaged();
        const StaticData& data = *Game::Static;
        std::vector<std::string> texts;
        for (const auto& [id, item] : data.Items->All)
            texts.insert(texts.end(), {item->Name(), item->Description()});
        for (const auto& [id, location] : data.Locations->All) texts.push_back(location->Name());
        for (const auto& [id, quest] : data.Quests->All) texts.push_back(quest->Name());
        for (const auto& [id, collection] : data.StaticCardCollections->All)
            texts.push_back(collection->Name());
        for (const auto& [id, lessons] : data.Tutors->All)
            for (const LocationTutorData& step : lessons->Tutors)
                if (!step.Text.empty()) texts.push_back(Utils::Localize(step.Text));
        // A text counts as missing when it is empty or begins with @.
        for (const std::string& text : texts)
            EXPECT_FALSE(text.empty() || text[0] == '@') << language << text;
    }
    // The locale is shared by the whole process. The checks above use EXPECT, which does not leave
    // the test, so this line is reached even after a failed check.
    GameLocalization::Locale = GameLocalization::DEFAULT;
}
