#include "stories/Instants.h"
#include "stories/StoryTest.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "config/items/StaticProfileItem.h"
#include "core/Game.h"
#include "devtools/hand/Competitor.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/device/SimulatedServices.h"
#include "engine/device/Simulation.h"
#include "engine/time/Engine.h"
#include "engine/ui/Pointer.h"
#include "events/races/GlobalRaces.h"
#include "gameplay/level/GameStats.h"
#include "net/IServiceProvider.h"
#include "net/operations/UserOperations.h"
#include "net/records/BaseApiResponse.h"
#include "offers/UserOffers.h"
#include "offers/bank/UserBank.h"
#include "offers/kinds/UserOfferMoneyBox.h"
#include "offers/payments/BankPayments.h"
#include "offers/payments/OfferPayments.h"
#include "profile/HiddenRewards.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserSettings.h"
#include "service/local/ProfileStore.h"
#include "standin/InProcessTransport.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/menu/account/ChooseSaveWindow.h"

namespace {
// PlayOnBoth and PlayFurtherOnTablet end with the game off and the next device taken up, so that
// the caller decides how to start it: with Start, or with Launch to disturb the first requests.
// The helper for purchases ends with the tablet running.
class DeviceStory : public StoryTest {
protected:
    /// The phone has come to level 7, and the tablet, which is taken up next, to level 8.
    void PlayOnBoth() {
        hand.SkipTo(6);
        SwitchTo("tablet", 6);
        // Offline, the tablet goes from 6 to 8 and the server hears nothing of it. The phone
        // therefore still starts at 6, wins one level and uploads 7, which leaves 7 on the server
        // against 8 on the tablet.
        hand.SetOnline(false);
        hand.PlayLevel();
        hand.PlayLevel();
        hand.Quit();
        hand.SetOnline(true);
        SwitchTo("phone", 6);
        hand.PlayLevel();
        hand.Wait(2);
        hand.Quit();
        hand.SwitchTo("tablet");
    }
    /// The phone has stayed at level 6, and is taken up next.
    void PlayFurtherOnTablet(bool hasPhoneMoreToTell = false) {
        hand.SkipTo(6);
        SwitchTo("phone", 6);
        hand.Wait(5);
        // A name given without a connection is something the server has not heard of. With it the
        // phone has news of its own, although its level is the lower one.
        if (hasPhoneMoreToTell) {
            hand.SetOnline(false);
            Game::ServiceProvider->RequestPromise(UserNameOperation({.FirstName = "Robin"}));
            hand.Wait(2);
        }
        hand.Quit();
        hand.SetOnline(true);
        SwitchTo("tablet", 6);
        // Two wins with a connection take the server to level 8, while the phone still holds level
        // 6.
        hand.PlayLevel();
        hand.PlayLevel();
        hand.Wait(2);
        hand.Quit();
        hand.SwitchTo("phone");
    }
    /// The server fails so often at handing out the game that is refused. Gives the coins of the other.
    int GoOnWithTabletAfterBuyingOnPhone(int failures,
                                         SimulatedAnswer::Ending ofStore = SimulatedAnswer::Ending::Success) {
        // The tablet reaches 7 without telling the server, and the phone buys at level 6. The
        // purchase is then part of the server's game, the very one that is refused when the tablet
        // keeps its own.
        hand.SkipTo(6);
        SwitchTo("tablet", 6);
        hand.SetOnline(false);
        hand.PlayLevel();
        hand.Quit();
        hand.SetOnline(true);
        SwitchTo("phone", 6);
        const UserBankItem* position = UserBank::Position(1);
        Game::User->Bank->Buy(position, Make<ShopMetaPayment>(position));
        hand.Wait(5);
        hand.Quit();

        hand.SwitchTo("tablet");
        hand.Launch();
        Simulation::AlwaysAnswer("store start", {ofStore});
        hand.WaitUntilEntered();
        // Read before the choice and returned at the end, so that a caller can tell by the
        // difference whether the purchase has come over.
        const int coins = Saved("Money1");
        // Each failure armed after this uses up one request for the refused game. The stories
        // below show the limit: after two failures the purchase still comes over, after three it
        // doesn't.
        hand.WaitFor<ChooseSaveWindow>();
        while (failures-- > 0) hand.Connection().Once(Mischief::Failing, "update_link.php");
        hand.Tap("CancelButton");
        // The condition is tested again and again until the reload, and each time it also checks
        // that the button can't be tapped a second time.
        hand.WaitUntil("the reload", [] {
            EXPECT_FALSE(Hand::CanTap("CancelButton")) << "the choice was made";
            return !Game::IsLoaded;
        });
        hand.WaitUntilEntered();
        hand.ReachMenu();
        hand.Wait(5);
        return coins;
    }
    // Reads the server's own record and not what the device believes. The account of the current
    // player must exist there, as the result is used without a check.
    int LevelOnServer() { return hand.Server().Accounts.Find(Game::User->Uid())->SavedLevel(); }
    /// Without a question.
    void SwitchTo(const char* device, int level) {
        // Half a day passes at each change of device. The level is checked as soon as the game is
        // in, so a save that still had to be chosen or fetched would show at once.
        hand.Pass(Hand::Hours(12));
        hand.SwitchTo(device);
        hand.Start();
        EXPECT_EQ(Game::User->Level(), level) << device;
        hand.ReachMenu();
        if (!hand.Sees("BtnPlay")) hand.Tap("MainButton"); // a tutorial has shown another tab
    }
};

/// Until all is said between the device and the server.
void GoOnWith(Hand& hand, const char* device) {
    // May be called with the game running or off, unlike GoOnWithoutConnection.
    if (hand.IsRunning()) hand.Quit();
    hand.SwitchTo(device);
    hand.Start();
    hand.ReachMenu();
    hand.Wait(10);
}

// Quits at once, so the game has to be running when this is called. It leaves the connection off,
// and the caller must turn it on again.
void GoOnWithoutConnection(Hand& hand, const char* device) {
    hand.Quit();
    hand.SwitchTo(device);
    hand.SetOnline(false);
    hand.Start();
    hand.ReachMenu();
}

using Choice = std::tuple<const char*, bool>; ///< the button, and whether the phone is a page on a computer
// Runs a story with each button and with each kind of phone, which makes four runs.
class ChoiceStory : public DeviceStory, public testing::WithParamInterface<Choice> {
protected:
    // Opens the page by the player's id when the parameter asks for a computer. The test must
    // therefore have filled _uid before the first call.
    void SwitchToPhone(int level) {
        if (!std::get<bool>(GetParam())) return SwitchTo("phone", level);
        hand.Pass(Hand::Hours(12));
        hand.SwitchTo("computer");
        hand.Launch();
        hand.OpenPage(_uid);
        hand.WaitUntilEntered();
        EXPECT_EQ(Game::User->Level(), level);
        hand.ReachMenu();
    }
    // Set by the test from the running game, since a page has no stored account of its own to
    // begin with.
    std::string _uid;
};
INSTANTIATE_TEST_SUITE_P(Of, ChoiceStory,
                         testing::Combine(testing::Values("CancelButton", "LoadButton"), testing::Bool()));
// The parameter is the way in which the server lets the device down: an answer that fails or one
// that comes late. Each story runs once with either.
class LateGameStory : public DeviceStory, public testing::WithParamInterface<Mischief> {};
INSTANTIATE_TEST_SUITE_P(Of, LateGameStory, testing::Values(Mischief::Failing, Mischief::Late));
} // namespace

TEST_F(DeviceStory, ANewOneThatIsSparedTheWayToItsLevelHasWhatAnotherFoundThere) {
    // Each call makes its own device with its own server, so the second shares nothing with the
    // first except what was kept from the first walk to level 33. The account's secret is compared
    // along with the whole profile, which would tell two separately made accounts apart.
    const auto start = [] {
        Hand device;
        device.StartAt(33);
        return device.Server().Accounts.Secret + WriteJson(*Game::ServiceProvider->Data());
    };
    const std::string walked = start();
    EXPECT_EQ(start(), walked);
}

