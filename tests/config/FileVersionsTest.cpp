/*
 * Checks which of two copies of a configuration file is read: the one packaged under
 * assets/Static, or the one stored in the folder of its group. The stored copy wins only with a
 * higher version, and when it turns out to be unusable, the packaged one is read and the stored
 * version is forgotten. Further tests cover groups without packaged files, names that leave the
 * folder, a lack of space and single bad records. The last spoils downloads for the game's own
 * packaged files.
 */
#include "ConfigTest.h"
#include "config/Settings.h"
#include "config/items/Items.h"
#include "config/levels/LevelsData.h"
#include "config/store/FileResourcesLoader.h"
#include "engine/data/OtherAssets.h"
#include "engine/data/Preferences.h"

namespace {
/// A game with packaged files of its own.
class FileVersionsTest : public ConfigTest {
protected:
    FileVersionsTest() { Package("reg_groups", R"({"a":{"id":1,"ver":1},"b":{"id":2,"ver":1}})"); }

    void Package(const std::string& name, std::string_view text) { Write("assets/Static/" + name, text); }
    // The name may contain folders, which are made first. Without the prefix that Package adds,
    // the file is a stored copy.
    void Write(const std::string& name, std::string_view text) {
        const std::string path = folder / (name + ".json");
        Files::MakeFolder(path.substr(0, path.rfind('/')));
        Files::WriteText(path, text);
    }

private:
    // The folder belongs to the base class, so it is there before this member and outlives it.
    const OtherAssets _assets{folder / "assets"};
};

using Numbers = OrderedMap<std::string, int>;
struct Record {
    int value = 0;
    RECORD(Record);
};
RECORD_FIELDS(Record, FIELD(value));
} // namespace

TEST_F(FileVersionsTest, TheNewerCopyIsReadAndABrokenOneGivesWay) {
    struct Case {
        const char* stored; ///< null: missing
        int version;        ///< of the stored copy; the packaged one has 3
        int value;
        int versionAfter;
    };
    // Version 5 beats the packaged 3, while 3 and 2 do not; a copy that merely loses keeps its
    // version. One that should win but is missing, empty, null or broken has it reset to 0, so
    // that it can be fetched again.
    const Case cases[] = {
        {R"({"value":2})", 5, 2, 5},
        {R"({"value":2})", 3, 1, 3},
        {R"({"value":2})", 2, 1, 2},
        {nullptr, 5, 1, 0},
        {"", 5, 1, 0},
        {" \n", 5, 1, 0},
        {"null", 5, 1, 0},
        {R"({"value":2)", 5, 1, 0},
        {"nonsense", 5, 1, 0},
    };
    Package("grp_1/some", R"({"value":1})");
    // All cases share one folder, so each writes both version files anew and replaces or removes
    // the stored copy that the case before it left.
    const auto compare = [&](const Case& each, std::int64_t zero) {
        SCOPED_TRACE(std::string(each.stored ? each.stored : "missing") + " " + std::to_string(zero));
        Engine::Reset();
        Package("grp_1/files_crc", R"({"some":)" + std::to_string(zero + 3) + "}");
        Write("grp_1/files_crc", R"({"some":)" + std::to_string(zero + each.version) + "}");
        if (each.stored)
            Write("grp_1/some", each.stored);
        else
            std::filesystem::remove(folder / "grp_1/some.json");

        auto& store = FileResourcesLoader::GetGroup(1);
        const auto read = store.LoadJson<Numbers>("some");
        ASSERT_TRUE(read);
        EXPECT_EQ(read->Get("value"), each.value);
        // 0 stands for no version at all, so it is not shifted by zero as the others are.
        const std::int64_t after = each.versionAfter ? zero + each.versionAfter : 0;
        EXPECT_EQ(store.GetFromFiles("some"), after);
        EXPECT_EQ(FileVersionsByGroup(1).GetFromFiles("some"), after) << "in the next run";
    };
    // Versions may be this large. Near this number doubles lie 256 apart, so 3 and 5 added to it
    // would become equal if a version passed through a double on its way.
    constexpr std::int64_t nanoseconds = 1'767'000'000'123'456'789;
    for (const Case& each : cases) {
        compare(each, 0);
        compare(each, nanoseconds);
    }
}

TEST_F(FileVersionsTest, LinesOfAnEmptyNewerCopyGiveWayToo) {
    // "\r\n" is one line break, but each "\r" alone is a break too, hence the empty line between
    // "two" and "three".
    Package("grp_1/levels", "one\r\ntwo\r\rthree");
    auto& store = FileResourcesLoader::GetGroup(1);
    EXPECT_THAT(*store.LoadLines("levels"), testing::ElementsAre("one", "two", "", "three"));
    store.SaveFileWithVersion("levels", "four", 5);
    EXPECT_THAT(*store.LoadLines("levels"), testing::ElementsAre("four"));
    store.SaveFileWithVersion("levels", "", 6);
    EXPECT_EQ(store.LoadLines("levels")->size(), 4u);
    EXPECT_EQ(store.GetMax("levels"), 0) << "so that the server is asked for it again";
    EXPECT_FALSE(store.LoadLines("others"));
}

