#include "ConfigTest.h"
#include "config/store/FileResourcesLoader.h"
#include "config/store/StaticDataFileName.h"
#include "core/GameLocalization.h"
#include "engine/data/OtherAssets.h"
#include "engine/data/Preferences.h"
#include "net/IServiceProvider.h"
#include "net/operations/LogOperations.h"
#include "service/StaticDataUpdater.h"

namespace {
using testing::ElementsAre;

/// The server, as far as files go.
class FileServer : public IServiceProvider {
public:
    Promise<> OnConnect() const override { return connected; }
    Answer Send(const Operation& operation, bool needLock) override {
        requests.push_back(operation.RequestJson());
        return answer.Then([](const std::string& text) -> std::shared_ptr<BaseResponse> {
            const auto response = std::make_shared<NotJsonResponse>();
            response->ResponseText = text;
            return response;
        });
    }
    void MultiRequest(const Operation& operation) override {
        const auto& event = operation.RequestAs<LogOperation>();
        steps.push_back(event.Act + " " + event.Data["action"].Text());
    }

    Promise<> connected = Promise<>::Resolved();
    Promise<std::string> answer = Promise<std::string>::Pending();
    std::vector<std::string> requests, steps;
};

class StaticDataTest : public ConfigTest {
protected:
    StaticDataTest() {
        Game::ServiceProvider = server;
        Preferences::SetNumber(StaticData::GRP_KEY, 1);
        Game::Static = Make<StaticData>();
    }
    ~StaticDataTest() override { GameLocalization::Locale = GameLocalization::DEFAULT; }
    static FileVersionsByGroup& Files(int group = 1) { return FileResourcesLoader::GetGroup(group); }

    const Keep<FileServer> server = Make<FileServer>();
};
} // namespace

TEST_F(StaticDataTest, ReadsWhatTheAnswerSays) {
    using Answer = UpdateStaticDataOperation::StaticDataResponse;
    const Answer answer =
        Answer::Parse("12;345;more\nitems;57;2\n{}sett; 12 ;3\r\na\n;lang_ru;3;4\nЖ🍰!items;1;1\nx");
    EXPECT_EQ(answer.ModelData.Version, 12);
    EXPECT_EQ(answer.ModelData.Time, 345);
    ASSERT_EQ(answer.Files.Count(), 3u);
    EXPECT_EQ(answer.Files.Get("items").Data, "{}") << "the first of two";
    EXPECT_EQ(answer.Files.Get("sett").Data, "a\n;");
    EXPECT_EQ(answer.Files.Get("sett").Ver, 12);
    EXPECT_EQ(answer.Files.Get("lang_ru").Data, "Ж🍰!") << "a letter beyond the common ones counts twice";

    EXPECT_TRUE(Answer::Parse("12;345\n").Files.Empty());
    for (const char* broken : {"", "12;345", "12\n", "a;5\n", "1;2\nx;1\n", "1;2\nx;1;-1\n", "1;2\nx;1;3\nab",
                               "1;2\nx;1;1\nab", "1;2\nx;;1\na", "1;2\nx;1;1\n🍰"})
        EXPECT_THROW(Answer::Parse(broken), std::invalid_argument) << broken;
}

TEST_F(StaticDataTest, NewerFilesServeTheNextLoad) {
    const Promise<> update = StaticDataUpdater::Update();
    ASSERT_EQ(server->requests.size(), 1u);
    EXPECT_THAT(server->requests[0], testing::StartsWith(R"({"files":[{"name":"items","ver":1},)"));
    EXPECT_TRUE(StaticDataUpdater::Update().IsResolved()) << "one question is enough";
    EXPECT_EQ(server->requests.size(), 1u);

    StaticDataUpdater::LockStaticFiles();
    server->answer.Resolve("7;99\nwinbonus;5;20\n{\"1\":{\"data\":[[]]}} ../user_data;9;1\nx");
    EXPECT_EQ(Files().GetFromFiles("winbonus"), 0) << "the files are being read";
    StaticDataUpdater::UnlockStaticFiles();
    EXPECT_TRUE(update.IsResolved());
    EXPECT_EQ(Files().GetFromFiles("winbonus"), 5);
    EXPECT_FALSE(std::filesystem::exists(folder / "user_data.json"));

    LoadPackaged();
    EXPECT_EQ(Game::Static->WinBonus->Max(), 1);
    ASSERT_TRUE(Game::Static->ModelVersionData);
    EXPECT_EQ(Game::Static->ModelVersionData->Time, 99);
    EXPECT_EQ(Game::Static->Versions.Get("winbonus"), 5);

    StaticDataUpdater::ForgetCheckedGroups();
    StaticDataUpdater::Update();
    EXPECT_EQ(server->requests.size(), 2u);
    Game::Static->ChangeGroup(0);
    EXPECT_TRUE(StaticDataUpdater::Update().IsResolved()) << "players of no group have no files";
}

TEST_F(StaticDataTest, AFailedDownloadIsWaitedForInVain) {
    const Promise<> update = StaticDataUpdater::Update();
    server->answer.Resolve("nonsense");
    EXPECT_TRUE(update.IsPending());
    EXPECT_TRUE(log->Has("can't be read"));
}

TEST_F(StaticDataTest, WhatAGroupLacksComesFromTheFirst) {
    Preferences::SetNumber(StaticData::GRP_KEY, 2);
    LoadPackaged();
    EXPECT_EQ(Game::Static->LoadedGroup(), 2);
    EXPECT_EQ(Game::Settings->MOUSE_BONUS_LEVEL, 1000000) << "its own settings";
    EXPECT_TRUE(Game::Static->Levels->Get(1));
    EXPECT_TRUE(log->Has("'shop' load failed from group 2, try load from group 1"));
    EXPECT_FALSE(log->Has("'sett' load failed"));
    EXPECT_THAT(server->steps, ElementsAre("ldpr static load start", "ldpr static parse start"));
}

TEST_F(StaticDataTest, ALanguageWithoutTextsIsShownInEnglish) {
    GameLocalization::Locale = "de";
    EXPECT_EQ(StaticDataFileName::ALL().back(), "lang_de");
    LoadPackaged();
    EXPECT_EQ(Game::Localize("ok"), "OK");
}

TEST_F(StaticDataTest, OnlyWithoutAnyTextTheLoadFails) {
    const OtherAssets none(folder / "nothing");
    EXPECT_TRUE(Game::Static->GetStaticData().IsRejected());
    EXPECT_TRUE(StaticDataUpdater::WaitUnlockStaticFiles().IsResolved()) << "downloads may go on";

    Files().SaveFileWithVersion("lang_en", R"({"lang":{"ok":"Fine"}})", 1);
    Files().SaveFileWithVersion("levels_split", "{\"id\":1}\n \n[]\n{\"id\":2}\n{\"id\":1,\"m\":6}", 1);
    EXPECT_TRUE(Game::Static->GetStaticData().IsResolved());
    EXPECT_EQ(Game::Localize("ok"), "Fine");
    EXPECT_EQ(Game::Static->Levels->Count(), 2u);
    EXPECT_EQ(Game::Static->Levels->Get(1)->Move, 6);
    EXPECT_EQ(Game::Static->LoadedGroup(), 0);
    EXPECT_EQ(Game::Static->SortingData->GetByType("cafe"), nullptr);
}
