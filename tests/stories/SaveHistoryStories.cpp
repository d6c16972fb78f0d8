#include "stories/StoryTest.h"

#include "core/Game.h"
#include "devtools/hand/Competitor.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Preferences.h"
#include "net/IServiceProvider.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/operations/OperationWatch.h"
#include "net/operations/UserOperations.h"
#include "net/records/BaseApiResponse.h"
#include "net/rules/SaveHistory.h"
#include "offers/bank/UserBank.h"
#include "offers/payments/BankPayments.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "standin/InProcessTransport.h"
#include "ui/hud/TutorController.h"
#include "ui/hud/tutorials/StartWindowTutors.h"
#include "ui/windows/menu/account/ChooseSaveWindow.h"

#include <cerrno>
#include <filesystem>

// What a saved game has grown from decides where a lost answer, an old copy or a second device would cost the
// player something, or ask for nothing.

namespace {
class SaveHistoryStory : public StoryTest {
protected:
    static constexpr int Level = 6;
    // Refers to the server's own record, so writing to it changes what the server hands out. It
    // needs a loaded user and an account that exists, as the result of `Find` is dereferenced
    // unchecked.
    StandInAccount& Account() const { return *hand.Server().Accounts.Find(Game::User->Uid()); }
    // Quits the running game first, so that the folder is not changed under it. The level is
    // compared right after the start, before anything is played in the menu.
    void GoOnWith(const char* device, int level) {
        if (hand.IsRunning()) hand.Quit();
        hand.SwitchTo(device);
        hand.Start();
        EXPECT_EQ(Game::User->Level(), level) << device;
        hand.ReachMenu();
        hand.Wait(5);
    }
    /// Both begin with the same game.
    void BeginOnPhoneAndTablet() {
        hand.SkipTo(Level);
        for (const char* device : {"phone", "tablet"}) GoOnWith(device, Level);
    }
    /// Without a connection the phone's player has won a level. The tablet's has come further.
    void PlayOnBoth() {
        BeginOnPhoneAndTablet();
        GoOnWith("phone", Level);
        hand.SetOnline(false);
        hand.PlayLevel();
        hand.Quit();
        hand.SetOnline(true);
        GoOnWith("tablet", Level);
        hand.PlayLevel();
        hand.PlayLevel();
        hand.Wait(5);
    }
    // The name is the same each time; what counts is that a request goes out and the server hears
    // the present state.
    void Upload() {
        Game::ServiceProvider->RequestPromise(UserNameOperation({.FirstName = "Robin"}));
        hand.Wait(2);
    }
    /// Damages this part of the player in every copy of the saved game.
    void Lose(const char* part) {
        // The text stays valid JSON and only this part has the wrong type, so the loader has to
        // notice the damage inside a file that it can read. The game must have been quit, or it
        // could write a whole copy over these.
        Json saved = Json::Parse(Files::ReadText(hand.Folder / "user_data.json"));
        saved.MakeMap()["user"].Set(part, "x");
        for (const char* name : {"user_data.json", "user_data_back.json", "user_data_last_session.json"})
            Files::WriteText(hand.Folder / name, saved.Print(), Sync::Later);
        std::filesystem::remove(hand.Folder / "user_data.json.safe");
        Preferences::SetText("user_data_prefs", saved.Print());
        Preferences::Flush();
    }
    void Keep() {
        hand.Tap("CancelButton");
        // The unloading has to be seen first. Otherwise the old game, still loaded, could pass for
        // the one that has been entered.
        hand.WaitUntil("the reload", [] { return !Game::IsLoaded; });
        hand.WaitUntilEntered();
        hand.ReachMenu();
    }
};
} // namespace

TEST_F(SaveHistoryStory, AnOldCopyOfTheFolderThatWinsALevelReplacesNoGameThatHasGoneOn) {
    namespace fs = std::filesystem;
    hand.SkipTo(Level);
    GoOnWith("phone", Level);
    hand.Quit();
    const std::string folder = hand.Folder.path, copy = folder + ".old";
    const std::string server = StandInServer::UsualFolder();
    fs::copy(folder, copy, fs::copy_options::recursive);
    GoOnWith("phone", Level);
    hand.Give("Money1", 700);
    Upload();
    const int coins = Saved("Money1");
    hand.Quit();

    // The server's folder lies inside the player's, so the copy holds an old server as well. It is
    // replaced by the present one: only the player's files go back in time.
    fs::remove_all(copy + "/stand_in_server");
    fs::rename(server, copy + "/stand_in_server");
    fs::remove_all(folder);
    fs::rename(copy, folder);
    hand.SetOnline(false);
    hand.Start();
    hand.ReachMenu();
    hand.PlayLevel();
    hand.SetOnline(true);
    hand.WaitFor<ChooseSaveWindow>(60);
    // The question shows the server's coins, with the 700 that the old copy never had.
    EXPECT_EQ(hand.TextOf("Saved/Coins"), std::to_string(coins));
}

