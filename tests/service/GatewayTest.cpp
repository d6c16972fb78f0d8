/*
 * Runs the gateway from a game's start to its uploads of journal and profile, against a server
 * inside the same process. A test sets in way how the answers to a named request go wrong, starts
 * with Start or Connect, lets time pass with Engine::RunSeconds and then looks at the files, the
 * accounts and what the server heard. The spoiling has to be set before the request goes out. The
 * lists heard and uploads grow through a whole test, so they are cleared where the part that
 * counts begins.
 */
#include "core/GameLogger.h"
#include "core/Screens.h"
#include "engine/data/DiskSync.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/time/Clock.h"
#include "foundation/Format.h"
#include "net/ServerLogs.h"
#include "net/operations/LevelOperations.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/operations/LogOperations.h"
#include "net/operations/TestOperations.h"
#include "net/operations/UserOperations.h"
#include "net/query/QueryManager.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"
#include "service/JournalUploader.h"
#include "service/LostAccount.h"
#include "service/ProfileUploader.h"
#include "service/SaveChoice.h"
#include "service/local/LocalServiceProvider.h"
#include "standin/StandInTest.h"

#include <csignal>
#include <sys/wait.h>
#include <unistd.h>

namespace {
using testing::ElementsAre;

class GatewayTest : public StandInTest {
protected:
    // Turns every fllogs2 request into one string made of the "n" of its records, in their order.
    // A request with the records a, b and c becomes "abc", so a test can compare batches as words.
    GatewayTest() {
        server->Heard.Add(server, [this](const std::string& what, std::string_view text) {
            if (what != "fllogs2") return;
            std::string& batch = uploads.emplace_back();
            const Json request = Json::Parse(text);
            for (const Json& record : request["logs"].Elements()) batch += record["req"]["data"]["n"].Text();
        });
    }
    /// With the start's own events out of the way.
    void ConnectQuietly() {
        // The ten seconds let the start's events reach the server. Without them those events would
        // mix with the first batch that a test looks at.
        Connect();
        Engine::RunSeconds(10);
        uploads.clear();
    }
    // Makes one record of each letter, so "abcd" is four records and not one.
    static void Log(std::string_view letters) {
        for (const char letter : letters)
            ServerLogs::SendLog("note", Json::Map{{"n", std::string(1, letter)}});
    }
    /// A few hundred of them are too many to be written again each time.
    static std::string LongRecord(int sequence) {
        // With a thousand letters in each, 500 such records fill about half a megabyte.
        return Format(R"({"req":{"seq":{}},"res":"{}"})", sequence, std::string(1000, 'x'));
    }
    /// What a game that started now would find.
    static std::size_t CountOnDisk() {
        // Reads the files through a journal of its own, so the count doesn't depend on what the
        // gateway's journal has in memory.
        Journal journal;
        journal.Read();
        return journal.Count();
    }

    std::vector<std::string> uploads; ///< the letters of each
};
} // namespace

TEST_F(GatewayTest, ANewInstallRegistersOnceAndLogsNoKey) {
    Connect();
    // The order matters: registration and profile come first, because a new install has no account
    // yet. The second start below has one and leaves both out.
    EXPECT_THAT(heard, ElementsAre("reg_guest.php", "get_profile.php", "server", "info_server"));
    EXPECT_EQ(Game::SessionKey, Account().SessionKey);
    const AccountKeys keys = AccountKeys::Current();
    EXPECT_FALSE(log->Has(keys.AuthKey) || log->Has(keys.MobileAuthKey));

    gateway->RequestPromise(UserInfoOperation()); // or it would look for a lost game
    RestartServer();
    heard.clear();
    const auto session = Game::SessionKey;
    // With true the start goes on with the session it finds. With false it gets another number.
    Connect(true);
    EXPECT_THAT(heard, ElementsAre("server", "info_server"));
    EXPECT_EQ(Game::SessionKey, session);
    Connect(false);
    EXPECT_NE(Game::SessionKey, session);
}

