/*
 * Checks that the server on the device keeps a player's profile through restarts, damaged copies,
 * a full disk and a kill in mid-commit. Most tests build a server with Begin or Restart, send it
 * operations and then read user_data, user_data_back, user_data_last_session and the preference
 * user_data_prefs. Restart puts a new provider on the files the last one left, so a test can plant
 * copies first and see which of them is loaded. How many saving operations were sent decides what
 * each copy must hold.
 */
#include "engine/data/DiskSync.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "net/operations/ItemOperations.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/operations/LogOperations.h"
#include "net/operations/TestOperations.h"
#include "net/operations/UserOperations.h"
#include "service/local/LocalTest.h"

#include <csignal>
#include <sys/wait.h>
#include <unistd.h>

namespace {
class ServerOfDevice : public LocalTest {
protected:
    // AtLevel(4) gives {"user":{"level_data":{"level_id":4}}}. It serves both as the content of a
    // copy and as the part that Holds looks for in a larger profile.
    static std::string AtLevel(int level) {
        return R"({"user":{"level_data":{"level_id":)" + std::to_string(level) + "}}}";
    }
    // Empty without the file, so a test can tell "not saved" from "saved with no coins".
    static std::optional<std::string> Stored(const char* name) {
        return Files::TryReadText(ProfileStore::PathOf(name));
    }
    /// -1 without that file.
    static std::int64_t CoinsIn(const char* name) {
        return Stored(name) ? Json::Parse(*Stored(name))["user"]["items"]["1"].Integer() : -1;
    }
    // Item 1 is what CoinsIn counts. The operation commits, so each call also moves the saved
    // copies on by one.
    Json AddCoin() { return Send(AddItemsTestOperation(ItemCount(1, 1))); }
    // The new provider is made, and has loaded its profile, before the assignment lets go of the
    // old one.
    void Restart() { server = Make<LocalServiceProvider>(); }
};
} // namespace

// The gift of 500 coins comes with the first UserInfoOperation. The second has no c_items, yet
// still reports a registration, which ends with the next run. The chest rewards in mrthn appear
// after that restart.
TEST_F(ServerOfDevice, MakesANewPlayerOnceAndDrawsTheChestsAtLaterStarts) {
    Restart();
    Send(SettingsSetOperation(Json::Map{{"music", 0}})); // leaves a user without a level
    // A setting alone does not bring a profile without a level onto the disk.
    EXPECT_FALSE(Stored("user_data"));
    EXPECT_TRUE(
        Holds(Send(UserInfoOperation()), R"({"is_local":true,"c_items":{"1":{"c":500,"r":500}},"user":{
        "info":{"register":true},"reg_tm":100000,"level_data":{"level_id":1},"items":{"1":500},"lives":{},
        "locations":{"current":1},"user_state":{"state":"unknown","dif_local":0},"mrthn":null,"server":{},
        "sett":{"music":0,"levels_for_win_rate":15,"win_rate_koef":0.7,"win_rate_koef_2":0.8,"levels_for_calc_koef":15}}})"));
    EXPECT_TRUE(Holds(Send(UserInfoOperation()), R"({"c_items":null,"user":{"info":{"register":true}}})"));

    Restart();
    EXPECT_EQ(LocalServiceProvider::LastSessionTime, Now);
    EXPECT_TRUE(
        Holds(Send(UserInfoOperation()), R"({"user":{"info":{"register":false},"items":{"1":500},"mrthn":{
        "user_reward":[{"cnt":2}],"other_reward":[[{"cnt":1}],[{"cnt":3}]],"point":13,"x":2}}})"));
}

// Three saves hold 1, 2 and 3 coins: the newest has 3, the one before it 2, and the first of this
// run stays at 1.
TEST_F(ServerOfDevice, KeepsTheNewestThePreviousAndTheFirstOfTheRun) {
    Begin();
    AddCoin();
    // Begin saves nothing, so the first save finds no older file to keep as the previous one.
    EXPECT_EQ(CoinsIn("user_data_back"), -1);
    AddCoin();
    AddCoin();
    EXPECT_EQ(CoinsIn("user_data"), 3);
    EXPECT_EQ(CoinsIn("user_data_back"), 2);
    EXPECT_EQ(CoinsIn("user_data_last_session"), 1);
    // The preferences hold the same text as the newest file, not merely an equal profile.
    EXPECT_EQ(Preferences::GetText("user_data_prefs"), Stored("user_data"));
}