TEST_F(SaveHistoryStory, APurchaseOnTheTabletComesToTheGameThatThePhoneKeepsInTheSameSecond) {
    PlayOnBoth();
    // `auto` without a reference takes a copy, which stays as it is while the account goes on.
    const auto beforePurchase = Account();
    const UserBankItem* position = UserBank::Position(1);
    Game::User->Bank->Buy(position, Make<ShopMetaPayment>(position));
    hand.Wait(5);
    const auto withPurchase = Account();
    ASSERT_EQ(withPurchase.Profile->Bank->PayCount, 1);
    const auto setBack = [this](const StandInAccount& state) {
        Account().Profile = state.Profile;
        Account().Global = state.Global;
    };
    // The server forgets the purchase before the phone starts, so the first question is about a
    // game without it.
    setBack(beforePurchase);
    Game::GetServerUserInfo(); // which saves the server's state, too
    hand.Wait(1);
    hand.Kill();

    hand.SwitchTo("phone");
    hand.Start();
    hand.WaitFor<ChooseSaveWindow>();
    const int coins = Saved("Money1");
    hand.Server().Heard.Add(log, [&](const std::string& what, std::string_view request) {
        // Puts the purchase back when the phone sends its choice, between the question and the
        // upload. It happens at each such request, not just at the first.
        if (what == "update_link.php" && request.find("need_profile") == request.npos) setBack(withPurchase);
    });
    hand.Tap("CancelButton");
    hand.Wait(5);
    hand.WaitFor<ChooseSaveWindow>(60); // of the game with the purchase
    Keep();
    // The phone's game is kept, and the purchase's 500 coins are added to it. Its level remains 7,
    // not the tablet's 8.
    hand.WaitUntil("the purchase", [&] { return Saved("Money1") >= coins + 500; }, 60);
    hand.Wait(10);
    EXPECT_FALSE(hand.Sees("ChooseSaveWindow"));
    EXPECT_EQ(Account().SavedLevel(), Level + 1);
}

TEST_F(SaveHistoryStory, TheOtherDevicesGameComesWhileATutorialWaitsForItsWindow) {
    hand.SkipTo(9);
    for (const char* device : {"phone", "tablet"}) GoOnWith(device, 9);
    // Both devices have been opened and the tablet is running, so it is the tablet's game in which
    // the tutorial is still to come.
    Game::User->Settings->Set(ChoosePowerUpTutor::KEY, 0);
    GoOnWith("phone", 9);
    hand.Give("Money1", 700);
    Upload();
    const int coins = Saved("Money1");
    hand.Quit();
    hand.SwitchTo("tablet");
    hand.SetOnline(false);
    hand.Start();
    hand.ReachMenu();
    ASSERT_TRUE(Game::TutorController->IsAnyTutorActive());
    hand.SetOnline(true);
    // Without `IsLoaded` the coins could be asked for in the middle of the reload, when there is
    // no game to read.
    hand.WaitUntil("the phone's game", [&] { return Game::IsLoaded && Saved("Money1") == coins; }, 60);
}

TEST_F(SaveHistoryStory, AnUploadWhoseAnswerWasLostIsNoReasonToAsk) {
    BeginOnPhoneAndTablet();
    GoOnWith("phone", Level);
    // The server takes the upload and only its answer is lost, as the check of the saved level
    // shows. The phone is then killed without knowing that it was heard.
    hand.Connection().FromNowOn(Mischief::LosingAnswer, "profile");
    hand.PlayLevel();
    hand.Wait(2);
    ASSERT_EQ(Account().SavedLevel(), Level + 1);
    hand.Kill();
    GoOnWith("tablet", Level + 1);
    hand.PlayLevel();
    hand.Wait(5);
    // The tablet went on from level 7 to 8. The phone must see that as a continuation of its own
    // upload and take it without a question.
    GoOnWith("phone", Level + 2);
    EXPECT_FALSE(hand.Sees("ChooseSaveWindow"));
}