TEST_F(DeviceStory, WhoPlaysOnTwoDevicesInTurnForAMonthLosesNoLevel) {
    hand.SkipTo(4);
    int level = 4;
    for (int day = 0; day < 30; ++day) {
        for (const char* device : {"phone", "tablet"}) {
            // The expected level is checked at each of the 60 changes. After 30 days with one win
            // on either device the level has gone from 4 to 64.
            SwitchTo(device, level);
            hand.PlayLevel();
            ++level;
            // Days 0, 3, 6 and so on end with a kill, the others with a regular exit. Neither way
            // may cost the level just won.
            day % 3 ? hand.Quit() : hand.Kill();
        }
    }
}

TEST_F(DeviceStory, ALevelWhoseUploadIsLostOnceIsOnTheTabletWithoutAnotherBeingWon) {
    hand.SkipTo(6);
    SwitchTo("phone", 6);
    hand.Connection().Once(Mischief::Silent, "profile");
    hand.PlayLevel();
    // The upload gets no answer, and no further win gives the device a reason for another. The
    // minute leaves it time to try again by itself.
    hand.Wait(60);
    hand.Quit();
    SwitchTo("tablet", 7);
    hand.PlayLevel();
    hand.Wait(5);
    hand.Quit();
    SwitchTo("phone", 8);
}

TEST_F(DeviceStory, AMonthWithoutAConnectionIsAllThereWhenItIsBack) {
    hand.SkipTo(4);
    hand.SetOnline(false);
    int level = 4;
    // Level and day rise together, so 30 days offline take the level from 4 to 34. The clock moves
    // a day each time, as it would for someone who plays daily.
    for (int day = 0; day < 30; ++day, ++level) {
        hand.Pass(Hand::Days(1));
        hand.Start();
        hand.ReachMenu();
        hand.PlayLevel();
        hand.Quit();
    }
    hand.SetOnline(true);
    hand.Start();
    EXPECT_EQ(Game::User->Level(), level);
    // The level on the device proves that nothing was lost there. The server may take up to a
    // minute to catch up, and the tablet is started after that.
    hand.WaitUntil("the server", [&] { return LevelOnServer() == level; }, 60);
    hand.Quit();
    SwitchTo("tablet", level);
}

TEST_F(DeviceStory, ANewNameAndPictureGoToTheOtherDeviceAndStay) {
    for (const bool hasTabletWonMeanwhile : {false, true}) {
        SCOPED_TRACE(hasTabletWonMeanwhile);
        // Hides the fixture's member of the same name, so that each round begins with a new player
        // and new devices.
        Hand hand;
        const auto takeUp = [&](const char* device) {
            GoOnWith(hand, device);
            EXPECT_FALSE(Hand::Sees("ChooseSaveWindow")) << device;
        };
        hand.SkipTo(4);
        takeUp("phone");
        takeUp("tablet");
        hand.SetOnline(false);
        // In the second round the tablet has a level that the server lacks when the new name
        // arrives. It must take the name and keep the level, without a question.
        if (hasTabletWonMeanwhile) hand.PlayLevel();
        hand.Quit();
        hand.SetOnline(true);

        takeUp("phone");
        hand.Tap("BtnSettings");
        hand.Tap("BtnChangeName");
        hand.Tap("AvatarList/ava_bear");
        hand.Tap("EditUsername");
        hand.Type("FieldName", "Mo");
        hand.Tap("NameChangeWindow/BtnSave");
        hand.Tap("ChangeProfileWindow/Save");
        hand.Wait(10);
        const auto look = [] {
            const StaticProfileItem* avatar = Game::User->Avatar.Get();
            // The avatar may be null when no picture was chosen, and then an empty text stands for
            // it.
            return Game::User->FirstName() + " " + (avatar ? avatar->ModelId : "");
        };
        // The bool counts as 0 or 1, so the devices are expected at 4 in the first round and at 5
        // in the second.
        int level = 4 + hasTabletWonMeanwhile;
        for (const char* device : {"tablet", "phone", "tablet"}) {
            takeUp(device);
            EXPECT_EQ(Game::User->Level(), level) << device;
            EXPECT_EQ(look(), "Mo ava_bear") << device;
            hand.PlayLevel();
            hand.Wait(5);
            ++level;
        }
    }
}

TEST_F(DeviceStory, ADeviceThatGoesOnWithItsOwnGameTakesTheNewNameAndSwitchesAndKeepsTheRest) {
    hand.SkipTo(4);
    GoOnWith(hand, "phone");
    GoOnWith(hand, "tablet");
    // The tablet's level won offline makes it keep its own game later. The phone's changes must
    // then come over one by one and not by taking the whole save.
    hand.SetOnline(false);
    hand.PlayLevel();
    hand.Quit();
    hand.SetOnline(true);
    GoOnWith(hand, "phone");
    Game::User->Settings->IsMusic = false;
    Game::User->Settings->IsHintsOn = false;
    Game::ServiceProvider->RequestPromise(UserNameOperation({.FirstName = "Mo"}));
    hand.Wait(10);
    GoOnWithoutConnection(hand, "tablet");
    Game::User->Settings->Set("story", 1);
    Game::User->Settings->IsChatOn = false;
    // The tablet still has the hints on, so setting them on at once would change nothing. Turning
    // them off and on again makes a change that is later than the phone's, and the later one has
    // to win.
    for (const bool isOn : {false, true}) Game::User->Settings->IsHintsOn = isOn; // the newer word
    hand.SetOnline(true);
    const auto coins = [] { return (*Game::User->Items)[Game::Static->Items->Money1()->Id]; };
    const int money = coins();
    hand.Give("Money1", -100); // nothing of this causes an upload
    hand.Wait(30);
    // The same checks run twice, first on the live game and then after a restart, so that what was
    // merged is shown to have been stored too.
    for (const char* when : {"with the connection", "after the next start"}) {
        SCOPED_TRACE(when);
        EXPECT_EQ(Game::User->FirstName(), "Mo");
        EXPECT_FALSE(Game::User->Settings->IsMusic);
        EXPECT_FALSE(Game::User->Settings->IsChatOn);
        EXPECT_TRUE(Game::User->Settings->IsHintsOn);
        EXPECT_EQ(Game::User->Settings->Get<int>("story"), 1);
        EXPECT_EQ(coins(), money - 100);
        EXPECT_EQ(Game::User->Level(), 5);
        EXPECT_FALSE(Hand::Sees("ChooseSaveWindow"));
        GoOnWith(hand, "tablet");
    }
}

TEST_F(DeviceStory, ADeviceThatTakesTheServersGameKeepsANameAndASwitchThatTheServerHasNotHeardOf) {
    hand.SkipTo(4);
    GoOnWith(hand, "phone");
    GoOnWith(hand, "tablet");
    GoOnWithoutConnection(hand, "phone");
    Game::ServiceProvider->RequestPromise(UserNameOperation({.FirstName = "Mo"}));
    Game::User->Settings->IsChatOn = false;
    hand.Wait(10);
    hand.Quit();
    hand.SetOnline(true);
    // The tablet's win puts a newer game on the server while the phone still has its name and
    // switch to tell. The phone then takes level 5 and must lay its own two changes over it.
    GoOnWith(hand, "tablet");
    hand.PlayLevel();
    hand.Wait(10);
    // The first start on the phone takes the server's game, the second shows that the result was
    // stored, and the tablet shows that the server has heard of both changes.
    for (const char* device : {"phone", "phone", "tablet"}) {
        SCOPED_TRACE(device);
        GoOnWith(hand, device);
        EXPECT_EQ(Game::User->Level(), 5);
        EXPECT_EQ(Game::User->FirstName(), "Mo");
        EXPECT_FALSE(Game::User->Settings->IsChatOn);
    }
}

TEST_F(DeviceStory, ASwitchTurnedWhileTheDiskTookNothingOutlivesTheNextLoad) {
    for (const char* words : {"Read-only file system", "Can't remove"}) Expect(words);
    hand.SkipTo(4);
    GoOnWith(hand, "phone");
    Files::PretendRefusal([own = StandInServer::UsualFolder()](const std::string& path, bool isToBeWritten) {
        return isToBeWritten && !path.starts_with(own) ? EROFS : 0;
    });
    Game::User->Settings->IsMusic = false;
    hand.Wait(10);
    // The reload reads a disk that never received the change. The switch must outlive it in memory
    // and be written and sent once the disk takes writes again.
    Game::Reload(false, false);
    hand.WaitUntil("the reload", [] { return !Game::IsLoaded; });
    hand.WaitUntilEntered();
    Files::PretendRefusal({});
    hand.Wait(30);
    for (const char* device : {"phone", "tablet"}) {
        GoOnWith(hand, device);
        EXPECT_FALSE(Game::User->Settings->IsMusic) << device;
    }
}