TEST_F(FileVersionsTest, GroupsWithoutPackagedFilesReadThoseOfTheFirst) {
    Package("grp_1/some", R"({"value":1})");
    Package("grp_2/some", R"({"value":2})");
    Package("some", R"({"value":0})");
    for (const auto& [group, value] : std::map<int, int>{{0, 0}, {1, 1}, {2, 2}, {7, 1}})
        EXPECT_EQ(FileResourcesLoader::GetGroup(group).LoadJson<Numbers>("some")->Get("value"), value)
            << group;
    // Group 7 has been reading the files of group 1, but what is saved for it must stay its own.
    FileResourcesLoader::GetGroup(7).SaveFileWithVersion("some", Numbers{{"value", 9}}, 1);
    EXPECT_EQ(FileResourcesLoader::GetGroup(7).LoadJson<Numbers>("some")->Get("value"), 9);
    EXPECT_EQ(FileResourcesLoader::GetGroup(2).LoadJson<Numbers>("some")->Get("value"), 2);
    EXPECT_THAT(FileResourcesLoader::GetSavedGroupsNums(), testing::ElementsAre(7));
}

TEST_F(FileVersionsTest, NamesThatLeadElsewhereAreRefused) {
    auto& player = FileResourcesLoader::NoGroup();
    ASSERT_TRUE(player.SaveJsonString("user_data", "{}"));
    auto& store = FileResourcesLoader::GetGroup(1);
    // From the folder of group 1, the first name would lead to the player's file saved above.
    // Saving ignores such names silently, while GetJsonPath throws.
    for (const char* name : {"../user_data", "/tmp/x", "..", "", "a/b", "a.b", "a b", "sett\n", "x\\y"}) {
        SCOPED_TRACE(name);
        store.SaveFileWithVersion(name, "stolen", 99);
        EXPECT_EQ(store.GetFromFiles(name), 0);
        EXPECT_FALSE(store.LoadText(name));
        EXPECT_THROW(store.GetJsonPath(name), FileError);
    }
    EXPECT_EQ(player.LoadJsonFromFile<Numbers>("user_data"), Numbers());
    EXPECT_EQ(std::filesystem::exists(folder / "grp_1"), false) << "nothing was written at all";
}

TEST_F(FileVersionsTest, WhatFindsNoRoomLeavesFileAndVersionAsTheyWere) {
    auto& store = FileResourcesLoader::GetGroup(1);
    store.SaveFileWithVersion("some", "old", 4);
    Game::Settings = Make<Settings>();
    const std::string big(3'000'000, 'x');
    // The refused attempt comes first, since the second one overwrites "old" and its version 4.
    // c_str() gives both tuples the same type, which the list in braces needs.
    for (const auto& [free, text, version] : {std::tuple(3, "old", 4), std::tuple(4, big.c_str(), 5)}) {
        Files::PretendFreeSpace(free);
        store.SaveFileWithVersion("some", big, 5);
        EXPECT_EQ(store.LoadText("some"), text);
        EXPECT_EQ(store.GetFromFiles("some"), version);
    }
    // Ends the pretence, which is not tied to the fixture and could reach later tests.
    Files::PretendFreeSpace({});
}

TEST_F(FileVersionsTest, ABadRecordIsToldAndTheRestIsRead) {
    Package("grp_1/table", R"({"7":{"value":1},"12":{"value":"many"},"13":{"value":3}})");
    const auto table = FileResourcesLoader::GetGroup(1).LoadJson<OrderedMap<int, Record>>("table");
    ASSERT_TRUE(table);
    EXPECT_EQ(table->Count(), 2u);
    EXPECT_EQ(table->Get(13).value, 3);
    EXPECT_TRUE(log->Has("12.value"));
    EXPECT_THAT(log->lines.back().place, testing::StartsWith("Static/grp_1/table"));
}

using BadDownloadTest = ConfigTest;

// Uses the plain fixture, because FileVersionsTest would put its own assets in place of the
// game's.
TEST_F(BadDownloadTest, GivesWayToThePackagedFileAndLosesItsVersion) {
    const std::pair<const char*, const char*> downloads[] = {
        {"levels_split", "<html><body>Bad Gateway</body></html>"},
        {"levels_split", R"({"id":1,"m":2)"},
        {"levels_split", "{}"},
        {"lang_en", "{}"},
        {"lang_en", R"({"lang":{}})"},
        {"items", R"({"1":{"id":[]}})"},
        {"items", "{}"},
        {"sett", "{}"},
        {"quests", R"({"1":5})"},
    };
    // Has to be above the packaged version: otherwise the download would be left unread and keep
    // its number, and the check for 0 would fail.
    constexpr std::int64_t version = 1'000'000'000'000;
    Preferences::SetNumber(StaticData::GRP_KEY, 1);
    for (const auto& [name, text] : downloads) {
        SCOPED_TRACE(std::string(name) + " " + text);
        FileResourcesLoader::GetGroup(1).SaveFileWithVersion(name, std::string_view(text), version);
        LoadPackaged();
        EXPECT_EQ(FileResourcesLoader::GetGroup(1).GetFromFiles(name), 0);
        EXPECT_TRUE(Game::Static->Levels->Get(1));
        EXPECT_TRUE(StaticData::Find(&StaticData::Items, 1));
        EXPECT_EQ(Game::Localize("ok"), "OK");
    }
}