TEST_F(SaveHistoryStory, AFullDiskIsNoReasonToAskAboutThePlayersOnlyGame) {
    Expect("No space left");
    hand.SkipTo(Level);
    GoOnWith("phone", Level);
    hand.SetOnline(false);
    hand.PlayLevel();
    hand.Quit();
    hand.SetOnline(true);
    hand.Launch();
    const auto isOfGame = [](const std::string& path) {
        return path.starts_with(Folders::Persistent() + "/") &&
               !path.starts_with(StandInServer::UsualFolder());
    };
    // Returns an error number, or 0 to let the access pass. Reading `user_data.json` gives 0 and
    // writing it gives ENOSPC. The server's folder is exempt, as the server has to go on storing.
    Files::PretendRefusal([&](const std::string& path, bool isToBeWritten) {
        return isToBeWritten && isOfGame(path) ? ENOSPC : 0;
    });
    for (int start = 0; start < 2; ++start) {
        hand.WaitUntilEntered();
        hand.Wait(20);
        EXPECT_FALSE(hand.Sees("ChooseSaveWindow"));
        EXPECT_EQ(Account().SavedLevel(), Level + 1);
        hand.Kill();
        hand.Launch();
    }
    // The refusal refers to `isOfGame`, a local of this story, so it has to be lifted before the
    // story ends.
    Files::PretendRefusal({});
}

TEST_F(SaveHistoryStory, ALongFailureOfTheServerIsNoReasonToAskAboutThePlayersOnlyGame) {
    hand.SkipTo(Level);
    GoOnWith("phone", Level);
    for (int start = 0; start < 2; ++start) {
        hand.Connection().FromNowOn(Mischief::Failing, "profile");
        // Each round changes the coins, so each failed upload is of another game. Both starts
        // together leave 4 * LeastKept of them unanswered.
        for (std::size_t upload = 0; upload < 2 * SaveHistory::LeastKept; ++upload) {
            hand.Give("Money1", 1);
            Upload();
        }
        hand.Kill();
        hand.Start();
        hand.Wait(5);
        ASSERT_FALSE(hand.Sees("ChooseSaveWindow"));
        hand.ReachMenu();
    }
    const int coins = Saved("Money1");
    // Asked again and again while waiting, so a question that shows up in between is noticed, too.
    const auto isHeard = [&] {
        EXPECT_FALSE(hand.Sees("ChooseSaveWindow"));
        return Account().Profile->Items->GetCount(1) == coins;
    };
    Upload();
    hand.WaitUntil("the server", isHeard, 60);
    // The history must not grow with each failure: of the many saves above, at most 2 * LeastKept
    // may be left.
    EXPECT_LE(SaveHistory::Of(*Game::ServiceProvider->Data()->User).Saves.size(), 2 * SaveHistory::LeastKept);
}

TEST_F(SaveHistoryStory, WhatIsLeftOfADamagedGameReplacesNoWholeOne) {
    Expect("Loaded data from");
    hand.SkipTo(Level);
    GoOnWith("phone", Level);
    hand.Give("Money1", 700);
    Upload();
    const int coins = Saved("Money1");
    hand.Quit();
    Lose("items");
    GoOnWith("phone", Level);
    // The items in the folder are unreadable, so the coins can only come from the server, and the
    // server must still have them afterwards.
    EXPECT_EQ(Saved("Money1"), coins);
    EXPECT_EQ(Account().Profile->Items->GetCount(1), coins);
}

TEST_F(SaveHistoryStory, WhoClosesADamagedGameAtTheQuestionIsAskedAgain) {
    Expect("Loaded data from");
    hand.SkipTo(Level);
    GoOnWith("phone", Level);
    const int coins = Saved("Money1");
    hand.SetOnline(false);
    hand.PlayLevel();
    hand.Quit();
    Lose("card_col");
    hand.SetOnline(true);
    // Killing the game at the question must not count as an answer, neither the first time nor the
    // second.
    for (int start = 0; start < 3; ++start) {
        hand.Start();
        hand.WaitFor<ChooseSaveWindow>(60);
        EXPECT_EQ(hand.TextOf("Saved/Image/Coins"), std::to_string(coins));
        hand.Kill();
    }
}