TEST_F(DeviceStory, ASwitchGivenUpWithItsGameOnAFullDiskIsNotToldToTheServer) {
    PlayOnBoth();
    hand.Start();
    hand.WaitFor<ChooseSaveWindow>();
    // The switch is turned in the game that is given up a moment later, so the change has to go
    // with that game. With a full disk its removal can't simply be written down, and yet it must
    // not reach the server afterwards.
    Game::User->Settings->IsMusic = false;
    hand.Wait(10);
    Files::PretendFreeSpace(0);
    hand.Tap("LoadButton");
    hand.WaitUntil("the reload", [] { return !Game::IsLoaded; });
    hand.WaitUntilEntered();
    // An empty value ends the pretence and gives back the real free space.
    Files::PretendFreeSpace({});
    hand.ReachMenu();
    hand.Wait(30);
    for (const char* device : {"tablet", "phone"}) {
        EXPECT_TRUE(Game::User->Settings->IsMusic) << "before the " << device;
        GoOnWith(hand, device);
        EXPECT_EQ(Game::User->Level(), 7);
        EXPECT_TRUE(Game::User->Settings->IsMusic) << device;
    }
}

TEST_F(DeviceStory, WindowsOpenedBeforeTheNewNameAndPictureCameTakeNeitherBack) {
    hand.SkipTo(4);
    // Both devices are taken up once first, so that they share the same game before the phone
    // makes its changes.
    for (const char* device : {"phone", "tablet", "phone"}) GoOnWith(hand, device);
    Game::ServiceProvider->RequestPromise(UserNameOperation({.FirstName = "Mo"}));
    hand.Tap("BtnSettings");
    hand.Tap("BtnChangeName");
    hand.Tap("AvatarList/ava_bear");
    hand.Tap("ChangeProfileWindow/Save");
    hand.Wait(10);
    GoOnWithoutConnection(hand, "tablet");
    // The windows are opened while the tablet still knows the old name and picture, so their
    // fields are filled with those. Saving them untouched after the news has come must not count
    // as a wish to have the old ones back.
    hand.Tap("BtnSettings");
    hand.Tap("BtnChangeName");
    hand.Tap("EditUsername");
    hand.SetOnline(true);
    hand.WaitUntil("the new name", [] { return Game::User->FirstName() == "Mo"; });
    hand.Tap("NameChangeWindow/BtnSave");
    hand.Tap("ChangeProfileWindow/Save");
    hand.Wait(1);
    EXPECT_EQ(Game::User->FirstName(), "Mo");
    // Checked for null before the model's name is read, and with ASSERT so that the test stops
    // here instead of crashing.
    ASSERT_TRUE(Game::User->Avatar);
    EXPECT_EQ(Game::User->Avatar->ModelId, "ava_bear");
}

TEST_F(DeviceStory, WhereBothHaveWonSomethingThePlayerChoosesBeforeTheNextLevel) {
    PlayOnBoth();
    // The first round leaves the question open and kills the game, the second leaves it on the
    // screen for the choice below. In both, the server must still stand at 7, since an upload
    // before the choice would decide it.
    for (const bool keepsThis : {false, true}) {
        hand.Start();
        hand.WaitFor<ChooseSaveWindow>();
        EXPECT_EQ(hand.TextOf("Saved/Level") + " " + hand.TextOf("Here/Level"), "7 8");
        EXPECT_EQ(LevelOnServer(), 7) << "nothing is uploaded meanwhile";
        if (!keepsThis) hand.Kill(); // whoever doesn't choose is asked again
    }
    hand.Tap("CancelButton");
    hand.WaitUntil("the reload", [] { return !Game::IsLoaded; });
    hand.WaitUntilEntered();
    // The kept game has to replace the server's 7 with 8. The phone then takes it without a
    // question, having nothing of its own that is newer.
    hand.WaitUntil("the server", [&] { return LevelOnServer() == 8; }, 60);
    hand.Quit();
    SwitchTo("phone", 8);
}

TEST_F(DeviceStory, AnOldGameThatIsKeptOnTheTabletTakesNoLevelFromThePhoneUnasked) {
    // The phone may answer either way: keeping its own game gives level 8 on both devices, taking
    // the tablet's gives 6.
    for (const auto& [answerOnPhone, level] : {std::pair{"CancelButton", 8}, {"LoadButton", 6}}) {
        SCOPED_TRACE(answerOnPhone);
        Hand hand;
        // Reads the server's level and then this device's, makes the choice, waits for the upload
        // and quits. The caller has to start a device again afterwards.
        const auto choose = [&](const char* levels, const char* button) {
            hand.WaitFor<ChooseSaveWindow>();
            EXPECT_EQ(hand.TextOf("Saved/Level") + " " + hand.TextOf("Here/Level"), levels);
            hand.Tap(button);
            hand.WaitUntil("the reload", [] { return !Game::IsLoaded; });
            hand.WaitUntilEntered();
            hand.Wait(5);
            hand.Quit();
        };
        hand.SkipTo(6);
        hand.SwitchTo("tablet");
        hand.Start();
        hand.Quit();
        hand.SwitchTo("phone");
        hand.Start();
        hand.ReachMenu();
        hand.PlayLevel();
        hand.PlayLevel();
        hand.Wait(2);
        hand.Quit();

        hand.SwitchTo("tablet");
        hand.Launch();
        hand.Connection().Once(Mischief::Late, "server");
        hand.WaitUntilEntered();
        // The present is given before the late answer arrives, so the tablet has something of its
        // own when the server's level 8 comes, and the question is put. Keeping level 6 there
        // makes the phone the one that is asked next, with "6 8".
        hand.Give("boost_tnt", 1);
        choose("8 6", "CancelButton");
        hand.SwitchTo("phone");
        hand.Start();
        choose("6 8", answerOnPhone);
        // Once the phone has answered, both devices have to agree, and neither may ask again.
        for (const char* device : {"tablet", "phone"}) {
            hand.SwitchTo(device);
            hand.Start();
            hand.Wait(5);
            EXPECT_EQ(Game::User->Level(), level) << device;
            EXPECT_FALSE(hand.Sees("ChooseSaveWindow")) << device;
            hand.Quit();
        }
    }
}

TEST_F(DeviceStory, APhoneThatWasSetUpWithAllThatTheOldOneHadSavedTakesNoLevelFromIt) {
    hand.SkipTo(6);
    SwitchTo("old phone", 6);
    hand.Wait(5);
    hand.Quit();
    // The copy carries over the old phone's saved state, so both phones start from the same game
    // at level 6 and either may win levels on its own.
    hand.SwitchToCopy("phone");
    hand.Start();
    hand.Wait(5);
    EXPECT_FALSE(hand.Sees("ChooseSaveWindow"));
    hand.ReachMenu();
    hand.PlayLevel();
    hand.Wait(2);
    hand.Quit();

    hand.SwitchTo("old phone");
    // Without a connection the old phone gets from 6 to 8 and can't learn that the new one has
    // uploaded 7. Both have won something from the same start, so here the question is right.
    hand.SetOnline(false);
    hand.Start();
    hand.ReachMenu();
    hand.PlayLevel();
    hand.PlayLevel();
    hand.Quit();
    hand.SetOnline(true);
    hand.Start();
    hand.WaitFor<ChooseSaveWindow>();
    EXPECT_EQ(hand.TextOf("Saved/Level") + " " + hand.TextOf("Here/Level"), "7 8");
}