TEST_F(ServerOfDevice, KeepsTheLastSaveThatNoPowerCutCanTakeAway) {
    Begin();
    AddCoin();
    // Waits until the save with 1 coin has really reached the disk; from here on it is the one to
    // be kept.
    DiskSync::Finish();
    DiskSync::PretendSlowness(std::chrono::milliseconds(300));
    // This write occupies the slowed disk, so that the saves below cannot be synced while the loop
    // runs.
    Files::WriteText(ProfileStore::PathOf("other"), "keeps the disk busy", Sync::Later);
    DiskSync::Begin();
    // The coins go to 2, 3 and 4, which pushes the save with 1 coin out of user_data and
    // user_data_back. The .safe copy must still have it, as none of the newer ones is known to be
    // on the disk.
    for (int i = 0; i < 3; ++i) AddCoin();
    EXPECT_EQ(Json::Parse(Files::ReadText(ProfileStore::PathOf("user_data") + ".safe"))["user"]["items"]["1"],
              Json(1));
    DiskSync::PretendSlowness({});
    DiskSync::Finish();
}

TEST_F(ServerOfDevice, FallsBackFromCopyToCopy) {
    // The cut text ends inside the key level_data and cannot be parsed. The other one parses, but
    // has a list where items must be a map. Both carry or come from level 9, so taking one by
    // mistake would not pass for another copy.
    const std::string cut = AtLevel(9).substr(0, 20),
                      wrongType = R"({"user":{"items":[],"level_data":{"level_id":9}}})";
    // Copies are tried in the order of the fields. In the third case the newest is well-formed but
    // on level 0, which does not count as a saved game, and the second has the wrong type, so
    // level 2 is loaded.
    const struct {
        std::string newest, previous, firstOfRun, preferences;
        int level;
    } cases[] = {
        {AtLevel(4), AtLevel(3), AtLevel(2), AtLevel(1), 4},
        {cut, AtLevel(3), AtLevel(2), AtLevel(1), 3},
        {AtLevel(0), wrongType, AtLevel(2), AtLevel(1), 2},
        {"", "null", std::string(500, '\0'), AtLevel(1), 1},
        {cut, cut, cut, R"({"user":{"items":{"1":5}}})", 0},
    };
    // A known player without any usable copy is what brings the message about UID 77.
    Preferences::SetText("uid", "77");
    for (const auto& each : cases) {
        SCOPED_TRACE(each.level);
        Files::WriteText(ProfileStore::PathOf("user_data"), each.newest);
        Files::WriteText(ProfileStore::PathOf("user_data_back"), each.previous);
        Files::WriteText(ProfileStore::PathOf("user_data_last_session"), each.firstOfRun);
        Preferences::SetText("user_data_prefs", each.preferences);
        Restart();
        // Level 0 stands for no profile at all; the missing field must read as 0 then.
        EXPECT_EQ(Profile()["user"]["level_data"]["level_id"].Integer(), each.level);
        EXPECT_EQ(log->Has("Was UID 77 but no user data"), each.level == 0);
        // A profile taken from an older copy is written back as the newest. The case that loads
        // level 1 from the preferences is not checked for this.
        if (each.level >= 2) EXPECT_TRUE(Holds(Json::Parse(*Stored("user_data")), AtLevel(each.level)));
    }
    // The last case had a user with items but no level, and nothing of it may remain in memory.
    EXPECT_FALSE(server->Data.User);
}

TEST_F(ServerOfDevice, TellsTheStatisticsWhyThereIsNoSavedGame) {
    // The files exist and parse, but hold no user, which must be reported like a missing save.
    for (const char* name : {"user_data", "user_data_back", "user_data_last_session"})
        Files::WriteText(ProfileStore::PathOf(name), "{}");
    Preferences::SetText("uid", "77");
    // ElementsAre asks for exactly these texts in this order: one for each place searched, then
    // the one that the uid causes.
    EXPECT_THAT(ProfileStore().Load().troubles,
                testing::ElementsAre("No user_data.json data", "No user_data_back.json data",
                                     "No user_data_last_session.json data", "No user_data in user_data_prefs",
                                     "[LocalServiceProvider] Was UID 77 but no user data"));
}