// Two answers are useless in different ways: an empty object instead of a registration, and a web
// page where settings were expected. Neither may count as connected, and neither may end the
// attempts.
TEST_F(GatewayTest, ConnectingIsTriedAgainWhileTheDeviceGoesOnAnswering) {
    int windows = 0;
    // The window is answered at once, so it holds nothing up. The count shows that two failed
    // attempts open one window, not two.
    const auto shown =
        Screens::ShowNoConnection.AnswerInstead([&] { return ++windows, Promise<>::Resolved(); });
    way->AnswerOnce("{}", "reg_guest.php");
    way->AnswerOnce("<html>Welcome to our hotel</html>", "server");
    Start();
    Engine::RunSeconds(19.9);
    EXPECT_TRUE(gateway->OnConnect().IsPending());
    // During the attempts the device itself answers what it can, such as the user's data. A
    // request that needs the server fails at once with NoInternetException instead of waiting.
    EXPECT_TRUE(gateway->RequestPromise(UserInfoOperation()).IsResolved());
    EXPECT_TRUE(gateway->RequestPromise(OnlineOperation()).Error().Is<NoInternetException>());
    EXPECT_EQ(windows, 1);
    // This request waits for the connection and is resolved along with it, between 19.9 and 20.9
    // seconds after the start.
    const auto link = gateway->RequestPromise(UpdateLinkOperation(false));
    Engine::RunSeconds(1);
    EXPECT_TRUE(link.IsResolved() && gateway->OnConnect().IsResolved());
    EXPECT_FALSE(Game::IsSskError());
    // The repeated registration must not leave a second install on the server.
    EXPECT_EQ(server->Accounts.Installs.Count(), 1u);
}

TEST_F(GatewayTest, ARefusedAccountEndsAllAsking) {
    way->Once(Mischief::Refusing, "server");
    Start();
    // The attempts of the test above were through within 21 seconds, so thirty would show a
    // further one. The refused request itself isn't in the list.
    Engine::RunSeconds(30);
    EXPECT_TRUE(Game::IsSskError());
    EXPECT_THAT(heard, ElementsAre("reg_guest.php", "get_profile.php", "get_profile.php"));
}

TEST_F(GatewayTest, AServerThatRefusesTheInstallItNamesAgainIsNotAskedWithoutEnd) {
    Connect();
    const AccountKeys keys = AccountKeys::Current();
    // The device gives its account up, and the server then forgets every install. The prepared
    // answer still names the former install and key, so registering again leads back to what
    // get_profile.php refuses.
    ASSERT_TRUE(LostAccount::LeaveBehind());
    server->Accounts.Installs = {};
    way->AnswerOnce(Json(Json::Map{{"muid", keys.MobileUid}, {"mauth_key", keys.MobileAuthKey}}).Print(),
                    "reg_guest.php");
    for (int time = 0; time < 2; ++time) way->Once(Mischief::Refusing, "get_profile.php");
    heard.clear();
    Start();
    Engine::RunSeconds(5);
    // The first registration is answered on the way and isn't heard by the server. A reg_guest.php
    // in the list would therefore be a second one, the beginning of a circle.
    EXPECT_THAT(heard, testing::Not(testing::Contains("reg_guest.php")));
}

TEST_F(GatewayTest, WhatAFormerAccountHasIsAnEarlierStateOnlyOfTheGameThatHasLeftIt) {
    Connect();
    gateway->RequestPromise(UserInfoOperation());
    gateway->Local->AddSaveId();
    const ServerUser former = *gateway->Data()->User;
    ASSERT_TRUE(LostAccount::LeaveBehind());
    EXPECT_TRUE(SaveChoice::IsForerunner(former));
    ServerUser other = former;
    // The copy differs from the former user just in its history. Saving it on the device makes the
    // current game one that doesn't descend from the former account.
    SaveHistory{{"of another game"}}.WriteTo(other);
    gateway->RequestPromise(LocalSaveServerProfileOperation(other, ServerGlobalData(), false));
    EXPECT_FALSE(SaveChoice::IsForerunner(former));
}

TEST_F(GatewayTest, AReplacedGatewayFallsSilent) {
    for (const Mischief mischief : {Mischief::Failing, Mischief::Late}) {
        // Empties the registration data, so that the second round registers anew as the first did.
        Game::User->RegisterData->DataFile = {};
        way->Once(mischief, "reg_guest.php");
        Start();
        Engine::RunSeconds(1);
        // The former gateway still has a registration under way, which fails or comes late. After
        // the reset its outcome must neither replace the new install nor lead to another request.
        gateway->QueryManager->ResetManager();
        Connect();
        const std::string install = AccountKeys::Current().MobileUid;
        Engine::RunSeconds(1); // the new one asks for the lost game
        heard.clear();
        Engine::RunSeconds(30);
        EXPECT_EQ(AccountKeys::Current().MobileUid, install);
        // Each also holds for an empty list: journal uploads are allowed here but not required.
        EXPECT_THAT(heard, testing::Each("fllogs2"));
    }
}

TEST_F(GatewayTest, ALateAnswerToAReplacedGatewayLeavesTheSession) {
    way->Once(Mischief::Late, "info_server");
    Start();
    Engine::RunSeconds(1);
    Connect();
    // Waits until the answer to the first gateway is due, when the second has long been connected.
    Engine::RunSeconds(InProcessTransport::LateSeconds);
    EXPECT_EQ(Game::SessionKey, Account().SessionKey);
    // Two starts have made two sessions. Had the late answer been applied, the game would have
    // gone back to an earlier number than the account's.
    EXPECT_EQ(Account().SessionKey, 2);
}