TEST_F(DeviceStory, APhoneSetUpFromABackupIsNotAskedAboutAnEarlierStateOfItsOwnGame) {
    for (const auto& [wasOldOneOffline, isLineSlow] :
         {std::pair{true, false}, {true, true}, {false, true}, {false, false}}) {
        SCOPED_TRACE(std::to_string(wasOldOneOffline) + " " + std::to_string(isLineSlow));
        Hand hand;
        hand.SkipTo(6);
        hand.Start();
        hand.Give("boost_tnt", 2);
        hand.PlayLevel();
        hand.Wait(10);
        hand.SetOnline(!wasOldOneOffline);
        if (wasOldOneOffline) hand.PlayLevel();
        // A helper is spent after the upload, so that the state that is copied is later than the
        // one on the server, even when no level was won offline.
        hand.Give("boost_tnt", -1);
        hand.Quit();

        hand.SwitchToCopy("new phone");
        // Both flags false is the one case in which the new phone starts without a connection. In
        // the other three it is connected from the start.
        hand.SetOnline(isLineSlow || wasOldOneOffline);
        hand.Launch();
        if (isLineSlow) hand.Connection().Once(Mischief::Late, "reg_guest.php");
        hand.WaitUntilEntered();
        hand.ReachMenu();
        hand.PlayLevel();
        hand.Give("boost_tnt", -1);
        hand.SetOnline(true);
        const int level = Game::User->Level();
        // From level 6 the old phone gets to 7, or to 8 with the win made offline, and the new one
        // adds a level: 8 or 9 in all.
        EXPECT_EQ(level, 8 + wasOldOneOffline);
        // Looks for the window on each try and not just at the end, so that a question that comes
        // up for a moment while the server is still behind is noticed too.
        const auto isHeard = [&] {
            EXPECT_FALSE(hand.Sees("ChooseSaveWindow"));
            return hand.Server().Accounts.Find(Game::User->Uid())->SavedLevel() == level;
        };
        hand.WaitUntil("the server", isHeard, 120);
        hand.Quit();
        hand.Start();
        hand.Wait(10);
        EXPECT_FALSE(hand.Sees("ChooseSaveWindow"));
        EXPECT_EQ(Game::User->Level(), level);
    }
}

TEST_F(DeviceStory, AGuestsNewPhoneBringsAllThatTheMoneyBoxHeldWhichWasPaidForOnTheOldOne) {
    Expect("Query Error");
    Expect("[PurchaseHandler] Exception");
    for (const bool hasNewBox : {false, true}) {
        SCOPED_TRACE(hasNewBox);
        Hand hand;
        hand.StartAt(12);
        hand.Offer("pb2");
        hand.PlayLevel();
        const auto* box = Game::User->Offers->GetByType<UserOfferMoneyBox>();
        // Remembered before buying, as this is the amount the player saw and paid for.
        const int shown = box->Count;
        Simulation::Answer("buy", {SimulatedAnswer::Ending::Mistaken});
        box->Buy();
        hand.Wait(5);
        hand.Quit();

        // After eight days the new phone may have no box, or one with a count of its own. Either
        // way the player must get what the old one held, which is why the sum is compared with the
        // remembered number.
        hand.Pass(Hand::Days(8));
        hand.SwitchTo("new phone", false);
        hand.Launch();
        // The first check of the payment gets no answer. The purchase can then be credited only by
        // a further one, and a minute is allowed for that.
        hand.Connection().Once(Mischief::Silent, "check_payment");
        hand.WaitUntilEntered();
        if (hasNewBox) hand.Offer("pb2");
        const int coins = Saved("Money1");
        hand.WaitUntil("the purchase", [] { return Game::User->Bank->PayCount > 0; }, 60);
        EXPECT_EQ(Saved("Money1"), coins + shown);
    }
}

TEST_F(DeviceStory, APhoneSetUpFromABackupIsNotAskedAboutTheTabletsGameWithWhichTheOldOneHasGoneOn) {
    hand.StartAt(6);
    hand.Wait(5);
    hand.Quit();
    SwitchTo("tablet", 6);
    hand.Give("boost_tnt", 1);
    hand.PlayLevel();
    hand.Wait(5);
    hand.Quit();
    hand.SwitchTo("phone");
    // The phone takes over the tablet's level 7, but its own upload is lost, so the server does
    // not learn that the phone has gone on from there.
    hand.Launch();
    hand.Connection().Once(Mischief::Silent, "profile"); // the server's game stays the tablet's
    hand.WaitUntilEntered();
    hand.SetOnline(false);
    hand.ReachMenu();
    // The win offline makes it 8. The copy holds this state, which grew out of the tablet's game,
    // so it may replace the server's 7 without asking.
    hand.PlayLevel();
    hand.Give("boost_tnt", -1);
    hand.Quit();

    hand.SwitchToCopy("new phone");
    hand.SetOnline(true);
    hand.Start();
    const auto isHeard = [&] {
        EXPECT_FALSE(hand.Sees("ChooseSaveWindow"));
        return LevelOnServer() == 8;
    };
    hand.WaitUntil("the server", isHeard, 60);
    EXPECT_EQ(Game::User->Level(), 8);
}

TEST_F(DeviceStory, APhoneSetUpFromAnOldBackupGetsWhatTheOldOneHasWonSince) {
    for (const bool wasPlayed : {false, true}) {
        SCOPED_TRACE(wasPlayed);
        Hand hand;
        hand.SwitchTo("old phone");
        hand.SkipTo(6);
        hand.Start();
        hand.Wait(10);
        hand.Quit();
        // The copy is made now and started later. It keeps level 6 while the old phone goes on to
        // 8 in the meantime.
        hand.SwitchToCopy("new phone");
        hand.SwitchTo("old phone");
        hand.Start();
        hand.ReachMenu();
        hand.PlayLevel();
        hand.PlayLevel();
        hand.Wait(10);
        hand.Quit();

        hand.SwitchTo("new phone");
        hand.SetOnline(!wasPlayed);
        hand.Start();
        if (wasPlayed) {
            hand.ReachMenu();
            // A win of its own makes the copy more than an old state: 7 here against 8 on the
            // server, and so the player is asked. Without it the server's game can be taken
            // silently.
            hand.PlayLevel();
            hand.Give("boost_tnt", 1);
            hand.SetOnline(true);
            hand.WaitFor<ChooseSaveWindow>(60);
            EXPECT_EQ(hand.TextOf("Saved/Level") + " " + hand.TextOf("Here/Level"), "8 7");
        } else {
            EXPECT_EQ(Game::User->Level(), 8);
        }
    }
}

TEST_F(DeviceStory, APassingRefusalCostsAPhoneThatWasSetUpFromABackupNoAccount) {
    for (const char* words : {"Refused", "SSK Error"}) Expect(words);
    hand.StartAt(6);
    hand.Wait(10);
    const std::string uid = Game::User->Uid();
    hand.Quit();
    hand.SwitchToCopy("new phone");
    hand.Launch();
    // The copied phone's registration is slow and its next request is refused once. One passing
    // refusal must lead neither to a new account nor to words about one.
    hand.Connection().Once(Mischief::Late, "reg_guest.php");
    hand.Connection().Once(Mischief::Refusing, "server");
    hand.WaitUntilEntered();
    hand.Wait(30);
    EXPECT_FALSE(Hand::SeesText("knows you"));
    // The second start shows that the old account was also stored, and not merely kept for the
    // running game.
    hand.Kill();
    hand.Start();
    hand.Wait(10);
    EXPECT_TRUE(IsAtRest());
    EXPECT_EQ(Game::User->Uid(), uid);
}

TEST_F(DeviceStory, WhoSetsUpAPhoneDuringMaintenanceHasTheOldAccountAgainForGood) {
    for (const char* words : {"Refused", "SSK Error"}) Expect(words);
    hand.StartAt(6);
    hand.Wait(10);
    const std::string uid = Game::User->Uid();
    hand.Quit();
    hand.SwitchToCopy("new phone");
    hand.Launch();
    // The refusals are armed one by one, each for a single request, so the phone can be let in
    // again as soon as they are used up.
    for (const char* request : {"update_link.php", "server", "update_link.php"})
        hand.Connection().Once(Mischief::Refusing, request);
    GoOnAsNewPlayer();
    hand.Launch();
    hand.WaitUntil("the question", [] { return Hand::SeesText("Your account is back"); }, 60);
    // Until the player agrees, the game goes on under the new account. The old id comes back with
    // the reload after the tap.
    EXPECT_NE(Game::User->Uid(), uid);
    hand.Tap("GreenButton");
    hand.WaitUntil("the reload", [] { return !Game::IsLoaded; });
    hand.WaitUntilEntered();
    hand.Wait(10);
    EXPECT_EQ(Game::User->Uid(), uid);
    // A further refusal tells which account the phone now treats as its own: it must report that
    // it can't let the player in, and not start another new one.
    hand.Kill();
    hand.Launch();
    hand.Connection().Once(Mischief::Refusing, "server");
    hand.WaitFor<InfoWindow>();
    EXPECT_TRUE(hand.SeesText("can't let you in"));
}