// The greater seq wins, and at equal seq the greater save, wherever the copy lies. A damaged copy
// loses to a whole one even with a greater seq: 9 is passed over for 8. If none is whole, the
// damaged one with the greatest seq is used, so 9 beats 8.
TEST_F(ServerOfDevice, TheLastOperationCountsWhereverItLies) {
    // Both counters stand beside "user", not inside it.
    const auto made = [](int sequence, int save, int level) {
        Json profile = Json::Parse(AtLevel(level));
        profile.Set("seq", sequence);
        profile.Set("save", save);
        return profile.Print();
    };
    const struct {
        const char* name;
        std::string newest, previous, firstOfRun, preferences;
        int level;
        // True in the cases where user_data itself is damaged. Older or empty copies beside a
        // whole newest one are no loss.
        bool hasLosses;
    } cases[] = {
        {"a full disk took the preferences only", made(5, 9, 5), made(4, 8, 4), made(2, 2, 2), made(7, 11, 7),
         7, false},
        {"the same number, saved later", made(5, 9, 5), "", "", made(5, 10, 6), 6, false},
        {"the last session is older", "rubbish", "{}", made(2, 2, 2), made(7, 11, 7), 7, true},
        {"the newest is damaged", R"({"seq":9,"user":{"items":[],"level_data":{"level_id":9}}})",
         made(8, 1, 8), made(2, 2, 2), made(2, 2, 2), 8, true},
        {"none is whole", R"({"seq":9,"user":{"items":[],"level_data":{"level_id":9}}})", "", "",
         R"({"seq":8,"user":{"items":[],"level_data":{"level_id":8}}})", 9, true},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        Files::WriteText(ProfileStore::PathOf("user_data"), each.newest);
        Files::WriteText(ProfileStore::PathOf("user_data_back"), each.previous);
        Files::WriteText(ProfileStore::PathOf("user_data_last_session"), each.firstOfRun);
        Preferences::SetText("user_data_prefs", each.preferences);
        std::filesystem::remove(ProfileStore::PathOf("user_data") + ".safe"); // of the case before
        Restart();
        EXPECT_EQ(server->Data.GetLevelData().LevelId, each.level);
        EXPECT_EQ(server->Data.HasLosses, each.hasLosses);
        EXPECT_TRUE(Holds(Json::Parse(*Stored("user_data")), AtLevel(each.level)));
        // By now user_data has been rewritten, so the flag must come from what was saved and not
        // from a new look at the damage.
        Restart();
        EXPECT_EQ(server->Data.HasLosses, each.hasLosses) << "until somebody has asked the server";
    }
}

TEST_F(ServerOfDevice, WhatARetiredOneHearsLateChangesNothing) {
    Begin();
    AddCoin();
    // This second reference keeps the old provider alive when Restart replaces it.
    const Keep<LocalServiceProvider> retired = server;
    retired->Data.IsAtServer = false;
    Restart();
    // The file now has 2 coins while the retired provider still knows of 1; a save by that one
    // would take a coin away.
    AddCoin();
    const auto saved = Stored("user_data");
    retired->Commit();
    retired->NoteArrival(retired->Gains());
    // The whole text is compared, so even a changed counter would show.
    EXPECT_EQ(Stored("user_data"), saved);
    EXPECT_EQ(Preferences::GetText("user_data_prefs"), saved);
}

TEST_F(ServerOfDevice, TellsOfAFullDiskOnceAndDestroysNothing) {
    Begin();
    AddCoin();
    AddCoin();
    Game::IsLoaded = true;
    int told = 0;
    Game::NoFreeSpace.Add(log, [&] { ++told; });
    // Two additions now fail to be saved, but they count in memory: the second answers with a
    // change of 1 and a total of 4.
    Files::PretendFreeSpace(0);
    AddCoin();
    EXPECT_TRUE(Holds(AddCoin(), R"({"c_items":{"1":{"c":1,"r":4}}})"));
    Files::PretendFreeSpace({});
    EXPECT_EQ(told, 1);
    // The older copies must not be moved on before the new one is written, or a full disk would
    // cost a good save.
    EXPECT_EQ(CoinsIn("user_data"), 2);
    EXPECT_EQ(CoinsIn("user_data_back"), 1);
    AddCoin();
    // The first save with space again includes the two coins that could not be written.
    EXPECT_EQ(CoinsIn("user_data"), 5);
}