TEST_F(GatewayTest, TakesTheServersSettingsButNoWeakerAddress) {
    // Each setting is looked up below in a different place: the address, the query manager, the
    // journal and the frame rate. The "fb_delete" shows as a request of its own.
    way->AnswerOnce(
        R"({"server":"https://two.example/","req_timeout":7,"logs_batch":3,"fps":30,"fb_delete":"1"})",
        "server");
    Connect();
    EXPECT_EQ(gateway->Server(), "https://two.example/");
    EXPECT_EQ(gateway->QueryManager->DefaultRequestTimeout, 7);
    EXPECT_EQ(gateway->Journal->MaxLogsPerReq, 3);
    EXPECT_EQ(Clock::FrameRate(), 30);
    EXPECT_THAT(heard, testing::Contains("fb_delete"));

    // An address without encryption isn't taken over, and neither is a batch size of 0, with which
    // no record could ever leave. The size is then 10, not the 3 of the load before.
    way->AnswerOnce(R"({"server":"http://two.example/","logs_batch":0})", "server");
    Connect();
    EXPECT_TRUE(gateway->Server().starts_with("https:"));
    EXPECT_EQ(gateway->Journal->MaxLogsPerReq, 10);
}

TEST_F(GatewayTest, TheServersProfileWaitsForThePlayersModel) {
    way->AnswerOnce(R"({"debug_console":1})", "info_server");
    Connect();
    gateway->RequestPromise(UserInfoOperation());
    EXPECT_FALSE(Game::IsDebugConsole);
    // The answer from info_server has been there since Connect, but it is applied only when the
    // player's model is ready.
    Game::User->Inited.Resolve();
    EXPECT_TRUE(Game::IsDebugConsole);
}

TEST_F(GatewayTest, TheStartWaitsForConfigurationButNotForEver) {
    // Measures in the engine's time how long a fresh start holds the load back, so the test itself
    // doesn't take these seconds.
    const auto secondsWaited = [this] {
        const double start = Clock::Time();
        Start();
        EXPECT_TRUE(Settled(gateway->WaitForLoadOrContinue()).IsResolved());
        return Clock::Time() - start;
    };
    way->SetOnline(false);
    // Offline there is nothing to hope for, and the load goes on after 3 seconds. With a
    // wait_model of 7 and a silent info_server it goes on after 10, which is 7 more.
    EXPECT_NEAR(secondsWaited(), 3, 0.1);

    way->SetOnline(true);
    way->AnswerOnce(R"({"wait_model":7})", "server");
    way->Once(Mischief::Silent, "info_server");
    EXPECT_NEAR(secondsWaited(), 10, 0.1);

    // The note has letters of more than one byte. If the lengths in the answer were counted in
    // bytes on one side only, this file would be cut wrongly and version 50 would not arrive.
    server->NewerFiles["winbonus"] = {50, R"({"1":{"data":[[]],"note":"Ж🍰"}})"};
    EXPECT_LT(secondsWaited(), 0.5);
    LoadPackaged();
    EXPECT_EQ(Game::Static->Versions.Get("winbonus"), 50);
}

TEST_F(GatewayTest, TheJournalGoesInBatchesOnceThePlayerIsQuiet) {
    ConnectQuietly();
    gateway->Journal->MaxLogsPerReq = 3;
    Log("abcd");
    Engine::RunSeconds(3);
    Log("efg");
    // The wait begins anew with each record. Here 6.9 seconds have passed since "abcd" but 3.9
    // since "efg", and nothing has been sent.
    Engine::RunSeconds(3.9);
    EXPECT_TRUE(uploads.empty());
    // The file has all seven records before the first upload, so an end of the game during the
    // wait loses none.
    EXPECT_EQ(Json::Parse(Files::ReadText(folder / "logs.json")).Count(), 7u);
    Engine::RunSeconds(6);
    // Seven records in batches of three make 3, 3 and 1, the oldest first.
    EXPECT_THAT(uploads, ElementsAre("abc", "def", "g"));
    EXPECT_EQ(CountOnDisk(), 0u);
}

TEST_F(GatewayTest, RecordsStayUntilTheyAreAcknowledged) {
    ConnectQuietly();
    // One record is added for each kind of failure, five in all. With LosingAnswer the server has
    // received the batch, but the game can't know that and has to keep it.
    for (const Mischief mischief : {Mischief::Silent, Mischief::Refusing, Mischief::Failing,
                                    Mischief::Garbling, Mischief::LosingAnswer}) {
        way->Once(mischief, "fllogs2");
        Log("a");
        Engine::RunSeconds(30);
    }
    EXPECT_EQ(gateway->Journal->Count(), 5u);
    Log("b");
    // No time has passed since the record was made, so it must have been written within the call
    // and not in a later frame.
    EXPECT_EQ(CountOnDisk(), 6u) << "at any instant";

    Connect();
    gateway->ForceLog();
    Engine::RunSeconds(10);
    // The third batch heard since ConnectQuietly brings the five records of the failed uploads and
    // the new one, in their order. Sending some twice is accepted; losing one isn't.
    EXPECT_EQ(uploads.at(2), "aaaaab");
    EXPECT_EQ(CountOnDisk(), 0u);
}

TEST_F(GatewayTest, TheJournalOutlivesDamageAndAFullDisk) {
    const auto recent = folder / "logs.json.recent";
    // The main file has a 7 between two records. The recent one repeats a record and breaks off
    // within its last line, as after a sudden end.
    Files::WriteText(folder / "logs.json", R"([{"n":1},7,{"n":2}])");
    Files::WriteBytes(recent, "\n{\"n\":2}\n{\"n\":3}\n{\"n\":");
    Journal journal;
    journal.Read();
    journal.Add(R"({"n":4})");
    // 1 and 2 come from the main file and 3 from the recent one. The 7, the second 2 and the half
    // line are dropped, and with the added 4 that makes four.
    EXPECT_EQ(CountOnDisk(), 4u);

    // A save that finds no space must leave both files as they were, or the records would be lost
    // with it. The next one succeeds, joins everything in the main file and deletes the recent
    // one.
    Files::PretendFreeSpace(0);
    journal.Save();
    Files::PretendFreeSpace({});
    EXPECT_EQ(CountOnDisk(), 4u);
    journal.Save();
    EXPECT_EQ(Files::ReadText(folder / "logs.json"), R"([{"n":1},{"n":2},{"n":3},{"n":4}])");
    EXPECT_FALSE(Files::Exists(recent));

    // A main file that breaks off gives what can still be read, here one record. The damaged text
    // is set aside under another name instead of being overwritten.
    Files::WriteText(folder / "logs.json", R"([{"n":1},{"n)");
    EXPECT_EQ(CountOnDisk(), 1u);
    EXPECT_TRUE(Files::Exists(folder / "logs.json.broken"));
}

TEST_F(GatewayTest, WhatWasStruckOutOnAFullDiskStaysOut) {
    const auto coin = [](int sequence) {
        return R"({"req":{"action":"add_items_test","seq":)" + std::to_string(sequence) + R"(},"res":{}})";
    };
    // With 0 the journal is read once on the full disk, with 1 twice. The second reading must not
    // bring back what the first has struck out.
    for (const int reloads : {0, 1}) {
        Journal first;
        first.Clear();
        first.Add(coin(1));
        first.Add(coin(2));

        Files::PretendFreeSpace(0);
        Journal second;
        // The 1 is the last number that the profile knows, so record 2 has no change to go with it
        // and is struck out. The disk can't take the shorter file at this moment.
        for (int load = 0; load <= reloads; ++load) second.Read(1);
        Files::PretendFreeSpace({});
        second.Add(coin(3));

        Journal third;
        third.Read(3);
        // Records 1 and 3 are left. Number 2 isn't above the 3 given here, so it would be back if
        // its removal had been forgotten.
        EXPECT_EQ(third.Count(), 2u) << reloads;
        EXPECT_EQ(Files::ReadText(folder / "logs.json"), "[" + coin(1) + "]") << reloads;
    }
}

// Record 2 is above the 1 that is given to Read. Both names for a level's end must be treated as
// changes to the profile, or the server would learn of a level that the device doesn't have.
TEST_F(GatewayTest, ALevelThatTheProfileLacksIsStruckOutHoweverItsEndWasReported) {
    for (const char* action : {"lvlend", "lvlend_rest"}) {
        Journal first;
        first.Add(Format(R"({"req":{"action":"{}","seq":2},"res":null})", action));
        Journal second;
        second.Read(1);
        EXPECT_EQ(second.Count(), 0u) << action;
    }
}

TEST_F(GatewayTest, WhatTheServerHasOfALongJournalIsNotReadAgain) {
    Journal first;
    for (int sequence = 1; sequence <= 500; ++sequence) first.Add(LongRecord(sequence));
    // Each round removes down to this number and adds one: 500 to 490 and then 491, 491 to 480 and
    // then 481, 481 to 10 and then 11. That covers both small removals and one that takes nearly
    // everything.
    for (const std::size_t left : {490u, 480u, 10u}) {
        first.RemoveOldest(first.Count() - left);
        first.Save();
        first.Add(LongRecord(first.LastSequence() + 1));
        Journal second;
        second.Read();
        // Compares the records themselves, since a journal with the right count could still begin
        // at the wrong one.
        EXPECT_EQ(second.Oldest(left + 1), first.Oldest(left + 1));
        EXPECT_EQ(second.Count(), left + 1);
    }
}

TEST_F(GatewayTest, AnOutdatedNoteOfWhatTheServerHasTakesNoRecordAway) {
    const auto note = folder / "logs.json.gone";
    Journal first;
    for (int sequence = 1; sequence <= 500; ++sequence) first.Add(LongRecord(sequence));
    // Ten of 500 are few, so the long file stays and a note beside it says what is gone. Taking
    // 470 more leaves twenty, the file is written anew and the note is no longer needed.
    first.RemoveOldest(10);
    first.Save();
    const std::string outdated = Files::ReadText(note);
    first.RemoveOldest(470);
    first.Save();
    ASSERT_FALSE(Files::Exists(note));
    Files::WriteText(note, outdated); // the game has ended before it could delete the note
    Journal second;
    second.Read();
    // 500 less 10 less 470 are 20. The note was made for the former file; applied to the new one
    // it could take away records that the server has never had.
    EXPECT_EQ(second.Count(), 20u);
}

TEST_F(GatewayTest, NoNumberIsGivenTwiceAfterASuddenEnd) {
    // The number is read from the operation after the request has been made with it.
    const auto number = [&] {
        const LogOperation operation("event", Json());
        gateway->RequestPromise(operation);
        return operation.RequestObject().Sequence;
    };
    Connect();
    for (const int secondsLeft : {0, 30}) { // the record still waits; it was sent and has left the journal
        const auto last = number();
        Engine::RunSeconds(secondsLeft);
        // Drops the preferences as a sudden end would, so the next start can't rely on a number
        // that was noted there at leisure.
        Preferences::Forget();
        Connect();
        // After 30 seconds the journal no longer has the last record, so its highest number can't
        // be the only source for the next one.
        EXPECT_GT(number(), last) << secondsLeft;
    }
}

TEST_F(GatewayTest, AChangeAndItsRecordOutliveAKillTogetherOrNotAtAll) {
    const auto addCoin = [&] { gateway->RequestPromise(AddItemsTestOperation(ItemCount(1, 1))); };
    // Loads from the disk again and takes the coins less the records of coins. The result stays
    // the same as long as both arrive together: a coin without its record makes it one higher, a
    // record without its coin one lower.
    const auto coinsWithoutRecord = [&] {
        Preferences::Forget();
        Start();
        Journal journal;
        journal.Read();
        const auto records =
            std::ranges::count_if(journal.Oldest(journal.Count()), [](const RawJson& record) {
                return Json::Parse(record.text)["req"]["action"].Text() == "add_items_test";
            });
        return gateway->Data()->GetItems().GetCount(1) - records;
    };
    Start();
    gateway->RequestPromise(UserInfoOperation());
    const auto atFirst = coinsWithoutRecord();

    constexpr int Rounds = 30;
    for (int round = 0; round < Rounds; ++round) {
        gateway->Journal->Stop(); // the files are the other process's now
        const pid_t game = fork();
        ASSERT_GE(game, 0);
        if (game == 0) {
            Start();
            // This coin is added before either end is prepared, so every round leaves at least
            // one. The sum at the end relies on that.
            addCoin();
            if (round % 10 == 0) // between the record and the save
                gateway->Local->Answered.Add(log, [](const auto&...) { raise(SIGKILL); });
            // The alarm comes after 100 microseconds in round 0 and after 3870 in round 29.
            // Nothing handles the signal, so it ends the process wherever the loop happens to be.
            ualarm(static_cast<useconds_t>(100 + round * 130), 0); // ends it somewhere else each time
            // Only a signal ends this loop, so the child never gets back into the test.
            for (;;) addCoin();
        }
        waitpid(game, nullptr, 0);
        ASSERT_EQ(coinsWithoutRecord(), atFirst) << round;
    }
    // Shows that the rounds did something: with no coin saved at all, the comparison above would
    // hold as well.
    EXPECT_GE(gateway->Data()->GetItems().GetCount(1), atFirst + Rounds);
}

TEST_F(GatewayTest, TheServerHearsOfNoChangeThatTheDeviceHasLost) {
    int coinsHeard = 0;
    server->Heard.Add(log, [&](const std::string& what, std::string_view text) {
        const Json request = Json::Parse(text);
        for (const Json& record : request["logs"].Elements())
            coinsHeard += record["req"]["action"].Text() == "add_items_test";
    });
    const auto addCoins = [&] {
        for (int coin = 0; coin < 3; ++coin) gateway->RequestPromise(AddItemsTestOperation(ItemCount(1, 1)));
        Log("a");
    };
    // Starts from what the disk has and sends the journal without waiting for a quiet moment. The
    // coins are read after the upload.
    const auto coinsAtNextStart = [&] {
        Connect();
        gateway->ForceLog();
        Engine::RunSeconds(10);
        return gateway->Data()->GetItems().GetCount(1);
    };
    Connect();
    gateway->RequestPromise(UserInfoOperation());
    const int atFirst = coinsAtNextStart();

    gateway->Journal->Stop(); // the files are the other process's now
    const pid_t game = fork();
    ASSERT_GE(game, 0);
    if (game == 0) {
        Connect();
        Files::PretendFreeSpace(0);
        addCoins();
        Engine::RunSeconds(10);
        // The child has its own copy of coinsHeard, which the parent can't see, so the count goes
        // back as the exit status. _exit also keeps the child from running the rest of the tests.
        _exit(coinsHeard);
    }
    int heardMeanwhile = 0;
    waitpid(game, &heardMeanwhile, 0);
    // The raw status is 0 only after an ordinary exit with code 0, so this also fails if a signal
    // has ended the child.
    EXPECT_EQ(heardMeanwhile, 0);
    EXPECT_EQ(coinsAtNextStart(), atFirst);
    EXPECT_EQ(coinsHeard, 0);
    EXPECT_EQ(uploads.back(), "a") << "statistics need no profile";

    addCoins();
    // Spoils the profile's file and deletes its copy in the preferences, which leaves the backup.
    // That is one coin behind: two of the three are there, and the third one's record must not
    // reach the server.
    Files::WriteText(ProfileStore::PathOf(ProfileStore::DATA_FILE_NAME), "{");
    Preferences::Delete(ProfileStore::DATA_FILE_PLAYER_PREFS);
    EXPECT_EQ(coinsAtNextStart(), atFirst + 2) << "the backup";
    EXPECT_EQ(coinsHeard, 2);
}

TEST_F(GatewayTest, TheJournalFollowsByItselfOnceTheDiskTakesTheProfile) {
    Connect();
    gateway->RequestPromise(UserInfoOperation()); // begins a saved game
    Engine::RunSeconds(10);
    uploads.clear();
    Files::PretendFreeSpace(0);
    gateway->RequestPromise(AddItemsTestOperation(ItemCount(1, 1)));
    Log("a");
    // A minute is far more than the usual quiet time, so it is the unsaved profile that holds the
    // journal back.
    Engine::RunSeconds(60);
    EXPECT_THAT(uploads, ElementsAre());
    Files::PretendFreeSpace({});
    // Nothing new happens after there is space again. The save has to be tried again by itself,
    // and the journal follows.
    Engine::RunSeconds(10);
    EXPECT_THAT(uploads, ElementsAre("a"));
}

TEST_F(GatewayTest, ARecordHasNoKeysAndNothingThatTheServerKnows) {
    Connect();
    const auto answer = ReadJson<LevelEndOperation::Response>(
        R"({"rs":1,"global":{},"user":{"adverts":{"1":{}},"server":{"actions":{"5":{"type":"x"}}}}})");
    const Json record = Json::Parse(Journal::Record(LevelEndOperation({.Level = 3}), answer));
    EXPECT_EQ(record["req"]["lvl"].Integer(), 3);
    EXPECT_EQ(record["res"]["rs"].Integer(), 1);
    EXPECT_TRUE(record["o"].Flag());
    const Json& user = record["res"]["user"];
    // The account's keys are left out, and so are parts that hold nothing, even when the emptiness
    // lies one level deeper, as in "adverts".
    EXPECT_FALSE(record["req"]["uid"] || record["req"]["auth_key"] || record["res"]["global"] ||
                 user["adverts"]);
    // What came from the server's own "actions" is replaced by null, while the name stays in the
    // record.
    EXPECT_EQ(user["server"].Print(), R"({"actions":null})");
}

TEST_F(GatewayTest, NamedActionsSendTheWholeProfile) {
    Connect();
    gateway->RequestPromise(UserInfoOperation());
    gateway->RequestPromise(UserNameOperation({.FirstName = "Rosie"}));
    // Three frames are enough: a named action doesn't wait for a quiet moment as the journal does.
    Engine::RunFrames(3);
    EXPECT_EQ(Account().Name, "Rosie");
    // The action was about the name, but the items have arrived as well.
    EXPECT_TRUE(Account().Profile->Items);
}

TEST_F(GatewayTest, AProfileThatCouldNotBeSentFollowsTheJournal) {
    ConnectQuietly();
    // The first round stays with the same gateway, the second starts anew while offline, so the
    // wish to send must outlive a start. The two names keep the second round from passing on the
    // first one's result.
    for (const bool isStart : {false, true}) {
        way->SetOnline(false);
        if (isStart) Start();
        const std::string name = isStart ? "Rosie" : "Mo";
        gateway->RequestPromise(UserNameOperation({.FirstName = name}));
        Engine::RunSeconds(10);
        way->SetOnline(true);
        Engine::RunSeconds(25);
        // Gives the journal something to send, and the profile that is still owed goes with it.
        Log("a");
        Engine::RunSeconds(10);
        ASSERT_TRUE(Account().Profile);
        EXPECT_EQ(Account().Profile->Info->FirstName, name);
    }
}

TEST_F(GatewayTest, ALongJournalTakesOneProfileAlong) {
    ConnectQuietly();
    // With one record in each request the seven letters need seven requests. The late answer keeps
    // the profile under way during them, and none of them may send it a second time.
    gateway->Journal->MaxLogsPerReq = 1;
    way->SetOnline(false);
    gateway->RequestPromise(UserNameOperation({.FirstName = "Mo"}));
    Log("abcdef");
    Engine::RunSeconds(10);
    way->SetOnline(true);
    way->Once(Mischief::Late, "profile");
    heard.clear();
    Log("g");
    Engine::RunSeconds(20);
    EXPECT_GT(std::ranges::count(heard, "fllogs2"), 6);
    EXPECT_EQ(std::ranges::count(heard, "profile"), 1);
}

TEST_F(GatewayTest, ALostProfileGoesAgainEverMoreSeldomUntilTheServerHasAnswered) {
    ConnectQuietly();
    // Counts how often the server hears a profile in the twenty minutes after one change.
    const auto reports = [this] {
        heard.clear();
        gateway->RequestPromise(UserNameOperation({.FirstName = "Mo"}));
        Engine::RunSeconds(1200);
        return std::ranges::count(heard, "profile");
    };
    way->Once(Mischief::LosingAnswer, "profile");
    // The server has heard the first one, but its answer was lost, so the game sends it once more
    // and then stops.
    EXPECT_EQ(reports(), 2);
    for (int i = 0; i < 2; ++i) way->Once(Mischief::Refusing, "profile"); // also what follows the journal
    EXPECT_EQ(reports(), 1);
    way->FromNowOn(Mischief::LosingAnswer, "profile");
    // The gaps must grow: one attempt every ten seconds would make about 120 in this time.
    EXPECT_THAT(reports(), testing::AllOf(testing::Ge(6), testing::Le(10)));
}

TEST_F(GatewayTest, AServerThatRefusesEachProfileIsNotAskedWithoutEnd) {
    ConnectQuietly();
    const auto rename = [this] { gateway->RequestPromise(UserNameOperation({.FirstName = "Mo"})); };
    way->FromNowOn(Mischief::Refusing, "profile");
    rename();
    Engine::RunSeconds(1500);
    heard.clear();
    way->Behave();
    Engine::RunSeconds(1500);
    // After lasting refusals the game has given this profile up, even though the server would take
    // it now. Only the next change sends one again.
    EXPECT_EQ(std::ranges::count(heard, "profile"), 0);
    rename();
    Engine::RunSeconds(1);
    EXPECT_EQ(std::ranges::count(heard, "profile"), 1);
}

TEST_F(GatewayTest, AProfileThatIsRefusedAfterALongFailureGoesAgain) {
    ConnectQuietly();
    way->FromNowOn(Mischief::Failing, "profile");
    gateway->RequestPromise(UserNameOperation({.FirstName = "Mo"}));
    // The long failure must not use up the patience for refusals. Had it counted as refusals do,
    // the profile would be given up by the time the server behaves.
    Engine::RunSeconds(1300);
    way->FromNowOn(Mischief::Refusing, "profile");
    Engine::RunSeconds(700);
    way->Behave();
    heard.clear();
    Engine::RunSeconds(700);
    EXPECT_EQ(std::ranges::count(heard, "profile"), 1);
}

TEST_F(GatewayTest, AFailureWhileThePlayerWinsMuchIsNotWaitedForLongerThanItLasted) {
    ConnectQuietly();
    for (const Mischief mischief : {Mischief::Refusing, Mischief::Failing}) {
        way->FromNowOn(mischief, "profile");
        // Twelve changes in 120 seconds, each with an attempt that fails. They must not add up to
        // a longer pause than the failure itself, so one profile has to arrive within the next
        // 120.
        for (int news = 0; news < 12; ++news) {
            gateway->RequestPromise(UserNameOperation({.FirstName = "Mo"}));
            Engine::RunSeconds(10);
        }
        way->Behave();
        heard.clear();
        Engine::RunSeconds(120);
        EXPECT_EQ(std::ranges::count(heard, "profile"), 1);
    }
}

TEST_F(GatewayTest, TimeWithoutANetworkIsNoFailureOfTheServer) {
    ConnectQuietly();
    for (const Mischief mischief : {Mischief::Refusing, Mischief::Failing}) {
        way->FromNowOn(mischief, "profile");
        gateway->RequestPromise(UserNameOperation({.FirstName = "Mo"}));
        Engine::RunSeconds(1);
        way->SetOnline(false);
        // The 1300 seconds offline come after a single second of trouble. If they counted as
        // failure, the next attempt would be far off or given up, and the last ten seconds would
        // stay empty.
        Engine::RunSeconds(1300);
        way->SetOnline(true);
        Engine::RunSeconds(8);
        way->Behave();
        heard.clear();
        Engine::RunSeconds(10);
        EXPECT_EQ(std::ranges::count(heard, "profile"), 1);
    }
}

TEST_F(GatewayTest, ALostProfileKeepsNothingOfALoadThatIsOver) {
    ConnectQuietly();
    Game::User->Inited.Resolve();
    way->FromNowOn(Mischief::LosingAnswer, "profile");
    gateway->RequestPromise(UserNameOperation({.FirstName = "Mo"}));
    Engine::RunSeconds(1);
    const Ref<ProfileUploader> former = gateway->Profile.Get();
    Start();
    Engine::RunSeconds(30);
    // The reference doesn't keep the uploader alive and is false once that is gone. A waiting
    // repetition that still held it would show here.
    EXPECT_FALSE(former);
}

TEST_F(GatewayTest, ALostProfileDoesNotGoAgainAsThatOfTheNextAccount) {
    ConnectQuietly();
    way->Once(Mischief::LosingAnswer, "profile");
    gateway->RequestPromise(UserNameOperation({.FirstName = "Mo"}));
    Engine::RunSeconds(1);
    // The repetition is already planned. Clearing has to call it off, or the former profile would
    // go out under the next account.
    gateway->ClearLogs();
    heard.clear();
    Engine::RunSeconds(10);
    EXPECT_TRUE(heard.empty());
}

TEST_F(GatewayTest, ADeletedAccountLeavesNoJournal) {
    ConnectQuietly();
    Log("ab");
    gateway->RequestPromise(DeleteProfileLocalOperation());
    // Records made after the deletion are dropped too, not just those that were waiting.
    Log("c");
    Engine::RunSeconds(10);
    EXPECT_FALSE(gateway->IsValid());
    EXPECT_TRUE(uploads.empty());
    EXPECT_EQ(CountOnDisk(), 0u);
}

/// After a power cut the device would have an earlier game than the server, as if another had been played on.
TEST_F(GatewayTest, TheServerNeverKnowsMoreThanTheDisk) {
    Clock::Reset(); // in made-up time the disk takes none
    Connect();
    gateway->RequestPromise(UserInfoOperation());
    Engine::RunSeconds(10);
    DiskSync::PretendSlowness(std::chrono::milliseconds(100));
    // Hides the fixture's member of the same name: this one counts profiles, not batches of the
    // journal.
    int uploads = 0;
    server->Heard.Add(server, [&](const std::string& what, std::string_view) {
        if (what != "profile") return;
        ++uploads;
        EXPECT_FALSE(DiskSync::IsBusy()) << "at upload " << uploads;
    });
    for (const bool isAhead : {false, true}) {
        int frames = 0;
        gateway->RequestPromise(UserNameOperation({.FirstName = isAhead ? "Robin" : "Kim"}));
        // Sending ahead may skip other waiting, but not the wait for the disk.
        if (isAhead) gateway->Profile->SendAhead();
        // The limit ends the test if no profile is ever sent.
        for (const int before = uploads; uploads == before && frames < 1'000'000; ++frames) Engine::Frame();
        // The write takes 100 milliseconds. Many frames must pass meanwhile; a frame that stood
        // still for the disk would bring the upload after just a few.
        if (!isAhead) EXPECT_GT(frames, 10) << "a frame has waited for the disk";
        Engine::RunSeconds(1);
    }
    EXPECT_GE(uploads, 2);
    DiskSync::PretendSlowness({});
}