TEST_F(DeviceStory, APresentForComingBackIsNoReasonToAskWhoseGameGoesOn) {
    for (const int daysOff : {1, 8}) {
        SCOPED_TRACE(daysOff);
        Hand hand;
        hand.SkipTo(6);
        hand.SwitchTo("tablet");
        hand.Start();
        hand.Wait(5);
        const int coins = Saved("Money1");
        hand.Quit();
        hand.SwitchTo("phone");
        hand.Pass(Hand::Days(daysOff));
        hand.Start();
        hand.ReachMenu();
        hand.PlayLevel();
        hand.Wait(2);
        hand.Quit();
        hand.SwitchTo("tablet");
        hand.Launch();
        // The phone's level 7 is held back, so that the present for coming back is credited to the
        // tablet's old game first. That present alone must not make the two games look like
        // rivals.
        hand.Connection().Once(Mischief::Late, "server");
        hand.WaitUntilEntered();
        // After one day the present lies in a chest that has to be tapped. After eight days the
        // coins come without a tap.
        if (daysOff == 1)
            hand.Tap("Chest1/Button");
        else
            hand.WaitUntil("the present", [&] { return Saved("Money1") > coins; });
        EXPECT_EQ(Game::User->Level(), 6);
        hand.WaitUntil("the phone's game", [] {
            EXPECT_FALSE(Hand::Sees("ChooseSaveWindow"));
            return Game::IsLoaded && Game::User->Level() == 7;
        });
    }
}

TEST_F(DeviceStory, ThisGameCanBeChosenWhileTheServerCannotHandOutTheOther) {
    Expect("Refused");
    Expect("can't be read");
    Expect("Query Error");
    PlayOnBoth();
    hand.Start();
    hand.WaitFor<ChooseSaveWindow>();
    // Taking the server's game needs its data, so a failure leaves the player with a word about it
    // and the choice still open.
    hand.Connection().Once(Mischief::Failing, "update_link.php");
    hand.Tap("LoadButton");
    hand.WaitUntil("word of it", [] { return Hand::SeesText("didn't get through"); });
    // A page of HTML in place of the expected data is a success to the connection and useless to
    // the game. Keeping this device's game must get past that as well.
    hand.Connection().AnswerOnce("<html>Under construction</html>", "update_link.php");
    hand.Tap("CancelButton");
    hand.WaitUntil("the reload", [] { return !Game::IsLoaded; });
    hand.WaitUntilEntered();
    hand.WaitUntil("the server", [&] { return LevelOnServer() == 8; }, 60);
}