// The number is set in the request while it is sent. It continues at 2 after the restart although
// no user_data exists, so it is kept apart from the profile. The advert operation in between takes
// no number.
TEST_F(ServerOfDevice, NumbersJournaledOperationsAcrossRuns) {
    Begin();
    const LogOperation first("a", Json()), second("b", Json());
    Send(first);
    Send(Ask<LocalSaveServerAdOperation>());
    EXPECT_FALSE(Stored("user_data")) << "neither commits";
    Restart();
    Send(second);
    EXPECT_EQ(first.RequestObject().Sequence, 1u);
    EXPECT_EQ(second.RequestObject().Sequence, 2u);
}

TEST_F(ServerOfDevice, LogsNoKeys) {
    Begin();
    const AddMoneyTestOperation operation;
    operation.RequestObject().AuthKey = "sesame";
    Send(operation);
    // Shows that the operation is logged at all; without this the next check would prove nothing.
    EXPECT_TRUE(log->Has("add_money_test"));
    EXPECT_FALSE(log->Has("sesame"));
}

TEST_F(ServerOfDevice, DeletesTheAccountForGood) {
    Begin();
    AddCoin();
    AddCoin();
    // Registration and key must vanish with the profile copies.
    Files::WriteText(ProfileStore::PathOf("register_data"), "{}");
    Preferences::SetText("auth_key", "sesame");
    bool told = false;
    server->UserDataCleared.Add(log, [&] { told = true; });
    Send(DeleteProfileLocalOperation());
    EXPECT_TRUE(Holds(AddCoin(), R"({"rejected":"Can't send"})"));
    // A late commit must not bring the deleted files back.
    server->Commit();
    EXPECT_TRUE(told);
    EXPECT_THAT(Files::List(folder.path), testing::ElementsAre("preferences.json"));
    // The device is the next player's, too.
    const Json device = Json::Parse(Files::ReadText(folder / "preferences.json"))["device"];
    // The device is read from this same file, so the comparison shows that nothing but it and a
    // seq of 0 is left.
    EXPECT_EQ(Files::ReadText(folder / "preferences.json"),
              Json(Json::Map{{"device", device}, {"seq", 0}}).Print());
}

// A child process buys and commits until it is killed, and the parent then loads its files. A
// purchase costs 20 coins and gives 2 of item 10, so after 3 purchases there must be 6 of those
// and 60 coins less.
TEST_F(ServerOfDevice, LosesNothingWhenItIsKilledWhileItCommits) {
    constexpr int Coins = 10000000;
    Begin(R"({"user":{"items":{"1":10000000}}})");
    // The first child needs a saved profile to go on from, as Begin leaves it in memory.
    server->Commit();
    int bought = 0;
    for (int round = 0; round < 40; ++round) {
        int answers[2];
        ASSERT_EQ(pipe(answers), 0);
        const pid_t game = fork();
        ASSERT_GE(game, 0);
        if (game == 0) {
            close(answers[0]);
            // The mark follows the answer, so a purchase that the parent has counted must already
            // be saved.
            do Send(Ask<ItemBuyOperation>(R"({"id":1})"));
            while (write(answers[1], "!", 1) == 1);
            // Leaves without the exit handlers and the rest of the tests, which belong to the
            // parent.
            _exit(1);
        }
        // With its own writing end open the parent would wait forever for the end of the pipe
        // below.
        close(answers[1]);
        char mark;
        // Blocks until the first purchase is answered, so that each kill hits a game that is
        // already committing.
        bought += static_cast<int>(read(answers[0], &mark, 1));
        usleep(static_cast<useconds_t>(round * 97)); // a little further into the next commit each time
        kill(game, SIGKILL);
        // Once the child is gone, no more marks or file changes can come, and counting and loading
        // may begin.
        waitpid(game, nullptr, 0);
        while (read(answers[0], &mark, 1) == 1) ++bought;
        close(answers[0]);

        Restart();
        const int saved = server->Data.GetItems().GetCount(10) / 2;
        // One more is allowed, as the kill may fall between the commit and its mark.
        ASSERT_THAT(saved, testing::AnyOf(bought, bought + 1));
        ASSERT_EQ(server->Data.GetItems().GetCount(1), Coins - 20 * saved);
        // Takes over an unmarked purchase: with 3 marked and 4 saved, the next round must count
        // from 4.
        bought = saved;
    }
    EXPECT_FALSE(log->Has("Loaded data from"));
}