TEST_F(SaveHistoryStory, AServerThatWasSetBackTakesNoRoundOfTheLeagueUnasked) {
    hand.SkipToEnd();
    Competitor::WaitForRun(hand, "royal");
    hand.Start();
    hand.ReachMenu();
    Competitor::Join("royal");
    Upload();
    const auto backup = Account();
    hand.PlayLevel();
    // Puts 2 * LeastKept uploads between the backup and the device's game, so that the server
    // falls back far behind it.
    for (std::size_t upload = 0; upload < 2 * SaveHistory::LeastKept; ++upload) {
        hand.Give("Money1", 1);
        Upload();
    }
    const int coins = Saved("Money1");
    Account().Profile = backup.Profile;
    Account().Global = backup.Global;
    Game::GetServerUserInfo(); // which saves the server's state, too
    hand.Wait(1);
    hand.Kill();
    hand.Start();
    hand.WaitFor<ChooseSaveWindow>(60);
    // "Here" is the game on this device, with its level and coins; the server's backup has
    // neither.
    EXPECT_EQ(hand.TextOf("Here/Coins"), std::to_string(coins));
}

TEST_F(SaveHistoryStory, AServerThatOnceForgetsToHandOutItsGameKeepsThat) {
    BeginOnPhoneAndTablet();
    hand.PlayLevel();
    hand.Wait(5);
    hand.Quit();
    hand.SwitchTo("phone");
    hand.SetOnline(false);
    hand.Start();
    hand.ReachMenu();
    // Arranged while offline, so it meets the first such request after the connection returns.
    // Later requests get their usual answer, from which the tablet's level 7 has to come.
    hand.Connection().AnswerOnce("{}", "update_link.php");
    hand.SetOnline(true);
    hand.WaitUntil(
        "the tablet's game", [] { return Game::IsLoaded && Game::User->Level() == Level + 1; }, 60);
    EXPECT_EQ(Account().SavedLevel(), Level + 1);
}

TEST_F(SaveHistoryStory, WhoKeepsAGameIsAskedOnceThoughTheOtherDeviceHasUploadedMeanwhile) {
    PlayOnBoth();
    hand.Quit();
    hand.SwitchTo("phone");
    hand.Start();
    hand.WaitFor<ChooseSaveWindow>();
    // Gives the server's game a new save id while the question is open, as an upload from the
    // tablet would.
    Account().AddSaveId();
    Keep();
    const auto isHeard = [&] {
        EXPECT_FALSE(hand.Sees("ChooseSaveWindow"));
        // The server goes from the tablet's level 8 back to 7, the one that the player chose to
        // keep.
        return Account().SavedLevel() == Level + 1;
    };
    hand.WaitUntil("the server", isHeard, 60);
    hand.Wait(10);
    EXPECT_FALSE(hand.Sees("ChooseSaveWindow"));
}

TEST_F(SaveHistoryStory, TwoDevicesThatAreOnlyOpenedByTurnsSeldomFetchTheWholeGame) {
    hand.SkipTo(30);
    int fetched = 0;
    // Adds 1 for an answered fetch of the whole profile and 0 for any other operation.
    Subscription counting = OperationWatch::Answered.Add(log, [&](const Operation& operation, auto&) {
        fetched += operation.Is<LocalSaveServerProfileOperation>();
    });
    for (const char* device : {"phone", "tablet"}) GoOnWith(device, 30);
    // The first visits of both devices are not counted.
    fetched = 0;
    // Eight starts, three hours apart, make a day. Even ones are the phone's, odd ones the
    // tablet's.
    for (int start = 0; start < 8; ++start) {
        hand.Quit();
        hand.Pass(Hand::Hours(3));
        GoOnWith(start % 2 ? "tablet" : "phone", 30);
    }
    counting.End();
    EXPECT_EQ(fetched, 3) << "two offers and the daily present";
}

TEST_F(SaveHistoryStory, TwoCopiesOfAFolderAreOneGameThoughTheServerHadNotHeardOfItsLastLevel) {
    hand.SkipTo(Level);
    GoOnWith("phone", Level);
    hand.SetOnline(false);
    hand.PlayLevel();
    hand.Quit();
    // Copied after an offline win, so both folders are at level 7 while the server still has 6.
    // The copy then reaches 8, which the first phone has to take over unasked.
    hand.SwitchToCopy("new phone");
    hand.SetOnline(true);
    hand.Start();
    hand.ReachMenu();
    hand.PlayLevel();
    hand.Wait(5);
    GoOnWith("phone", Level + 2);
    EXPECT_FALSE(hand.Sees("ChooseSaveWindow"));
}