TEST_P(LateGameStory, IsRefusedUntilTheServerHasHeardAndThePlayerGoesOnMeanwhile) {
    PlayOnBoth();
    hand.Start();
    hand.WaitFor<ChooseSaveWindow>();
    // Tries 0, 2 and 4 meet the fault under test, and 1 and 3 get no answer at all. Five in a row
    // outlast the time the player is made to wait.
    for (int i = 0; i < 5; ++i)
        hand.Connection().Once(i % 2 ? Mischief::Silent : GetParam(), "update_link.php");
    hand.Tap("CancelButton");
    // After at most 16 seconds the player must be let go on with a word that the server will hear
    // later.
    hand.WaitUntil("word of it", [] { return Hand::SeesText("hear of your choice later"); }, 16);
    hand.ReachMenu();
    hand.PlayLevel();
    // The kept game was at 8 and the level won meanwhile makes it 9. The server is expected to get
    // both at once when it finally hears of the choice.
    hand.WaitUntil("the server", [&] { return LevelOnServer() == 9; }, 120);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(DeviceStory, AChoiceThatTheServerNeverHearsOfIsAskedForAgainAtTheNextStart) {
    PlayOnBoth();
    int level = 8;
    // In the second and third round one request is answered before the failures begin, so the
    // other game is handed out and the choice still isn't heard.
    for (const bool isOtherHandedOut : {false, true, true}) {
        SCOPED_TRACE(level);
        hand.Start();
        hand.WaitFor<ChooseSaveWindow>();
        EXPECT_EQ(hand.TextOf("Saved/Level") + " " + hand.TextOf("Here/Level"), "7 " + std::to_string(level));
        // Adds nothing to the answer. It uses up the first request with the server's regular
        // reply, and the failures apply from the next one on.
        if (isOtherHandedOut) hand.Connection().AddOnce("{}", "update_link.php");
        // Far more failures than the device makes tries in this time, so no request gets through
        // by chance before the kill.
        for (int i = 0; i < 99; ++i) hand.Connection().Once(Mischief::Failing, "update_link.php");
        hand.Tap("CancelButton");
        hand.WaitUntilEntered();
        hand.ReachMenu();
        hand.PlayLevel();
        ++level;
        Game::GetServerUserInfo();
        hand.Wait(10);
        // The player has chosen already and must not be asked again within the same run, although
        // the server keeps telling of level 7.
        EXPECT_FALSE(Hand::Sees("ChooseSaveWindow"));
        EXPECT_EQ(LevelOnServer(), 7);
        hand.Kill();
    }
    // Three rounds with a win in each have taken the level from 8 to 11. With no fault armed, the
    // choice now reaches the server and the 11 with it.
    hand.Start();
    hand.WaitFor<ChooseSaveWindow>();
    hand.Tap("CancelButton");
    hand.WaitUntil("the reload", [] { return !Game::IsLoaded; });
    hand.WaitUntilEntered();
    hand.WaitUntil("the server", [&] { return LevelOnServer() == level; }, 60);
}

TEST_F(DeviceStory, APrizeThatTheOtherDeviceHasFetchedIsPaidInTheGameThatGoesOn) {
    hand.SkipTo(29);
    Competitor::WaitForRun(hand, "tip");
    hand.Start();
    Competitor::Join("tip");
    const auto win = [this] {
        hand.ReachMenu();
        // Sets the points that the race needs and then wins a level, so that the race is decided
        // by a real win.
        Competitor::SetScore("tip", GlobalRaces::OfType("tip")->NeedScores);
        hand.PlayLevel();
    };
    const auto balls = [] { return Saved("boost_lightball"); };
    const auto openChest = [this] {
        hand.Tap("RaceTipIcon/Button");
        hand.Tap("BtnOpenReward");
        hand.Wait(5);
        hand.ReachMenu();
    };
    const int before = balls();
    hand.Wait(2);
    hand.Quit();
    hand.SwitchTo("tablet");
    hand.Start();
    hand.SetOnline(false);
    // The tablet wins the race without a connection, and its chest stays closed. The phone then
    // wins the same race, opens the chest and has the prize paid by the server.
    win();
    hand.Quit();
    hand.SetOnline(true);
    hand.SwitchTo("phone");
    hand.Start();
    win();
    openChest();
    EXPECT_EQ(balls(), before + 1);
    hand.Wait(10);
    hand.Quit();
    hand.SwitchTo("tablet");
    hand.Start();
    hand.WaitFor<ChooseSaveWindow>();
    EXPECT_EQ(balls(), before);
    hand.Tap("CancelButton");
    hand.WaitUntil("the reload", [] { return !Game::IsLoaded; });
    hand.WaitUntilEntered();
    hand.ReachMenu();
    // The server has paid this prize once already, into the game that was just given up. In the
    // one that goes on it still has to be paid, and the exact count shows that it comes once.
    openChest();
    EXPECT_EQ(balls(), before + 1);
    EXPECT_TRUE(IsAtRest());
}

TEST_P(ChoiceStory, WhatWasPaidIsInTheGameThatGoesOnAndThereOnce) {
    // The item's id as purchases use it. The check of the saved "boost_tnt" below confirms that
    // both name the same thing.
    constexpr int Bombs = 11;
    const std::string button = std::get<0>(GetParam());
    // Keeping the tablet's game means its level 7, taking the other means the phone's 6.
    const int level = button == "CancelButton" ? 7 : 6;
    hand.SkipTo(6);
    SwitchTo("tablet", 6);
    _uid = Game::User->Uid();
    hand.SetOnline(false);
    hand.PlayLevel();
    hand.Quit();
    hand.SetOnline(true);
    SwitchToPhone(6);
    const int bombs = Saved("boost_tnt");
    const UserBankItem* position = UserBank::Position(1);
    Game::User->Bank->Buy(position, Make<OfferPackMetaPayment>(OfferPackMetaPayment::ChiefPack, position, 6,
                                                               std::vector<ItemCount>{{Bombs, 3}}));
    hand.Wait(5);
    hand.ReachMenu();
    ASSERT_EQ(Saved("boost_tnt"), bombs + 3);
    hand.Quit();
    SwitchToPhone(6); // the server hears that all was credited
    hand.Quit();
    hand.SwitchTo("tablet");
    hand.Start();
    hand.WaitFor<ChooseSaveWindow>();
    hand.Tap(button);
    hand.WaitUntil("the reload", [] { return !Game::IsLoaded; });
    hand.WaitUntilEntered();
    hand.Wait(10); // it comes when the server has heard of this game
    hand.ReachMenu();
    // Read after the purchase has come over and used below as an upper bound: 500 more on any
    // device would mean that the coins were paid a second time.
    const int coins = Saved("Money1");
    EXPECT_GE(coins, 500);
    // Held as a string, so that the comparison with "phone" is one of texts and not of addresses.
    for (const std::string device : {"tablet", "phone", "tablet"}) {
        // The tablet is still running in the first round and is checked as it is. From the second
        // on the loop has quit the game and must take a device up.
        if (!hand.IsRunning()) device == "phone" ? SwitchToPhone(level) : SwitchTo("tablet", level);
        hand.Wait(5);
        EXPECT_EQ(Saved("boost_tnt"), bombs + 3) << device;
        EXPECT_LT(Saved("Money1"), coins + 500) << device;
        EXPECT_EQ(Game::User->Bank->PayCount, 1) << device;
        EXPECT_TRUE(IsAtRest());
        hand.Quit();
    }
}

TEST_F(DeviceStory, ALookAtThePhoneTakesNothingFromWhatWasPaidInAPage) {
    constexpr int Bombs = 11;
    hand.SkipTo(6);
    SwitchTo("phone", 6);
    const std::string uid = Game::User->Uid();
    const int bombs = Saved("boost_tnt");
    hand.Quit();
    const auto openPage = [&](const char* computer) {
        hand.SwitchTo(computer);
        hand.Launch();
        hand.OpenPage(uid);
        hand.WaitUntilEntered();
    };
    openPage("computer");
    const UserBankItem* position = UserBank::Position(1);
    // The purchase takes three seconds to be confirmed. This leaves a gap in which the host has
    // the payment and the game has not credited it, and the kill falls into that gap.
    Simulation::Answer("buy", {.delay = 3});
    Game::User->Bank->Buy(position, Make<OfferPackMetaPayment>(OfferPackMetaPayment::ChiefPack, position, 6,
                                                               std::vector<ItemCount>{{Bombs, 3}}));
    hand.WaitUntil("the payment", [] { return SimulatedHostPage::Payments().Count() > 0; });
    hand.Kill();

    SwitchTo("phone", 6);
    // A new name makes the phone upload its state, which knows nothing of the payment. The
    // purchase must outlast this and be credited in the next page, once.
    Game::ServiceProvider->RequestPromise(UserNameOperation({.FirstName = "Robin"}));
    hand.Wait(5);
    hand.Quit();
    openPage("laptop");
    hand.Wait(5);
    EXPECT_EQ(Saved("boost_tnt"), bombs + 3);
    EXPECT_EQ(Game::User->Bank->PayCount, 1);
}

TEST_F(DeviceStory, AFewLostAnswersCostNothingThatWasPaidInTheGameThatIsRefused) {
    // Two failures are still made up for by a further try, so the purchase from the refused game
    // arrives on the tablet.
    const int coins = GoOnWithTabletAfterBuyingOnPhone(2);
    EXPECT_GE(Saved("Money1"), coins + 500) << "and the phone may never come back";
}

TEST_F(DeviceStory, WhatWasPaidInTheOtherGameComesAlsoWhereNoStoreAnswers) {
    // The store on the tablet never reports that it has started. The purchase must come from the
    // server's record of the refused game and not wait for the store.
    const int coins = GoOnWithTabletAfterBuyingOnPhone(0, SimulatedAnswer::Ending::Never);
    EXPECT_GE(Saved("Money1"), coins + 500);
}

TEST_F(DeviceStory, ADeviceBringsWhatWasPaidOnItWhenTheServerCouldNotHandOutItsGame) {
    const int coins = GoOnWithTabletAfterBuyingOnPhone(3);
    // With three failures the coins don't come over to the tablet by themselves. They have to wait
    // for the phone, where the purchase was made.
    EXPECT_LT(Saved("Money1"), coins + 500);
    for (const char* device : {"phone", "tablet", "phone"}) {
        hand.Quit();
        SwitchTo(device, 7);
        hand.Wait(5);
        EXPECT_EQ(Game::User->Bank->PayCount, 1) << device;
        EXPECT_GE(Saved("Money1"), coins + 500) << device;
        // Between 500 and 1000 more means that the purchase of at least 500 has come exactly once,
        // whatever small sums the visits themselves bring.
        EXPECT_LT(Saved("Money1"), coins + 1000) << device;
    }
}

TEST_F(DeviceStory, AnOldCopyOfThePlayersFolderGetsTheServersGame) {
    hand.StartAt(6);
    hand.Wait(5);
    StandInAccount& account = *hand.Server().Accounts.Find(Game::User->Uid());
    // Changes the server's record directly and gives it a new save id, which makes it look as if
    // another device had uploaded level 9.
    account.Profile->LevelData->LevelId = 9;
    account.AddSaveId();
    Game::GetServerUserInfo(); // which saves the server's state, too
    hand.Wait(2);
    // The kill leaves the device's own files at level 6. They have nothing that the server lacks,
    // so the next start has to end at 9 without a choice.
    hand.Kill();
    hand.Start();
    hand.WaitUntil("the server's game", [] { return Game::IsLoaded && Game::User->Level() == 9; }, 60);
}

TEST_F(DeviceStory, AnUploadThatIsOvertakenByTheNextTakesNothingBack) {
    hand.SkipTo(6);
    SwitchTo("phone", 6);
    hand.Wait(5);
    const int coins = Saved("Money1");
    hand.Connection().Once(Mischief::Overtaken, "profile");
    // A change of coins alone doesn't cause an upload, so a request for a new name is sent to get
    // the profile out.
    const auto upload = [this] {
        Game::ServiceProvider->RequestPromise(UserNameOperation({.FirstName = "Robin"}));
        hand.Wait(1);
    };
    upload();
    // The coins lie between the two uploads. The first one doesn't have them and reaches the
    // server after the second, where it must not be taken for the newer state.
    hand.Give("Money1", 500);
    upload();
    hand.Wait(InProcessTransport::LateSeconds + 2);
    hand.Quit();
    SwitchTo("tablet", 6);
    EXPECT_GE(Saved("Money1"), coins + 500);
}

TEST_F(DeviceStory, AWinThatWasCutOffIsAskedAboutToo) {
    hand.SkipTo(8);
    SwitchTo("phone", 8);
    // Keeps the state of the device at chosen moments, to which the story can return later.
    Instants finale(hand);
    // Tests on each line of the log whether a win has been made and not yet reported, and keeps
    // the first such moment. The check of the count prevents later lines from keeping further
    // ones.
    Subscription watching = LogLines().Add(log, [&](const LogLine&) {
        if (finale.Count() == 0 && GameStats::IsWinUnreported()) finale.Keep();
    });
    hand.PlayLevel();
    watching.End();
    ASSERT_EQ(finale.Count(), 1u);
    // Puts the phone back to the moment between winning and reporting, as if it had been cut off
    // there. The question below must count that win: 9 here against 8 on the server.
    finale.ReturnTo(0);
    SwitchTo("tablet", 8);
    hand.Give("Money1", 500);
    Game::ServiceProvider->RequestPromise(UserNameOperation({.FirstName = "Robin"}));
    hand.Wait(2);
    hand.Quit();
    hand.SwitchTo("phone");
    hand.Start();
    hand.WaitFor<ChooseSaveWindow>();
    EXPECT_EQ(hand.TextOf("Saved/Level") + " " + hand.TextOf("Here/Level"), "8 9");
}

TEST_F(DeviceStory, TheChoiceCountsCoinsThatStillFlyToThePlayer) {
    hand.StartAt(6);
    const int coins = Game::User->Items->Money1();
    const ItemCount won(Game::Static->Items->Money1(), 122);
    // The coins are already stored when they are hidden, as happens while they fly across the
    // screen. The shown balance leaves them out, which the ASSERT confirms, but the window for the
    // choice has to count all 122.
    Game::User->Items->Set(won.ItemId, coins + won.Count);
    const HiddenRewards flying = HiddenRewards::Of({won});
    ASSERT_EQ(Game::User->Items->Money1(), coins);
    ChooseSaveWindow::Of(7, 900);
    EXPECT_EQ(hand.TextOf("Here/Image/Coins"), std::to_string(coins + won.Count));
}

TEST_F(DeviceStory, ADeviceThatHasOnlyItsAccountLeftGetsItsGameBackBeforeItUploadsAnything) {
    hand.SkipTo(12);
    SwitchTo("phone", 12);
    for (const bool isOffline : {false, true}) {
        hand.Quit();
        // Removes the saved game and leaves the account, so the device comes back knowing who the
        // player is and nothing of what they had.
        ProfileStore::Delete();
        Preferences::Flush();
        hand.SetOnline(!isOffline);
        hand.Start();
        // Online the lost level 12 must be there as soon as the game is in. Offline nobody can
        // supply it, and the player begins at level 1.
        EXPECT_EQ(Game::User->Level(), isOffline ? 1 : 12);
        if (!isOffline) continue;
        hand.Quit();
        hand.SetOnline(true);
        hand.Start();
        EXPECT_EQ(Game::User->Level(), 12) << "and a new player who was made meanwhile is in nobody's way";
    }
    hand.Wait(10);
    // The empty game from the offline start must not have been uploaded over the one that was
    // lost.
    EXPECT_EQ(LevelOnServer(), 12);
}

TEST_F(DeviceStory, AServerThatCannotHandOutALostGameKeepsItAndThePlayerOnline) {
    hand.SkipTo(12);
    SwitchTo("phone", 12);
    hand.Quit();
    ProfileStore::Delete();
    Preferences::Flush();
    hand.Launch();
    // Twenty failures outlast the tries made at the start. The player is let in with an empty game
    // and must still become connected.
    for (int i = 0; i < 20; ++i) hand.Connection().Once(Mischief::Failing, "update_link.php");
    hand.WaitUntilEntered();
    hand.WaitUntil("the connection", [] { return Game::ServiceProvider->OnConnect().IsResolved(); }, 60);
    hand.PlayLevel();
    hand.Wait(10);
    // One win from level 1 makes 2 on the device, while the server must keep its 12. As both now
    // hold something, the player is asked once the server can hand out the old game.
    EXPECT_EQ(Game::User->Level(), 2);
    EXPECT_EQ(LevelOnServer(), 12);
    hand.WaitUntil("the server", [] { return Hand::Sees("ChooseSaveWindow"); }, 1200);
    hand.Tap("LoadButton");
    hand.WaitUntil("the lost game", [] { return Game::IsLoaded && Game::User->Level() == 12; });
}

TEST_F(DeviceStory, AServerThatTellsOfAGameAndRefusesItLocksNobodyOut) {
    Expect("Refused");
    PlayFurtherOnTablet(true);
    hand.Launch();
    // Adds to the server's regular answer the claim that another save exists at level 8. The
    // request that fetches it is then refused once, which must not be taken for a loss of the
    // account.
    hand.Connection().AddOnce(R"({"profile_changed":true,"remote_profile":{"level":8,"money":50}})",
                              "server");
    hand.Connection().Once(Mischief::Refusing, "update_link.php");
    hand.WaitUntil("the other game", [] { return Game::IsLoaded && Game::User->Level() == 8; }, 60);
}

TEST_F(DeviceStory, AGameThatCameWithALaterAnswerDoesNotReplaceANewerOneAtTheNextStart) {
    PlayFurtherOnTablet(true);
    hand.Launch();
    const StandInAccount& account = hand.Server().Accounts.All.front();
    BaseApiResponse news;
    // Puts the whole other game into the later answer, under the player's id. The device receives
    // it without having asked for it with a request of its own.
    news.Server[account.Uid].Profile = account.Profile;
    news.ProfileChanged = true;
    news.RemoteProfile = ServerRemoteUser{.level = 8};
    hand.Connection().AddOnce(WriteJson(news), "info_server");
    bool isAnswered = false;
    // Notes when the server has heard the request whose answer carries the other game, so that the
    // kill can be timed by it.
    hand.Server().Heard.Add(log, [&](const std::string& what, std::string_view) {
        isAnswered = isAnswered || what == "info_server";
    });
    hand.WaitUntil("the other game", [&] { return isAnswered; });
    Engine::RunFrames(2);
    // The reload into the other game has begun here and is not finished. Killing the device now
    // leaves it with a game that it has received and not yet entered.
    ASSERT_FALSE(Game::IsLoaded);
    hand.Kill();
    SwitchTo("tablet", 8);
    // The tablet goes on and makes the server's game newer than the one left on the phone. The
    // phone has to end with these coins and not go back to what it had received earlier.
    hand.Give("Money1", 500);
    const int coins = Saved("Money1");
    Game::ServiceProvider->RequestPromise(UserNameOperation({.FirstName = "Robin"}));
    hand.Wait(10);
    hand.Quit();
    SwitchTo("phone", 8);
    hand.Wait(10);
    EXPECT_GE(Saved("Money1"), coins);
}

TEST_F(DeviceStory, AGameThatWasLostOnItsWayToAConnectedDeviceIsAskedForAgain) {
    hand.StartAt(6);
    hand.Wait(12);
    StandInAccount& account = *hand.Server().Accounts.Find(Game::User->Uid());
    account.Profile->LevelData->LevelId = 8;
    account.AddSaveId(); // of a tablet
    // The server has handed the other game out and the reply is lost. The connected device has to
    // ask again without a restart, for which a minute is allowed.
    hand.Connection().Once(Mischief::LosingAnswer, "update_link.php");
    Game::GetServerUserInfo();
    hand.WaitUntil("the other game", [] { return Game::IsLoaded && Game::User->Level() == 8; }, 60);
}

TEST_F(DeviceStory, AnotherGameThatIsSlowToComeHoldsNobodyAndWaitsForTheLevelThatTheyBegin) {
    hand.StartAt(6);
    hand.Wait(12);
    StandInAccount& account = *hand.Server().Accounts.Find(Game::User->Uid());
    account.Profile->LevelData->LevelId = 9;
    account.AddSaveId(); // of a tablet
    hand.Connection().Once(Mischief::Late, "update_link.php");
    Game::GetServerUserInfo();
    hand.Wait(1);
    // While the other game is still on its way the menu must stay usable, so that the level can be
    // begun.
    ASSERT_TRUE(Hand::CanTap("BtnPlay"));
    hand.EnterLevel();
    hand.Wait(10);
    ASSERT_TRUE(Game::IsLoaded && Game::PlayField);
    hand.WinLevel();
    // The question waits until the level has been won. The win took this device from 6 to 7, and
    // so it is asked about 9 against 7.
    hand.WaitFor<ChooseSaveWindow>();
    EXPECT_EQ(hand.TextOf("Saved/Level") + " " + hand.TextOf("Here/Level"), "9 7");
}

TEST_F(DeviceStory, ALevelThatIsJustBeginningGoesOnBeforeTheOtherGame) {
    for (const bool hasMoreHere : {false, true}) {
        SCOPED_TRACE(hasMoreHere);
        // The first round leaves the game running at the end, and the second goes on with it.
        if (!hand.IsRunning()) hand.StartAt(6);
        hand.Wait(12);
        StandInAccount& account = *hand.Server().Accounts.Find(Game::User->Uid());
        account.Profile->LevelData->LevelId = 9;
        account.AddSaveId(); // of a tablet
        if (hasMoreHere) hand.Give("boost_tnt", 1);
        Game::GetServerUserInfo();
        // The level is begun in the same moment as the news is asked for, before any frame has
        // run. The answer thus meets a level that is loading and must not end it.
        Game::StartLevel({});
        hand.Wait(10);
        ASSERT_TRUE(Game::IsLoaded && Game::PlayField);
        EXPECT_FALSE(Hand::Sees("ChooseSaveWindow"));
        hand.WinLevel();
        hand.WaitFor<ChooseSaveWindow>();
        hand.Tap("CancelButton");
        hand.WaitUntil("the reload", [] { return !Game::IsLoaded; });
        hand.WaitUntilEntered();
        hand.ReachMenu();
    }
}

TEST_F(DeviceStory, AGiftThatComesWhileTheOtherGameIsOnItsWayIsNotLostUnasked) {
    hand.StartAt(6);
    hand.Wait(12);
    // The server gets level 8 as if from a tablet while this device has nothing new, so the other
    // game could be taken without a question, were it not for the gift.
    StandInAccount& account = *hand.Server().Accounts.Find(Game::User->Uid());
    account.Profile->LevelData->LevelId = 8;
    account.AddSaveId(); // of a tablet
    hand.Connection().Once(Mischief::Late, "update_link.php");
    Game::GetServerUserInfo();
    hand.Wait(2);
    const int coins = Saved("Money1");
    BaseApiResponse news;
    news.Server[account.Uid].Drop.push_back(
        {.Action = "gift", .Items = {ItemCount(1, 50)}, .NeedAddToUserItems = true});
    // Sends the gift straight down the player's channel while the other game is delayed. The gift
    // is added on this device alone, and from then on replacing its game would lose something, so
    // the player has to be asked.
    hand.Server().Push(account.Channel().Name, news);
    hand.Wait(2);
    ASSERT_EQ(Saved("Money1"), coins + 50);
    hand.WaitFor<ChooseSaveWindow>();
    hand.Tap("LoadButton");
    hand.WaitUntil("the other game", [] { return Game::IsLoaded && Game::User->Level() == 8; });
}

TEST_F(DeviceStory, WhoTapsOnWhileTheQuestionComesUpGivesUpNeitherGame) {
    PlayOnBoth();
    for (const char* button : {"CancelButton", "LoadButton"}) {
        hand.Start();
        hand.WaitFor<ChooseSaveWindow>();
        // The button's place is taken from a first run, because in the second one the taps begin
        // before the window can be searched for it.
        const Vector2 place = *Hand::PointOn(*Hand::FindAll(button).front());
        hand.Kill();
        hand.Launch();
        hand.WaitUntil("the question",
                       [] { return Game::Windows && Game::Windows->OpenedWindowsCount() > 0; });
        // Eight taps of 0.3 seconds each go on for about 2.4 seconds at the very place of the
        // button. Taps meant for whatever was there before must not make the choice.
        for (int tap = 0; tap < 8; ++tap) {
            Pointer::Press(place);
            hand.Wait(0.05);
            Pointer::Release();
            hand.Wait(0.25);
        }
        EXPECT_TRUE(Hand::Sees("ChooseSaveWindow")) << button;
        hand.Kill();
    }
}

TEST_F(DeviceStory, AGameThatWasLostOnItsWayToADeviceIsNotReplacedUnasked) {
    hand.SkipTo(6);
    // Both devices upload 500 coins in turn, and the tablet does so last. The phone is thus behind
    // the server when it is taken up again.
    for (const char* device : {"phone", "tablet"}) {
        SwitchTo(device, 6);
        hand.Give("Money1", 500);
        Game::ServiceProvider->RequestPromise(UserNameOperation({.FirstName = "Robin"}));
        hand.Wait(10); // the journal goes out
        hand.Quit();
    }
    hand.SwitchTo("phone");
    hand.Launch();
    hand.Connection().Once(Mischief::LosingAnswer, "server");
    hand.WaitUntilEntered();
    // The server has answered with the newer game, but the phone never got it. What is added now
    // is the phone's own, and a server that believes the game was delivered must not let either
    // side replace the other silently.
    hand.Give("boost_tnt", 1);
    hand.Kill();
    hand.Start();
    hand.WaitFor<ChooseSaveWindow>();
}

TEST_F(DeviceStory, ALateAnswerDoesNotUndoThePlayersChoice) {
    Expect("Refused");
    PlayFurtherOnTablet();
    hand.Launch();
    hand.Connection().Once(Mischief::Late, "server");
    hand.WaitUntilEntered();
    // Given before the late answer comes, so that there is something to lose here and the question
    // is put.
    hand.Give("Money1", 100);
    hand.WaitFor<ChooseSaveWindow>();
    // The choice is refused a hearing four times, while answers from before it may still arrive.
    // Level 6 on both sides at the end shows that the choice stood and reached the server after
    // all.
    for (int i = 0; i < 4; ++i) hand.Connection().Once(Mischief::Failing, "update_link.php");
    hand.Tap("CancelButton");
    hand.Wait(30);
    EXPECT_EQ(Game::User->Level(), 6);
    EXPECT_EQ(LevelOnServer(), 6);
}

TEST_P(LateGameStory, EndsNoLevelAndIsOfferedAfterwards) {
    PlayFurtherOnTablet(true);
    hand.Launch();
    // Each request for the other game meets the fault until it is lifted below. By then the level
    // is running, so the game arrives in the middle of it.
    hand.Connection().FromNowOn(GetParam(), "update_link.php");
    hand.WaitUntilEntered();
    Game::StartLevel({});
    hand.Wait(5);
    hand.Connection().FromNowOn(Mischief::None);
    hand.Wait(20);
    ASSERT_TRUE(Game::IsLoaded && Game::PlayField);
    EXPECT_EQ(Game::User->Level(), 6);
    // The profile behind the running game is checked as well, since the other one must not slip in
    // there while the level goes on.
    EXPECT_EQ(Game::ServiceProvider->Data()->User->LevelData->LevelId, 6);
    hand.RunOutOfMoves();
    hand.Wait(5);
    EXPECT_FALSE(hand.Sees("ChooseSaveWindow")) << "more moves may save the level";
    // The level is won after a further chance, which takes this device to 7. The question comes
    // after that, with 8 on the server.
    hand.Tap("BtnTryAgain");
    hand.WinLevel();
    hand.WaitFor<ChooseSaveWindow>(60);
    EXPECT_EQ(hand.TextOf("Saved/Level") + " " + hand.TextOf("Here/Level"), "8 7");
    hand.Tap("LoadButton");
    hand.WaitUntil("the other game", [] { return Game::IsLoaded && Game::User->Level() == 8; });
}

TEST_F(DeviceStory, WhatWasWonSinceTheOtherGameWasChosenIsNotGivenUpUnasked) {
    PlayOnBoth();
    hand.Start();
    hand.WaitFor<ChooseSaveWindow>();
    // The other game is chosen, but the request for it gets no answer before the kill. The choice
    // is then made and not carried out.
    hand.Connection().Once(Mischief::Silent, "update_link.php");
    hand.Tap("LoadButton");
    hand.Kill();
    hand.SetOnline(false);
    hand.Start();
    hand.ReachMenu();
    // Offline the tablet goes on with its own game from 8 to 9. The earlier choice was made
    // without this level, so it no longer holds, and the player is asked again with "7 9".
    hand.PlayLevel();
    hand.Kill();
    hand.SetOnline(true);
    hand.Start();
    hand.WaitFor<ChooseSaveWindow>();
    EXPECT_EQ(hand.TextOf("Saved/Level") + " " + hand.TextOf("Here/Level"), "7 9");
}
