/*
 * Follows newer static files from the server's answer through parsing and storing by group to the
 * load that uses them. Most tests put in a server that notes the requests and answers when the
 * test resolves its promise, so they decide what happens between question and answer. One uses a
 * real connection to a local server, because the size of an answer matters there.
 */
#include "service/StaticDataUpdater.h"
#include "UserTest.h"
#include "config/store/FileResourcesLoader.h"
#include "engine/data/Preferences.h"
#include "engine/net/LocalServer.h"
#include "net/IServiceProvider.h"
#include "net/Transport.h"
#include "net/operations/UserOperations.h"
#include "net/query/QueryManagerAsync.h"

namespace {
/// The server, as far as files go.
class FileServer : public IServiceProvider {
public:
    Promise<> OnConnect() const override { return connected; }
    // All requests share one answer. Once the test has resolved it, later requests get the same
    // text at once.
    Answer Send(const Operation& operation, bool needLock) override {
        requests.push_back(operation.RequestJson());
        return answer.Then([](const std::string& text) -> std::shared_ptr<BaseResponse> {
            const auto response = std::make_shared<NotJsonResponse>();
            response->ResponseText = text;
            return response;
        });
    }

    void MultiRequest(const Operation&) override {}

    Promise<> connected = Promise<>::Resolved();
    Promise<std::string> answer = Promise<std::string>::Pending();
    std::vector<std::string> requests;
};

class StaticDataUpdaterTest : public UserTest {
protected:
    StaticDataUpdaterTest() {
        Game::ServiceProvider = server;
        Preferences::SetNumber(StaticData::GRP_KEY, 1);
        Game::Static = Make<StaticData>();
    }
    static FileVersionsByGroup& Files(int group = 1) { return FileResourcesLoader::GetGroup(group); }

    const Keep<FileServer> server = Make<FileServer>();
};
} // namespace

TEST_F(StaticDataUpdaterTest, ReadsWhatTheAnswerSays) {
    using Answer = UpdateStaticDataOperation::StaticDataResponse;
    // A line with version and time comes first, then for each file a line with name, version and
    // length, followed by that many letters. The length alone decides where a file ends, so "a\n;"
    // may contain a line break and a semicolon. "Ж🍰!" needs 4: one, two and one.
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
    // Among these are a first line without its end, a missing or negative length, less text than
    // announced, and a letter too many that is then taken for the next file's line. In the last
    // one, a length of 1 would cut a letter that counts twice.
    for (const char* broken : {"", "12;345", "12\n", "a;5\n", "1;2\nx;1\n", "1;2\nx;1;-1\n", "1;2\nx;1;3\nab",
                               "1;2\nx;1;1\nab", "1;2\nx;;1\na", "1;2\nx;1;1\n🍰"})
        EXPECT_THROW(Answer::Parse(broken), std::invalid_argument) << broken;
}

TEST_F(StaticDataUpdaterTest, NewerFilesServeTheNextLoad) {
    const Promise<> update = StaticDataUpdater::Update();
    ASSERT_EQ(server->requests.size(), 1u);
    EXPECT_THAT(server->requests[0], testing::StartsWith(R"({"files":[{"name":"items","ver":1},)"));
    EXPECT_TRUE(StaticDataUpdater::Update().IsResolved()) << "one question is enough";
    EXPECT_EQ(server->requests.size(), 1u);

    // While the files are locked for reading, the answer is held and not written. Otherwise one
    // load could mix former and newer files.
    StaticDataUpdater::LockStaticFiles();
    // The 20 covers the 19 letters of the JSON and the blank after it. The second name would lead
    // out of the group's folder, so nothing may be written for it.
    server->answer.Resolve("7;99\nwinbonus;5;20\n{\"1\":{\"data\":[[]]}} ../user_data;9;1\nx");
    EXPECT_EQ(Files().GetFromFiles("winbonus"), 0) << "the files are being read";
    StaticDataUpdater::UnlockStaticFiles();
    EXPECT_TRUE(update.IsResolved());
    EXPECT_EQ(Files().GetFromFiles("winbonus"), 5);
    EXPECT_FALSE(std::filesystem::exists(folder / "user_data.json"));

    // The stored file is used by this load, not by the data that were already there.
    LoadPackaged();
    EXPECT_EQ(Game::Static->WinBonus->Max(), 1);
    ASSERT_TRUE(Game::Static->ModelVersionData);
    EXPECT_EQ(Game::Static->ModelVersionData->Time, 99);
    EXPECT_EQ(Game::Static->Versions.Get("winbonus"), 5);

    // Each group is asked about once. Forgetting that lets the same group ask again.
    StaticDataUpdater::ForgetCheckedGroups();
    StaticDataUpdater::Update();
    EXPECT_EQ(server->requests.size(), 2u);
    Game::Static->ChangeGroup(0);
    EXPECT_TRUE(StaticDataUpdater::Update().IsResolved()) << "players of no group have no files";
}

TEST_F(StaticDataUpdaterTest, EveryDigitOfAVersionCounts) {
    // A double has steps of 256 at this size, so this version and the one below it would become
    // the same number. They must stay whole numbers all the way from the answer to the file and
    // the next request.
    constexpr std::int64_t version = 1'767'000'000'123'456'789;
    StaticDataUpdater::Update();
    server->answer.Resolve("1767000000123456788;99\nwinbonus;1767000000123456789;2\n{}");
    std::filesystem::copy(folder / "grp_1", folder / "grp_2"); // whose versions nobody has read yet
    EXPECT_EQ(Files(2).LoadJson<ModelVersionData>("model_data")->Version, version - 1);

    using Request = UpdateStaticDataOperation::Request;
    const std::string request = UpdateStaticDataOperation(2).RequestJson();
    EXPECT_THAT(request, testing::HasSubstr(R"({"name":"winbonus","ver":1767000000123456789})"));
    const auto files = ReadJson<Request>(request).Files;
    EXPECT_TRUE(std::ranges::count(files, version, &FileWithVersion::Ver)) << "as a server reads it";
}

TEST_F(StaticDataUpdaterTest, FilesMayBeLargerThanOtherAnswers) {
    struct Wire : NetworkTransport {
        bool Reachable() const override { return true; }
    };
    // 17 << 20 are 17,825,792 letters. Both requests below get this same body, so it is the kind
    // of request that decides whether it is accepted.
    const std::string body = "12;345\n" + std::string(17 << 20, 'x');
    LocalServer web([&](LocalServer::Client& client) {
        client.ReadRequest();
        client.Write("HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: " +
                     std::to_string(body.size()) + "\r\n\r\n" + body);
    });
    Transport::Use(Make<Wire>());
    const auto queries = Make<QueryManagerAsync>();
    queries->Server = web.Address();
    const auto files = queries->RequestPromise(UpdateStaticDataOperation(1));
    const auto other = queries->RequestPromise(OnlineOperation());
    EXPECT_TRUE(PollUntil([&] { return !files.IsPending() && !other.IsPending(); }));
    ASSERT_TRUE(files.IsResolved());
    EXPECT_EQ(files.Get()->ResponseText.size(), body.size());
    EXPECT_TRUE(other.IsRejected());
}

TEST_F(StaticDataUpdaterTest, AFailedDownloadIsWaitedForInVain) {
    const Promise<> update = StaticDataUpdater::Update();
    server->answer.Resolve("nonsense");
    // The promise is neither resolved nor rejected, so whoever waits for it needs a time limit of
    // their own.
    EXPECT_TRUE(update.IsPending());
    EXPECT_TRUE(log->Has("can't be read"));
}
