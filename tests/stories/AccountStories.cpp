#include "stories/SignInStory.h"

#include "config/Settings.h"
#include "config/items/StaticProfileItem.h"
#include "config/store/FileResourcesLoader.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/StorePage.h"
#include "engine/data/Files.h"
#include "engine/device/Device.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/SimulatedServices.h"
#include "engine/device/Simulation.h"
#include "engine/draw/TextLayout.h"
#include "engine/scene/Scene.h"
#include "engine/time/Engine.h"
#include "foundation/GameTime.h"
#include "net/IServiceProvider.h"
#include "net/operations/AccountOperations.h"
#include "net/operations/UserOperations.h"
#include "offers/bank/UserBank.h"
#include "offers/payments/BankPayments.h"
#include "offers/store/AbstractStorePurchases.h"
#include "platform/adverts/RewardedAdvert.h"
#include "platform/notifications/MobileNotifications.h"
#include "profile/UserAdType.h"
#include "profile/UserData.h"
#include "profile/UserInfoStats.h"
#include "profile/UserLivesInfo.h"
#include "profile/UserRegisterData.h"
#include "profile/UserSettings.h"
#include "profile/locations/UserLocation.h"
#include "profile/locations/UserLocations.h"
#include "service/local/ProfileStore.h"
#include "social/AccountSwitch.h"
#include "social/MobileSocialConnector.h"
#include "social/SocialNetwork.h"
#include "social/UserFriends.h"
#include "social/adapters/mobile/MobileAdapter.h"
#include "standin/InProcessTransport.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/NoConnectionWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/TutorController.h"
#include "ui/hud/tutorials/StartWindowTutors.h"
#include "ui/windows/menu/account/ChooseSaveWindow.h"
#include "ui/windows/menu/account/GDPRWindow.h"
#include "ui/windows/menu/account/LoadProfileWindow.h"
#include "ui/windows/menu/dialogs/EventUpdateWindow.h"
#include "ui/windows/menu/dialogs/ExitWindow.h"
#include "ui/windows/menu/dialogs/ForcedUpdateWindow.h"

namespace {
// Adds the steps that many account tests share to the sign-in fixture. It holds no state of its
// own: what a helper leaves behind is the running game, the device's files and the server's
// accounts, so the order in which the helpers are called is the state.
class AccountStory : public SignInStory {
protected:
    // With the level left at 0 it takes up the game that the device already has, which is how
    // tests look at what survived a quit. It insists on reaching the menu, so a test that expects
    // a window on the way there uses Launch and waits for that window itself.
    void StartOn(const std::string& device, int level = 0) {
        hand.SkipTo(level);
        Launch(device);
        hand.WaitUntilEntered();
        hand.ReachMenu();
    }
    /// To level 5, with a coin that the server hasn't got. At the next connect it tells of level 9.
    void PlayWhileAnotherDeviceGoesOn() {
        StartOn("phone", 4);
        hand.PlayLevel();
        // The server has to hear of level 5 before the coin is given. Without this pause the coin
        // could go out along with the level, and the two games would no longer differ by it.
        hand.Wait(10);
        hand.Give("Money1", 1);
        // Merely prepared here. The caller has to bring about the next connect, for instance by
        // leaving the game for a while or reloading it, before the choice of saves appears.
        hand.Connection().AnswerOnce(R"({"profile_changed":true,"remote_profile":{"level":9,"money":50}})",
                                     "info_server");
    }
    /// Only the server remembers anything.
    void ThrowTheDeviceAway() {
        // What hasn't reached the server by now is lost with the device, so without the pause a
        // later offer of the earlier game could lack the last progress.
        hand.Wait(10); // the journal goes out
        hand.Quit();
        hand.ForgetAllButServer();
    }
    /// Robin has signed in at level 14 on a phone, and now plays at level 5 on a tablet. Gives the phone's
    /// uid.
    std::string PlayOnTwoDevices() {
        StartOn("phone", 14);
        // Taken before the sign-in and compared after it: linking a social account has to keep the
        // guest's uid, not hand out another one. Callers later look up the phone's account on the
        // server by this uid.
        const std::string uid = Game::User->Uid();
        SignIn();
        HearThatItIsSaved();
        EXPECT_EQ(Game::User->Uid(), uid);
        ThrowTheDeviceAway();
        StartOn("tablet", 5);
        return uid;
    }
    static bool IsSignedIn() { return Game::Social->Adapter->IsLoggedIn; }
    // Joins uid and level, as in "100001 at 14", so that one comparison notices both a change of
    // account and lost progress.
    static std::string Who() { return Game::User->Uid() + " at " + std::to_string(Game::User->Level()); }
};
} // namespace

TEST_F(AccountStory, NamePictureLanguageAndSoundAreThereTheNextDay) {
    StartOn("phone", 4);
    hand.Tap("BtnSettings");
    hand.Tap("ToggleSound");
    // Two taps cancel each other, so chat has to be on the next day, while the sound, tapped once,
    // has to be off. Together they tell a stored setting from a default one.
    hand.Tap("BtnChatOnOff");
    hand.Tap("BtnChatOnOff");
    hand.Tap("BtnChangeName");
    hand.Tap("AvatarList/ava_bear");
    hand.Tap("AvatarList/ava_owl"); // it is locked, and only says why
    hand.Tap("EditUsername");
    // The name looks like markup on purpose. The profile has to keep it letter for letter, while
    // the label has to show it as plain text, which is why the two checks compare with different
    // strings.
    hand.Type("FieldName", "<b>Mo @1");
    hand.Tap("NameChangeWindow/BtnSave");
    hand.Tap("ChangeProfileWindow/Save");
    hand.Wait(1);
    EXPECT_EQ(hand.TextOf("UserName"), PlainText("<b>Mo @1"));
    hand.Back();
    hand.Tap("BtnLanguage");
    hand.Tap("LanguageChangeWindow/ru");
    // A change of language loads the game anew, so the menu has to be reached again before the
    // quit.
    WaitForReload();
    hand.ReachMenu();

    hand.Quit();
    hand.Pass(Hand::Days(1));
    StartOn("phone");
    EXPECT_EQ(Game::User->FirstName(), "<b>Mo @1");
    EXPECT_EQ(Game::User->Avatar->ModelId, "ava_bear");
    EXPECT_FALSE(Game::User->Settings->IsSound);
    EXPECT_TRUE(Game::User->Settings->IsMusic && Game::User->Settings->IsChatOn);
    hand.Tap("BtnSettings");
    hand.Wait(1);
    EXPECT_TRUE(hand.SeesText("Настройки"));
}

TEST_F(AccountStory, ANameIsSavedAsTheServerKeepsIt) {
    StartOn("phone", 4);
    hand.Tap("BtnSettings");
    hand.Tap("BtnChangeName");
    hand.Tap("EditUsername");
    // Pairs of what is typed and what has to be left of it. Too long a name is cut between whole
    // emoji, and spaces at either end stay. The device and the server have to arrive at the same
    // text, or a player would see another name than their friends do.
    const std::pair<const char*, const char*> names[] = {
        {"Mo 🍓🍓🍓🍓🍓🍓🍓🍓🍓🍓🍓🍓", "Mo 🍓🍓🍓🍓🍓🍓🍓🍓"}, // there is no room for more emoji
        {"  Mo ", "  Mo "},
    };
    for (const auto& [typed, kept] : names) {
        hand.Type("FieldName", typed);
        hand.Tap("NameChangeWindow/BtnSave");
        hand.Wait(10); // the journal goes out
        EXPECT_EQ(Game::User->FirstName(), kept);
        EXPECT_EQ(hand.Server().CardOf(Game::User->Uid())->Info->FirstName.value_or(""), kept);
        // Saving has closed the field for the name, so it is opened again for the next pair.
        hand.Tap("EditUsername");
    }
}

TEST_F(AccountStory, WhoHasChangedTheirNameGoesOnWithoutALostTap) {
    StartOn("phone", 4);
    hand.Tap("BtnSettings");
    hand.Tap("BtnChangeName");
    hand.Tap("EditUsername");
    hand.Type("FieldName", "Mo");
    hand.Tap("NameChangeWindow/BtnSave");
    // The tapping begins the moment the tab can be reached, since a tap would be lost, if at all,
    // just after the window above has gone.
    hand.WaitUntil("the window below", [] { return Hand::CanTap("FramesTab"); });
    for (int tap = 0; tap < 8; ++tap) {
        // Even taps go to the frames and odd ones to the avatars, so each tap has to change what
        // is seen. After tap 3, for example, the list of frames must be gone; a swallowed tap
        // leaves it in view and is named by its number.
        const bool wantsFrames = tap % 2 == 0;
        Hand::TapNow(*Scene::Find(wantsFrames ? "FramesTab" : "AvatarsTab"));
        hand.Wait(0.2);
        EXPECT_EQ(Hand::Sees("FramesList"), wantsFrames) << tap;
    }
}

TEST_F(AccountStory, OthersSeeANewNameAndPictureWithoutALevelBeingPlayed) {
    StartOn("phone", 4);
    hand.Tap("BtnSettings");
    hand.Tap("BtnChangeName");
    hand.Tap("EditUsername");
    hand.Type("FieldName", "Mo");
    hand.Tap("NameChangeWindow/BtnSave");
    hand.Tap("EditUsername");
    // Spaces around a zero-width space and a Hangul filler: not empty, yet nothing to be seen.
    // Saving it must leave the earlier "Mo" in place, which the server's card shows further down.
    hand.Type("FieldName", " \u200B\u3164 "); // nobody could read that
    hand.Tap("NameChangeWindow/BtnSave");
    hand.Tap("AvatarList/ava_bear");
    hand.Tap("ChangeProfileWindow/Save");
    hand.Wait(10); // the journal goes out
    // No level has been played since the change, so the name and the picture must have gone out on
    // their own account.
    const Maybe<ServerUser> card = hand.Server().CardOf(Game::User->Uid());
    EXPECT_EQ(card->Info->FirstName.value_or(""), "Mo");
    EXPECT_EQ(card->Info->AvatarId, Game::User->Avatar->Id);
}

TEST_F(AccountStory, OnASecondDeviceTheSavedGameIsLoaded) {
    const std::string phone = PlayOnTwoDevices();
    SignIn();
    hand.WaitFor<ChooseSaveWindow>();
    // The saved game is the phone's at 14 and the one here is the tablet's at 5. Reading both
    // labels in one string also catches the two being swapped.
    EXPECT_EQ(hand.TextOf("Saved/Level") + " " + hand.TextOf("Here/Level"), "14 5");
    hand.Tap("LoadButton");
    HearThatItIsSaved();
    EXPECT_EQ(Who(), phone + " at 14");
    EXPECT_EQ(Game::User->FirstName(), "Robin");
    EXPECT_TRUE(IsSignedIn());
    EXPECT_TRUE(IsAtRest());
    // Gives anything left in the tablet's journal time to go out. If it were sent under the
    // account just loaded, the phone's game would be overwritten, and the level on the server
    // would no longer be 14.
    hand.Wait(10);
    EXPECT_EQ(hand.Server().Accounts.Find(phone)->Level, 14) << "nothing of the tablet's game has gone to it";

    hand.Tap("BtnSettings");
    hand.Tap("BtnSave");
    // The button that signs in also signs out, after a confirmation. Signing out undoes the link
    // to the network and nothing else: uid and level stay those of the phone's game.
    hand.Tap("GoogleButton");
    hand.Tap("InfoWindow/GreenButton");
    WaitForReload();
    hand.WaitFor<InfoWindow>();
    EXPECT_TRUE(hand.SeesText("stays saved"));
    EXPECT_FALSE(IsSignedIn());
    EXPECT_EQ(Who(), phone + " at 14");
}

TEST_F(AccountStory, ConfigurationThatComesWithAnAccountIsStored) {
    const std::string phone = PlayOnTwoDevices();
    const auto& account = *hand.Server().Accounts.Find(phone);
    // The real account's uid, key and profile are copied, so that the switch itself succeeds and
    // the added files are all that is out of the ordinary.
    LinkToSNOperation::Response answer;
    answer.Uid = account.Uid;
    answer.AuthKey = account.AuthKey;
    answer.Profile = account.Profile;
    // Three cases: a file with version 7, one without a version, and one whose name would climb
    // out of its folder. The first has to be stored as 7, the second as 1, and the third has to
    // leave nothing, which reads as 0.
    answer.Files = ReadJson<Json::Map>(R"({"level_settings":{"data":"{\"1\":{\"id\":1}}","ver":7},
                                           "cups":{"data":"{}"}, "../stranger":{"data":"{}","ver":7}})");
    SignIn();
    hand.WaitFor<ChooseSaveWindow>();
    // Queued once the choice is on screen, because signing in has itself asked auth.php. Set any
    // earlier, the prepared answer would be used up by that request instead of by the button.
    hand.Connection().AnswerOnce(WriteJson(answer), "auth.php");
    hand.Tap("LoadButton");
    WaitForReload();
    FileVersionsByGroup& store = FileResourcesLoader::GetGroup(1);
    EXPECT_EQ(store.GetMax("level_settings"), 7);
    EXPECT_EQ(store.GetMax("cups"), 1) << "it has no version";
    EXPECT_EQ(store.GetMax("../stranger"), 0);
}

TEST_F(AccountStory, TheFriendsOfASocialAccountAreAskedForUntilTheyHaveCome) {
    StartOn("phone", 14);
    Game::Social->Adapter->ChangeAdapter("vk").Then([] { MobileSocialConnector::Connect("vk"); });
    HearThatItIsSaved();
    std::vector<std::string> asked;
    hand.Server().Heard.Add(log, [&](const std::string& what, std::string_view text) {
        if (what == "getsnuids") asked.emplace_back(text);
    });
    // Loads the friends and gives their number. It waits until the promise is no longer pending,
    // not until it succeeds, because one of the loads below meets a failing request.
    const auto load = [this] {
        const Promise<> loading = Game::User->Friends->Load(false, false);
        hand.WaitUntil("the friends", [&] { return !loading.IsPending(); });
        hand.Wait(1);
        return Game::User->Friends->GetRealServerData().size();
    };
    // The number before the network has any friends to name. Later loads are measured against it,
    // so the test doesn't depend on how many friends the game supplies by itself.
    const std::size_t ofTheGame = load();

    auto& vk = dynamic_cast<SimulatedSignIn&>(*OutsideServices::All().Accounts("vk"));
    vk.answers["friends.getAppUsers"] = R"({"response":[707,808]})";
    vk.answers["users.get"] = R"({"response":[{"id":707},{"id":808}]})";
    // The first load after this fails to turn the network's ids into players and must give the old
    // number. The second has to ask again and gain friends, and the third must not ask any more.
    hand.Connection().Once(Mischief::Failing, "getsnuids");
    EXPECT_EQ(load(), ofTheGame);
    EXPECT_GT(load(), ofTheGame);
    load();
    // One request in four loads: the failed one never got as far as the server's listener, and
    // once the friends have come nothing more is asked.
    EXPECT_THAT(asked, testing::ElementsAre(testing::HasSubstr("808")));
}

TEST_F(AccountStory, WhoKeepsTheGameOfTheDeviceOrFailsToLinkHasItWhole) {
    PlayOnTwoDevices();
    const std::string tablet = Who();
    // The choice has to be open before the connection is spoiled. Signing in uses auth.php as well
    // and would otherwise meet the trouble that is meant for the button.
    const auto load = [this](auto spoil) {
        hand.WaitFor<ChooseSaveWindow>();
        spoil();
        hand.Tap("LoadButton");
    };
    const auto way = [this](Mischief mischief) {
        // The mischief is copied into the inner lambda, since that one runs after this call has
        // returned and a reference would dangle.
        return [=, this] { hand.Connection().Once(mischief, "auth.php"); };
    };
    const auto noProfile = [this] {
        hand.Connection().AnswerOnce(R"({"uid":"100001","auth_key":"key"})", "auth.php");
    };
    // The order counts: the first two endings decline the saved game, and those from index 2 on
    // try to load it and fail. The check for a message in the loop relies on that division.
    const std::function<void()> endings[] = {
        [&] { hand.Tap("CancelButton"); },      [&] { hand.Tap("Cross"); },
        [&] { load(way(Mischief::Refusing)); }, [&] { load(way(Mischief::LosingAnswer)); },
        [&] { load(way(Mischief::Garbling)); }, [&] { load(noProfile); },
    };
    Expect("[QueryManager]");
    for (const auto& ending : endings) {
        SCOPED_TRACE(&ending - endings);
        SignIn();
        ending();
        hand.WaitUntil("the end of the attempt", [] { return !MobileSocialConnector::IsLoading(); });
        hand.Wait(0.5);
        // A player who declined is told of no failure, and one whose load failed has to be. For
        // index 1 neither text nor window may show; for index 2 one of them must.
        EXPECT_EQ(Hand::SeesText("That didn't get through") || Hand::Sees("NoConnectionWindow"),
                  &ending - endings >= 2);
        hand.ReachMenu();
        EXPECT_EQ(Who(), tablet);
        EXPECT_FALSE(IsSignedIn());
        EXPECT_TRUE(IsAtRest());
    }
    // After six attempts the tablet's game has to be on the device already, so it is killed
    // instead of being left to end in good order.
    hand.Kill();
    StartOn("tablet");
    EXPECT_EQ(Who(), tablet);
}

TEST_F(AccountStory, WhoWasCutOffBeforeTheChoiceOfGamesIsNotSaidToBeConnected) {
    PlayOnTwoDevices();
    SignIn();
    hand.WaitFor<ChooseSaveWindow>();
    hand.Wait(2);
    hand.Kill();
    Launch("tablet");
    // The game was killed with the choice unanswered, so the sign-in was never completed. The next
    // start has to say so before the menu is reached, which is why Launch is used here and not
    // StartOn.
    hand.WaitFor<InfoWindow>();
    EXPECT_TRUE(Hand::SeesText("Signed out"));
    hand.ReachMenu();
    EXPECT_FALSE(IsSignedIn());
}

TEST_F(AccountStory, WhoWasCutOffAfterTheChoiceOfGamesIsConnected) {
    PlayOnTwoDevices();
    SignIn();
    hand.WaitFor<ChooseSaveWindow>();
    hand.Tap("LoadButton");
    // The game stops being loaded once the choice has been taken over and the reload begins. A
    // kill from then on must no longer undo the sign-in.
    hand.WaitUntil("the reload", [] { return !Game::IsLoaded; });
    hand.Kill();
    StartOn("tablet");
    EXPECT_TRUE(IsSignedIn());
}

TEST_F(AccountStory, ASignInWithoutAnAnswerCanBeAskedForAgain) {
    StartOn("phone", 14);
    // The dialog never reports back. The button must not stay blocked by that, so a tap after the
    // longest time that a dialog may need to appear has to start a new attempt. That one has no
    // prepared answer and goes through.
    Simulation::Answer("sign in", {SimulatedAnswer::Ending::Never});
    SignIn();
    hand.Wait(MobileAdapter::LongestWayToScreen + 1);
    hand.Tap("GoogleButton");
    HearThatItIsSaved();
    EXPECT_TRUE(IsSignedIn());
}

TEST_F(AccountStory, TheSecondOfTwoTapsOnASignInAsksNothing) {
    StartOn("phone", 14);
    Simulation::Answer("sign in", {.delay = 3});
    // A snare for the second tap: if it asked too, it would receive this refusal. The first answer
    // takes 3 seconds, so the second tap falls while the first is still open.
    Simulation::Answer("sign in", {SimulatedAnswer::Ending::Cancel});
    SignIn();
    hand.Tap("GoogleButton");
    HearThatItIsSaved();
    EXPECT_TRUE(IsSignedIn());
}

TEST_F(AccountStory, ASignInThatIsAnsweredTooLateDisturbsNeitherALevelNorTheNextLoad) {
    StartOn("phone", 14);
    // The answer takes 30 seconds, so after the pause of one second the attempt is surely still
    // open when the test moves on.
    const auto signInLate = [this] {
        Simulation::Answer("sign in", {.delay = 30});
        SignIn();
        hand.Wait(1);
    };
    signInLate();
    hand.LeaveFor(Hand::Hours(1));
    WaitForReload();
    hand.WaitFor<InfoWindow>();
    EXPECT_TRUE(Hand::SeesText("Signed out"));
    hand.ReachMenu();
    // Long enough for the late answer to arrive after the reload. It belongs to an attempt that
    // the player has already been told is over, so it must neither sign them in nor leave the game
    // busy.
    hand.Wait(30);
    EXPECT_TRUE(IsAtRest());
    EXPECT_FALSE(IsSignedIn());

    hand.Quit();
    StartOn("phone");
    signInLate();
    hand.ReachMenu();
    hand.EnterLevel();
    // This time a level is open when the answer comes. The player gets a message in place of a
    // reload, which would have thrown them out of the level.
    hand.WaitUntil("word of it", [] { return Hand::SeesText("Sign in to save"); }, 60);
    EXPECT_TRUE(Game::IsLoaded && Game::IsInGame());
    EXPECT_FALSE(IsSignedIn());
}

TEST_F(AccountStory, ASignInThatStartsSlowlyOpensOnceAndOnlyWhereItWasAskedFor) {
    StartOn("phone", 14);
    int dialogs = 0;
    const auto signInSlowly = [&](SimulatedAnswer::Ending ending) {
        Simulation::Answer("sign in start", {.delay = 8});
        Simulation::SetPerson([&dialogs, ending](const Simulation::Question& question) {
            const bool isDialog = question.kind == "sign in";
            dialogs += isDialog;
            return Promise<SimulatedAnswer>::Resolved(isDialog ? SimulatedAnswer{ending} : SimulatedAnswer());
        });
        SignIn();
        hand.Wait(1);
    };
    signInSlowly(SimulatedAnswer::Ending::Success);
    hand.ReachMenu();
    hand.EnterLevel();
    hand.Wait(10);
    // Ten seconds have passed and the start takes 8, so a dialog would have opened by now. It was
    // asked for in the menu and must not cover a level.
    EXPECT_EQ(dialogs, 0) << "over a level";

    hand.Quit();
    StartOn("phone");
    signInSlowly(SimulatedAnswer::Ending::Cancel);
    hand.Tap("GoogleButton");
    hand.Wait(10);
    // Reads the count and sets it back to 0 in one step, so that the last part starts afresh. Two
    // taps during the slow start have to share one dialog.
    EXPECT_EQ(std::exchange(dialogs, 0), 1) << "for two taps";

    hand.Quit();
    StartOn("phone");
    signInSlowly(SimulatedAnswer::Ending::Success);
    hand.Tap("GoogleButton");
    HearThatItIsSaved();
    hand.EnterLevel();
    hand.Wait(10);
    // The later pause would reveal a second dialog, opened by the second tap after the first had
    // already signed the player in.
    EXPECT_EQ(dialogs, 1);
    EXPECT_TRUE(IsSignedIn());
}

TEST_F(AccountStory, ANetworkThatIsSlowToNameThePlayerEndsNoLevel) {
    StartOn("phone", 14);
    Simulation::Answer("account", {}); // who has signed in
    // Answers are used in the order they are queued: the first request for the account is served
    // at once and the next one takes 30 seconds. By then a level is open, and the late name must
    // not end it.
    Simulation::Answer("account", {.delay = 30});
    MobileSocialConnector::SignIn("vk");
    hand.Wait(2);
    hand.ReachMenu();
    hand.EnterLevel();
    hand.Wait(30);
    EXPECT_TRUE(Game::IsLoaded && Game::IsInGame());
    EXPECT_TRUE(IsSignedIn());
}

TEST_F(AccountStory, WhoSignsInWhileTheGameLoadsAnewReadsThatTheyAreSignedOut) {
    PlayOnTwoDevices();
    const std::string tablet = Who();
    // Two moments for the interruption: first while the server's answer is still on its way, then
    // with the choice of games already open. Both have to end in the same message and the same
    // unchanged game.
    for (const bool isAsked : {false, true}) {
        if (!isAsked) hand.Connection().Once(Mischief::Late, "auth.php");
        SignIn();
        // Both arms of a conditional have to agree in type, and the pause yields nothing, so the
        // window is cast to void.
        isAsked ? void(hand.WaitFor<ChooseSaveWindow>()) : hand.Wait(1);
        hand.LeaveFor(Hand::Hours(1));
        WaitForReload();
        hand.WaitFor<InfoWindow>();
        EXPECT_TRUE(Hand::SeesText("Signed out")) << isAsked;
        hand.ReachMenu();
        // In the first round the held-back answer arrives during this pause. It must not link or
        // load anything after the player has read that they are signed out.
        hand.Wait(InProcessTransport::LateSeconds);
        EXPECT_FALSE(IsSignedIn());
        EXPECT_EQ(Who(), tablet);
        EXPECT_TRUE(IsAtRest());
    }
}

TEST_F(AccountStory, ASwitchWhoseProfileCannotBeWrittenLeavesTheOldAccountWhole) {
    PlayOnTwoDevices();
    const std::string tablet = Who();
    SignIn();
    hand.WaitFor<ChooseSaveWindow>();
    const std::string profile = ProfileStore::PathOf(ProfileStore::DATA_FILE_NAME);
    // Writing fails as on a read-only disk for each path that begins with the profile's, so files
    // named after it with an ending are refused too. Reading, and all other paths, get 0 and go on
    // as usual.
    Files::PretendRefusal([&](const std::string& path, bool isToBeWritten) {
        return isToBeWritten && path.starts_with(profile) ? EROFS : 0;
    });
    Expect("user_data");
    hand.Tap("LoadButton");
    hand.WaitUntil("the end of the attempt", [] { return !MobileSocialConnector::IsLoading(); });
    Files::PretendRefusal({});
    hand.ReachMenu();
    EXPECT_EQ(Who(), tablet);
    // Writing is allowed again, so this coin is saved under the old account. The restart then
    // shows that the failed switch left no half-made account to be picked up.
    hand.Give("Money1", 1);
    hand.Kill();
    StartOn("tablet");
    EXPECT_EQ(Who(), tablet);
}

TEST_F(AccountStory, ASwitchOfAccountsThatWasCutOffIsCompletedByTheNextStart) {
    const std::string phone = PlayOnTwoDevices();
    const StandInAccount& saved = *hand.Server().Accounts.Find(phone);
    // Leaves something unsent in the tablet's journal. If the completed switch sent it under the
    // new account, the phone's player would be renamed, so the server must still say "Robin" at
    // the end.
    Game::ServiceProvider->MultiRequest(UserNameOperation({.FirstName = "Of the tablet"}));
    // The state in which a switch that was cut off leaves the device: the new account is noted
    // down, but the game still runs on the old one. The next start has to finish from this note.
    FileResourcesLoader::NoGroup().SaveJson(
        AccountSwitch::FileName, AccountSwitch{saved.Uid, saved.AuthKey, saved.Profile, saved.Global});
    hand.Quit();
    StartOn("tablet");
    hand.Wait(10);
    EXPECT_EQ(Who(), phone + " at 14");
    EXPECT_EQ(hand.Server().Accounts.Find(phone)->Name, "Robin");
    EXPECT_TRUE(IsAtRest());
}

TEST_F(AccountStory, WhoInstallsTheGameAgainIsOfferedTheEarlierOne) {
    StartOn("phone", 14);
    const std::string earlier = Who();
    ThrowTheDeviceAway();
    Launch("phone");
    hand.WaitFor<LoadProfileWindow>();
    // The refusal meets the player's yes. The start has to go on with the new guest at level 1,
    // and because the yes was never fulfilled, the next launch has to offer the earlier game
    // again.
    hand.Connection().Once(Mischief::Refusing, "auth.php");
    Expect("Refused");
    hand.Tap("BtnYes");
    hand.WaitUntilEntered(); // the start goes on without it
    EXPECT_EQ(Game::User->Level(), 1);

    hand.Kill();
    Launch("phone");
    hand.WaitFor<LoadProfileWindow>();
    hand.Tap("BtnYes");
    WaitForReload();
    hand.ReachMenu();
    EXPECT_EQ(Who(), earlier);
}

TEST_F(AccountStory, TheFurtherGameOfADeviceIsOfferedUntilItsPlayerSaysNo) {
    StartOn("phone", 14);
    int earlier = 14;
    // In the first round the server's 14 is offered against a new game at 5. After the no, the 5
    // is what the server keeps, so the second round has to offer 5 against 2.
    for (const int level : {5, 2}) { // won before the server was reached
        ThrowTheDeviceAway();
        hand.SetOnline(false);
        hand.SkipTo(level);
        hand.SetOnline(true);
        // Two starts in a row: a question that was left unanswered has to come back. Only the tap
        // on no, below, ends it for good.
        for (int start = 0; start < 2; ++start) {
            if (hand.IsRunning()) hand.Kill();
            Launch("phone");
            hand.WaitFor<LoadProfileWindow>(60);
            EXPECT_TRUE(hand.SeesText("level " + std::to_string(earlier)));
        }
        hand.Tap("BtnNo");
        hand.ReachMenu();
        hand.Wait(10);
        hand.Quit();
        StartOn("phone");
        hand.Wait(10);
        EXPECT_FALSE(Game::Windows->GetOpenWindow<LoadProfileWindow>());
        earlier = level;
    }
}

TEST_F(AccountStory, TheEarlierGameIsOfferedWhileATutorialWaitsForItsWindow) {
    StartOn("phone", 14);
    ThrowTheDeviceAway();
    hand.SetOnline(false);
    StartOn("phone", 9);
    // Sets the tutorial back so that it is due again after the reload. The game is still offline
    // then, and the offer can't come before the tutorial has begun to wait.
    Game::User->Settings->Set(ChoosePowerUpTutor::KEY, 0);
    hand.Wait(1);
    Game::Reload(false, false);
    hand.WaitUntilEntered();
    hand.ReachMenu();
    // Without an active tutorial the rest would pass without showing anything, so the test stops
    // here if there is none.
    ASSERT_TRUE(Game::TutorController->IsAnyTutorActive());
    hand.SetOnline(true);
    hand.WaitFor<LoadProfileWindow>(60);
}

TEST_F(AccountStory, AnEarlierGameThatWasRefusedIsNotOfferedAgainByALateAnswer) {
    StartOn("phone", 14);
    ThrowTheDeviceAway();
    Launch("phone");
    hand.WaitFor<LoadProfileWindow>();
    // The journal's answer is held back, and the coin gives the journal something to send. The
    // player says no in the meantime, and an answer from before the no must not bring the offer
    // back, even after a day away.
    hand.Connection().Once(Mischief::Late, "fllogs2");
    hand.Give("Money1", 1);
    Game::ServiceProvider->ForceLog();
    hand.Wait(1);
    hand.Tap("BtnNo");
    hand.Wait(InProcessTransport::LateSeconds + 10);
    hand.LeaveFor(Hand::Days(1));
    WaitForReload();
    hand.Wait(10);
    EXPECT_FALSE(hand.Sees("LoadProfileWindow"));
}

TEST_F(AccountStory, AnEarlierGameThatComesWhileTheGameLoadsAnewLeavesThatInPeace) {
    StartOn("phone", 14);
    ThrowTheDeviceAway();
    Launch("phone");
    hand.WaitFor<LoadProfileWindow>();
    hand.Connection().Once(Mischief::Late, "auth.php");
    hand.Tap("BtnYes");
    // Stops 0.15 seconds short of the late answer, so that it arrives in the middle of the reload
    // that follows.
    hand.Wait(InProcessTransport::LateSeconds - 0.15);
    Game::Reload(true, true);
    hand.Wait(10);
    EXPECT_TRUE(Game::IsLoaded);
}

TEST_F(AccountStory, WhoAcceptsAnEarlierGameThatIsNotThereAnyMoreKeepsThePresentOne) {
    StartOn("phone", 14);
    ThrowTheDeviceAway();
    Launch("phone");
    hand.WaitFor<LoadProfileWindow>();
    // The advertising id now leads to the present account, so the earlier game can't be found by
    // it when the player accepts the offer.
    hand.Server().Accounts.Link("advert", Game::User->RegisterData->AdvertisingId(), Game::User->Uid());
    hand.Give("Money1", 500);
    const int coins = Saved("Money1");
    hand.Tap("BtnYes");
    hand.WaitUntil("word of it", [] { return Hand::SeesText("didn't get through"); });
    hand.LeaveFor(Hand::Days(1));
    WaitForReload();
    hand.Wait(10);
    EXPECT_FALSE(hand.Sees("LoadProfileWindow"));
    // At least as many coins, not exactly as many, because a day has passed in which more may have
    // come in. None of the 500 may be lost to the failed offer.
    EXPECT_GE(Saved("Money1"), coins);
}

TEST_F(AccountStory, WhoHasLoadedTheLesserOfTwoGamesIsNotAskedForTheFurtherOne) {
    StartOn("phone", 5);
    SignIn();
    HearThatItIsSaved();
    hand.Wait(10);
    const std::string phone = Who();
    ThrowTheDeviceAway();
    StartOn("tablet", 14);
    hand.Wait(10);
    SignIn();
    hand.WaitFor<ChooseSaveWindow>();
    hand.Tap("LoadButton");
    HearThatItIsSaved();
    // The first round looks at the running game and the second at the one after a restart. The
    // player chose 5 over 14 knowingly, so the further game must not be offered as an earlier one.
    for (int start = 0; start < 2; ++start) {
        hand.Wait(10);
        EXPECT_FALSE(Game::Windows->GetOpenWindow<LoadProfileWindow>());
        EXPECT_EQ(Who(), phone);
        hand.Quit();
        Launch("tablet");
    }
}

TEST_F(AccountStory, ProgressMadeElsewhereIsTakenOnlyWhenItHasReallyCome) {
    PlayWhileAnotherDeviceGoesOn();
    // The prepared answer merely speaks of level 9; this makes the server really have it, so that
    // the second tap on the button can succeed.
    hand.Server().Accounts.Find(Game::User->Uid())->Profile->LevelData->LevelId = 9;
    hand.LeaveFor(30);
    hand.WaitFor<ChooseSaveWindow>();
    // The choice can't be dismissed this way: the same window has to be there for the tap that
    // follows.
    hand.Back();
    // An answer without a profile. Taken at face value it would replace the game with nothing, so
    // the data must still hold level 5 and the window must allow another try.
    hand.Connection().AnswerOnce("{}", "update_link.php");
    hand.Tap("LoadButton");
    hand.Wait(1);
    EXPECT_EQ(Game::ServiceProvider->Data()->User->LevelData->LevelId, 5);

    hand.Tap("LoadButton");
    WaitForReload();
    hand.ReachMenu();
    EXPECT_EQ(Game::User->Level(), 9);
    EXPECT_FALSE(Engine::Quitting());
}

TEST_F(AccountStory, WhatWasPlayedOnATabletOrAPageIsAskedAboutAfterTheNextLevel) {
    StartOn("phone", 4);
    hand.PlayLevel();
    hand.Wait(10);
    for (int time = 0; time < 2; ++time) {
        StandInAccount* account = hand.Server().Accounts.Find(Game::User->Uid());
        // With the start at 4, the server stands at 9 while the device goes from 5 to 6, and the
        // player takes the 9. In the second round it is 13 against 10. The new save id is what
        // marks the server's game as another one.
        account->Profile->LevelData->LevelId += 4;
        account->AddSaveId();
        // Copied now, because the account goes on changing with the game and the comparison needs
        // the level as it was before the next one was won.
        const int level = account->Profile->LevelData->LevelId;
        hand.EnterLevel();
        hand.WinLevel();
        hand.WaitFor<ChooseSaveWindow>();
        hand.Tap("LoadButton");
        WaitForReload();
        hand.ReachMenu();
        EXPECT_EQ(Game::User->Level(), level);
    }
}

TEST_F(AccountStory, TheChoiceBetweenTwoGamesEndsNoLevelWhenTheServerTellsLateOfTheOther) {
    StartOn("phone", 30);
    hand.PlayLevel();
    hand.Wait(10);
    hand.Server().Accounts.Find(Game::User->Uid())->AddSaveId();
    hand.Connection().Once(Mischief::Late, "info_server");
    hand.PlayLevel(); // the server doesn't take it
    hand.EnterLevel();
    hand.Wait(InProcessTransport::LateSeconds);
    // The news has arrived by now, but the player is in the middle of a level. The choice has to
    // be held back until the level is over, and must then appear without another connect.
    EXPECT_FALSE(Game::Windows->GetOpenWindow<ChooseSaveWindow>());
    hand.WinLevel();
    hand.WaitFor<ChooseSaveWindow>();
}

TEST_F(AccountStory, AGameThatAnotherDeviceHasReplacedLeavesTheServerInPeace) {
    StartOn("phone", 4);
    // The server now counts a newer session than the device knows, as when the account has been
    // opened elsewhere.
    ++hand.Server().Accounts.Find(Game::User->Uid())->SessionKey;
    Game::User->SaveUserNameAndAvatarRequest(false); // the server is to have the profile after this
    hand.WaitFor<InfoWindow>();
    int asked = 0;
    hand.Server().Heard.Add(log, [&](const std::string&, std::string_view) { ++asked; });
    hand.Wait(10);
    // Fewer than ten requests in ten seconds. A game that answered each refusal with a new request
    // would soon exceed that.
    EXPECT_LT(asked, 10);
}

TEST_F(AccountStory, AGameThatEndsWhileTheChosenProgressIsOnItsWayTakesItAtTheNextStart) {
    StartOn("phone", 4);
    hand.PlayLevel();
    hand.Wait(10);
    StandInAccount* account = hand.Server().Accounts.Find(Game::User->Uid());
    account->Profile->LevelData->LevelId = 9;
    account->AddSaveId();
    hand.Give("Money1", 1);
    hand.LeaveFor(30);
    hand.WaitFor<ChooseSaveWindow>();
    // The request gets through but its answer doesn't, and 0.3 seconds later the game is killed.
    // The choice therefore has to be on the device before the answer is awaited, or the next start
    // would forget it.
    hand.Connection().Once(Mischief::LosingAnswer, "update_link.php");
    hand.Tap("LoadButton");
    hand.Wait(0.3);
    hand.Kill();
    hand.Start();
    hand.WaitUntil("the chosen game", [] { return Game::IsLoaded && Game::User->Level() == 9; });
    hand.Wait(10);
    // The device's own level 5, with its unsent coin, must not have been written over the chosen
    // game.
    EXPECT_EQ(hand.Server().Accounts.Find(Game::User->Uid())->Profile->LevelData->LevelId, 9);
}

TEST_F(AccountStory, AChosenProgressThatTheServerDoesNotHandOutKeepsNobodyOffline) {
    Expect("Refused");
    PlayWhileAnotherDeviceGoesOn();
    hand.LeaveFor(30);
    for (const Mischief mischief : {Mischief::Refusing, Mischief::Failing}) {
        hand.WaitFor<ChooseSaveWindow>();
        hand.Connection().Once(Mischief::Silent, "update_link.php");
        hand.Tap("LoadButton");
        hand.Kill();
        hand.Launch();
        // Ten are queued so that repeated requests during this start fail as well. The connection
        // still has to come about within a minute, and the choice has to be offered again at the
        // head of the next round.
        for (int i = 0; i < 10; ++i) hand.Connection().Once(mischief, "update_link.php");
        hand.WaitUntilEntered();
        hand.WaitUntil("the connection", [] { return Game::ServiceProvider->OnConnect().IsResolved(); }, 60);
    }
    hand.WaitFor<ChooseSaveWindow>(); // for what was chosen may yet come
}

TEST_F(AccountStory, TheChoiceOfSavesCanBeLeftOnceTheServerHasRefusedTheAccount) {
    PlayWhileAnotherDeviceGoesOn();
    hand.LeaveFor(30);
    // The reference turns false once the window is gone, so it can still be asked after the tap.
    const Ref<ChooseSaveWindow> window = hand.WaitFor<ChooseSaveWindow>();
    Game::OnBadUid();
    hand.Tap("LoadButton");
    hand.Wait(1);
    EXPECT_FALSE(window);
    EXPECT_EQ(Game::User->Level(), 5);
    // A refused account can't fetch the chosen save. The tap must therefore neither wait for it
    // behind a locked screen nor end the game.
    EXPECT_FALSE(Game::Locker->IsLocked || Engine::Quitting());
}

TEST_F(AccountStory, ALoadThatFailsWhileTheChoiceOfSavesWaitsForItSaysSo) {
    Expect("SSK Error");
    PlayWhileAnotherDeviceGoesOn();
    Game::Reload(false, false);
    hand.WaitUntil("the choice to wait",
                   [] { return Game::Windows->WhenCreationAvailable().IsPending() && !Game::IsLoaded; });
    Game::OnBadUid();
    hand.WaitUntil("the news", [] { return Hand::ReadyWindow() && Hand::SeesText("can't let you in"); });
    EXPECT_FALSE(Engine::Quitting());
}

TEST_F(AccountStory, ADeletedProfileLeavesANewGuest) {
    StartOn("phone", 8);
    const std::string uid = Game::User->Uid();
    hand.Tap("BtnSettings");
    hand.Tap("BtnDelete");
    // Spaces around the word are ignored, the no-break and the ideographic one included, and so is
    // upper case; a gap inside the word is not. The last entry has to be one that unlocks, since
    // the confirmation is tapped right after it.
    for (const auto& [typed, unlocks] :
         {std::pair{"delet", false}, {"\u00A0delete\u3000", true}, {"del ete", false}, {" Delete ", true}}) {
        hand.Type("InputField", typed);
        EXPECT_EQ(hand.CanTap("BtnConfirm"), unlocks) << typed;
    }
    hand.Tap("BtnConfirm");
    WaitForReload();
    hand.WaitUntilEntered();
    EXPECT_EQ(Game::User->Level(), 1);
    EXPECT_TRUE(Game::User->RegisterData->HasValidUid());
    EXPECT_NE(Game::User->Uid(), uid);
    // Gone from the server too, and not just from the device. The new guest has a valid uid of
    // their own at once.
    EXPECT_FALSE(hand.Server().Accounts.Find(uid));
}

TEST_F(AccountStory, ADeletionThatTheServerDoesNotCarryOutSaysSoAndMayBeAskedForAgain) {
    Expect("Refused");
    StartOn("phone", 8);
    hand.Tap("BtnSettings");
    hand.Tap("BtnDelete");
    hand.Type("InputField", "delete");
    for (const Mischief mischief : {Mischief::Failing, Mischief::Refusing}) {
        hand.Connection().Once(mischief, DeleteProfileOperation::Kind.Action);
        hand.Tap("BtnConfirm");
        hand.WaitUntil("a word", [] { return Hand::SeesText("Try again"); });
        // The first message has to vanish before the next attempt, or it would be taken for the
        // answer to the second one.
        hand.WaitUntil("its end", [] { return !Hand::SeesText("Try again"); });
    }
    hand.Tap("BtnConfirm");
    WaitForReload();
}

TEST_F(AccountStory, ADeletionThatFoundNoConnectionHappensOnlyWhenItIsAskedForAgain) {
    StartOn("phone", 8);
    const std::string uid = Game::User->Uid();
    const auto ask = [this] {
        // The window may still be open from the failed attempt. In that case the word is typed
        // again and the way through the settings is skipped.
        if (!Hand::Sees("BtnConfirm")) {
            hand.Tap("BtnSettings");
            hand.Tap("BtnDelete");
        }
        hand.Type("InputField", "delete");
        hand.Tap("BtnConfirm");
    };
    hand.SetOnline(false);
    ask();
    hand.WaitFor<NoConnectionWindow>();
    hand.SetOnline(true);
    hand.Tap("NoConnectionWindow/Btn");
    // The connection is back and the player has closed the message. A deletion kept for later
    // would be carried out in these 30 seconds, so the account must still exist after them.
    hand.Wait(30);
    EXPECT_EQ(Game::User->Uid(), uid);
    EXPECT_TRUE(hand.Server().Accounts.Find(uid));
    ask();
    hand.WaitUntil("a new player", [] { return Game::IsLoaded && Game::User->Level() == 1; });
}

TEST_F(AccountStory, ADeletionWhoseAnswerWasLostIsCompletedAtTheNextStart) {
    Expect("Wrong uid or key");
    StartOn("phone", 8);
    // A request that failed outright has deleted nothing, and level 8 stays. Where just the answer
    // was lost, the server has deleted the account and the next start has to arrive at a new guest
    // at level 1.
    for (const auto& [mischief, level] : {std::pair{Mischief::Failing, 8}, {Mischief::LosingAnswer, 1}}) {
        hand.Connection().Once(mischief, DeleteProfileOperation::Kind.Action);
        // The failure is expected and is caught here, so that it isn't reported as one nobody
        // handled.
        Game::User->RemoveProfile("delete").Catch([](const Failure&) {});
        hand.Wait(1);
        hand.Kill();
        hand.Start();
        EXPECT_EQ(Game::User->Level(), level);
        EXPECT_TRUE(hand.Server().Accounts.Find(Game::User->Uid()));
    }
}

TEST_F(AccountStory, ADeletionThatIsAskedForAgainAfterALostAnswerLeavesANewGuestToo) {
    Expect("Wrong uid or key");
    StartOn("phone", 8);
    hand.Connection().Once(Mischief::LosingAnswer, DeleteProfileOperation::Kind.Action);
    Game::User->RemoveProfile("delete").Catch([](const Failure&) {});
    hand.Tap("NoConnectionWindow/Btn");
    hand.Wait(1);
    // The account is already gone on the server, so this second request is refused as coming from
    // a stranger. That has to count as the deletion having succeeded.
    Game::User->RemoveProfile("delete").Catch([](const Failure&) {});
    hand.WaitUntil("a new player", [] { return Game::IsLoaded && Game::User->Level() == 1; });
}

TEST_F(AccountStory, WhoWantsToBuyAfterADeletionWhoseAnswerWasLostGetsANewGame) {
    Expect("Wrong uid or key");
    StartOn("phone", 8);
    hand.Connection().Once(Mischief::Garbling, DeleteProfileOperation::Kind.Action);
    for (const char* words : {"can't be read", "Query Error"}) Expect(words);
    Game::User->RemoveProfile("delete").Catch([](const Failure&) {});
    hand.Wait(1);
    const UserBankItem* position = UserBank::Position(1);
    // The purchase is the first request to go out with the deleted account. It has to lead to a
    // new game, and the product must not remain open in the store.
    Game::User->Bank->Buy(position, Make<ShopMetaPayment>(position));
    hand.WaitUntil("a new player", [] { return Game::IsLoaded && Game::User->Level() == 1; });
    // The position is looked up again, since the one taken earlier belongs to the game before the
    // reload.
    EXPECT_FALSE(AbstractStorePurchases::Current()->IsOpen(UserBank::Position(1)->ProductId()));
}

TEST_F(AccountStory, ADeletionWaitsForNoServiceThatNeverAnswers) {
    StartOn("phone", 8);
    // The question is never answered, however often it is asked. A deletion that waited for all
    // outside services would hang here.
    Simulation::AlwaysAnswer("tracking consent", {SimulatedAnswer::Ending::Never});
    Game::User->RemoveProfile("delete");
    hand.Wait(15);
    hand.WaitUntil("a new player", [] { return Game::IsLoaded && Game::User->Level() == 1; });
}

TEST_F(AccountStory, AGameIsKeptWhenTheServerHasLostItsAccount) {
    Expect("Wrong uid or key");
    Expect("SSK Error");
    StartOn("tablet", 8);
    // Taken away behind the game's back. The device has the last copy of the game now, so a
    // refusal must not wipe it, and an offline start has to find level 8.
    hand.Server().Accounts.Delete(*hand.Server().Accounts.Find(Game::User->Uid()));
    hand.LeaveFor(Hand::Hours(1));
    hand.Wait(8);
    hand.SetOnline(false);
    hand.Kill();
    hand.Start();
    EXPECT_EQ(Game::User->Level(), 8);
}

TEST_F(AccountStory, WhoseAccountIsGoneMayGoOnWithTheirGameAsANewPlayer) {
    for (const char* words : {"Wrong uid or key", "Refused", "SSK Error"}) Expect(words);
    StartOn("tablet", 42);
    SignIn();
    HearThatItIsSaved();
    // What the player would miss: their things and their name. It is compared as text before and
    // after the move to a new account.
    const auto theGame = [] {
        return WriteJson(Game::ServiceProvider->Data()->User->Items) + Game::User->FirstName();
    };
    // In the first round the server answers the second question and says that it doesn't know the
    // account. In the second it refuses that question too, so the game learns less and words its
    // message more cautiously.
    for (const bool isInstallKnown : {true, false}) {
        SCOPED_TRACE(isInstallKnown);
        const std::string game = theGame(), former = Game::User->Uid();
        const std::string install = AccountKeys::Current().MobileUid;
        const auto startInVain = [&] {
            hand.Kill();
            Launch("tablet");
            StandInAccounts& accounts = hand.Server().Accounts;
            // The account is there just for the first call of each round; later calls find nothing
            // and have nothing to delete.
            if (StandInAccount* account = accounts.Find(former)) accounts.Delete(*account);
            if (!isInstallKnown) hand.Connection().Once(Mischief::Refusing, "get_profile.php");
            hand.WaitFor<InfoWindow>();
            EXPECT_TRUE(hand.SeesText(isInstallKnown ? "no longer knows you" : "won't let you in right now"));
            // The question can't be dismissed like this, since the callers tap its buttons
            // afterwards.
            hand.Back();
        };
        startInVain();
        // Red ends the game and changes nothing, so the same question has to come at the next
        // start. Green also ends it, but the start after that makes a new account with the old
        // game in it.
        hand.Tap("RedButton");
        hand.WaitUntil("the end", &Engine::Quitting);
        startInVain();
        EXPECT_EQ(AccountKeys::Current().Uid, former) << "nothing has changed";
        hand.Tap("GreenButton");
        hand.WaitUntil("the end", &Engine::Quitting);

        hand.Quit();
        Launch("tablet");
        if (!isInstallKnown) hand.Connection().Once(Mischief::Refusing, "get_profile.php");
        hand.WaitUntilEntered();
        hand.ReachMenu();
        EXPECT_EQ(theGame(), game);
        EXPECT_NE(Game::User->Uid(), former);
        // The install keeps its id where the server answered about it, and gets a new one where
        // even that question was refused. The comparison covers both rounds in one line.
        EXPECT_EQ(AccountKeys::Current().MobileUid == install, isInstallKnown);
        EXPECT_FALSE(IsSignedIn());
        // The former uid is written down, so that the account isn't forgotten when the device
        // moves on to another.
        EXPECT_THAT(Files::ReadText(hand.Folder / "former_accounts.json"), testing::HasSubstr(former));
        hand.PlayLevel();
        const int coins = Saved("Money1");
        const UserBankItem* position = UserBank::Position(1);
        Game::User->Bank->Buy(position, Make<ShopMetaPayment>(position));
        hand.Wait(5);
        hand.ReachMenu();
        EXPECT_GT(Saved("Money1"), coins);
        hand.Wait(10);
        EXPECT_EQ(hand.Server().Accounts.Find(Game::User->Uid())->SavedLevel(), Game::User->Level());
        EXPECT_TRUE(IsAtRest());
    }
}

TEST_F(AccountStory, APassingRefusalOffersNoNewAccount) {
    for (const char* words : {"Refused", "SSK Error"}) Expect(words);
    StartOn("phone", 8);
    const std::string who = Who();
    hand.Kill();
    Launch("phone");
    // One refusal, while the question about the profile is answered as usual. The account is known
    // to exist, so the player reads that they can't get in now and isn't offered a new one.
    hand.Connection().Once(Mischief::Refusing, "server");
    hand.WaitFor<InfoWindow>();
    EXPECT_TRUE(hand.SeesText("can't let you in"));
    hand.Kill();
    StartOn("phone");
    EXPECT_EQ(Who(), who);
}

TEST_F(AccountStory, WhoGoesOnWhileTheServerLetsNobodyInHasTheOldAccountAgainAfterwards) {
    for (const char* words : {"Refused", "SSK Error"}) Expect(words);
    StartOn("phone", 8);
    hand.PlayLevel();
    const std::string who = Who();
    hand.Kill();
    Launch("phone");
    GoOnDuringMaintenance();
    // Going on during maintenance must not have cost the account: once the server lets people in
    // again, the uid and the level are the old ones.
    StartOn("phone");
    EXPECT_EQ(Who(), who);
    hand.Wait(10);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(AccountStory, WhoGotANewAccountDuringMaintenanceIsAskedOnceAboutTheFormer) {
    for (const char* words : {"Refused", "SSK Error"}) Expect(words);
    StartOn("phone", 8);
    hand.PlayLevel();
    const std::string former = Game::User->Uid();
    // Leads to a new account although the former one exists: the refused question about the
    // profile at the second launch keeps the game from taking the old one up again, and the player
    // is asked once it turns out to be back.
    const auto playOnAsNew = [&] {
        hand.Kill();
        Launch("phone");
        GoOnDuringMaintenance();
        Launch("phone");
        hand.Connection().Once(Mischief::Refusing, "get_profile.php");
        hand.WaitUntil("the question", [] { return Hand::SeesText("Your account is back"); }, 60);
        EXPECT_NE(Game::User->Uid(), former);
    };
    playOnAsNew();
    hand.Kill(); // whoever doesn't answer is asked again
    Launch("phone");
    hand.WaitUntil("the question", [] { return Hand::SeesText("Your account is back"); }, 60);
    hand.Tap("GreenButton");
    WaitForReload();
    hand.ReachMenu();
    // The start at 8 and one level make 9. After another level the server must show 10 for the
    // former account, so the game really goes on there and not in the copy.
    EXPECT_EQ(Who(), former + " at 9");
    hand.PlayLevel();
    hand.Wait(10);
    EXPECT_EQ(hand.Server().Accounts.Find(former)->SavedLevel(), 10);

    playOnAsNew();
    hand.Tap("RedButton");
    hand.ReachMenu();
    const std::string present = Who();
    hand.Quit();
    // Red was an answer, so unlike the kill further up it settles the matter, and the present
    // account is still in use after a restart.
    StartOn("phone");
    hand.Wait(10);
    EXPECT_EQ(Who(), present);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(AccountStory, WhoHasTheirAccountAgainIsNotAskedAboutAnEarlierStateOfTheirGame) {
    for (const char* words : {"Refused", "SSK Error"}) Expect(words);
    // In the first round the account is simply taken up again; in the second it comes back through
    // the question. Neither way may treat the server's older state as a second game.
    for (const bool isOffered : {false, true}) {
        SCOPED_TRACE(isOffered);
        const std::string device = isOffered ? "tablet" : "phone";
        StartOn(device, 8);
        hand.Give("Money1", 500);
        hand.PlayLevel();
        hand.Wait(10);
        hand.SetOnline(false); // the server hears neither of what is spent nor of the next level
        // The server knows of level 9 and the 500 coins, the device has level 10 and 400 coins
        // fewer. The device's state is simply the later one, so it has to win without a choice of
        // saves.
        hand.Give("Money1", -400);
        hand.PlayLevel();
        const std::string who = Who();
        const int coins = Saved("Money1");
        hand.Kill();
        hand.SetOnline(true);
        Launch(device);
        GoOnDuringMaintenance();
        Launch(device);
        if (isOffered) {
            hand.Connection().Once(Mischief::Refusing, "get_profile.php");
            hand.WaitUntil("the question", [] { return Hand::SeesText("Your account is back"); }, 60);
            hand.Tap("GreenButton");
            WaitForReload();
        }
        hand.Wait(10);
        EXPECT_FALSE(Game::Windows->GetOpenWindow<ChooseSaveWindow>());
        hand.ReachMenu();
        EXPECT_EQ(Who(), who);
        EXPECT_EQ(Saved("Money1"), coins);
        ThrowTheDeviceAway();
    }
}

TEST_F(AccountStory, WhoIsOfferedTheirFormerAccountIsNotAskedAboutTheGameThatTheServerKeptOfIt) {
    for (const char* words : {"Refused", "SSK Error"}) Expect(words);
    for (const char* answer : {"GreenButton", "RedButton"}) {
        SCOPED_TRACE(answer);
        // The button's name serves as the device's name, so that each round has a device of its
        // own.
        StartOn(answer, 8);
        hand.PlayLevel();
        hand.Wait(10);
        hand.SetOnline(false);
        hand.Give("Money1", 500);
        const int coins = Saved("Money1");
        hand.Kill();
        hand.SetOnline(true);
        Launch(answer);
        GoOnDuringMaintenance();
        Launch(answer);
        hand.Connection().Once(Mischief::Refusing, "get_profile.php");
        hand.WaitFor<InfoWindow>();
        EXPECT_TRUE(Hand::SeesText("Your account is back"));
        hand.Tap(answer);
        hand.Wait(20);
        // The server still keeps the former game without the 500 coins. Having answered about the
        // account, the player must not be asked about that older state as well, whichever button
        // it was.
        EXPECT_FALSE(Hand::Sees("LoadProfileWindow"));
        hand.ReachMenu();
        EXPECT_EQ(Saved("Money1"), coins);
        ThrowTheDeviceAway();
    }
}

TEST_F(AccountStory, WhoHasReallyReinstalledIsOfferedTheirCafeAlsoAfterMaintenance) {
    for (const char* words : {"Refused", "SSK Error"}) Expect(words);
    for (const bool isAccountNew : {false, true}) {
        SCOPED_TRACE(isAccountNew);
        const std::string device = isAccountNew ? "tablet" : "phone";
        StartOn(device, 14);
        const std::string kept = Game::User->Uid();
        ThrowTheDeviceAway();
        Launch(device);
        hand.WaitFor<LoadProfileWindow>();
        // The offer is left unanswered, so it still has to be open after the maintenance.
        hand.Kill();
        Launch(device);
        GoOnDuringMaintenance();
        Launch(device);
        if (isAccountNew) {
            hand.Connection().Once(Mischief::Refusing, "get_profile.php");
            hand.WaitFor<InfoWindow>(); // of the account that was new
            // Declines the short-lived account made by the reinstallation. That must not count as
            // a no to the game at level 14, which is offered next.
            hand.Tap("RedButton");
        }
        hand.WaitFor<LoadProfileWindow>();
        hand.Tap("BtnYes");
        WaitForReload();
        hand.Wait(10);
        hand.ReachMenu();
        EXPECT_EQ(Who(), kept + " at 14");
        ThrowTheDeviceAway();
    }
}

TEST_F(AccountStory, WhoHasLeftTheirFormerAccountForGoodIsOfferedTheLaterGameWhenTheyReinstall) {
    for (const char* words : {"Refused", "SSK Error"}) Expect(words);
    StartOn("phone", 8);
    hand.Wait(10);
    hand.Kill();
    Launch("phone");
    GoOnDuringMaintenance();
    Launch("phone");
    hand.Connection().Once(Mischief::Refusing, "get_profile.php");
    hand.WaitFor<InfoWindow>();
    hand.Tap("RedButton");
    hand.ReachMenu();
    hand.PlayLevel();
    ThrowTheDeviceAway();
    Launch("phone");
    hand.WaitFor<LoadProfileWindow>();
    // The former account stopped at 8 and the new one went on to 9. The offer has to name the game
    // that was played last.
    EXPECT_TRUE(Hand::SeesText("at level 9"));
}

TEST_F(AccountStory, WhoTakesTheirFormerAccountBackBringsWhatWasPaidAndHearsNoMoreOfTheOther) {
    for (const char* words : {"Refused", "SSK Error", "code=500"}) Expect(words);
    hand.SkipTo(8);
    // Twelve hours pass between the devices, so that it is clear which of the two games is the
    // later.
    const auto takeUp = [&](const char* device) {
        hand.Pass(Hand::Hours(12));
        hand.SwitchTo(device);
        Launch(device);
    };
    takeUp("phone");
    hand.WaitUntilEntered();
    hand.Wait(10);
    hand.Quit();
    takeUp("tablet");
    hand.WaitUntilEntered();
    hand.ReachMenu();
    hand.Give("Money1", 700);
    hand.PlayLevel();
    hand.Wait(10);
    const std::string former = Who();
    const int coins = Saved("Money1");
    hand.Quit();

    takeUp("phone");
    GoOnDuringMaintenance();
    Launch("phone");
    hand.Connection().Once(Mischief::Refusing, "get_profile.php");
    // The payment can't be confirmed while this lasts. The purchase therefore stays unsettled
    // through the kill and the switch of accounts, until the failing is lifted.
    hand.Connection().FromNowOn(Mischief::Failing, "check_payment");
    hand.WaitFor<InfoWindow>();
    const UserBankItem* position = UserBank::Position(1);
    Game::User->Bank->Buy(position, Make<ShopMetaPayment>(position));
    hand.Wait(10);
    hand.Kill();
    hand.SetOnline(false);
    StartOn("phone");
    hand.PlayLevel();
    // Two levels without a connection bring the new player further on this device than the account
    // it came from, before the question about that account is answered.
    hand.PlayLevel();
    hand.SetOnline(true);
    hand.Wait(10); // the server hears how far the new player is
    hand.Kill();
    Launch("phone");
    hand.WaitUntil("the question", [] { return Hand::SeesText("Your account is back"); }, 60);
    hand.Tap("GreenButton");
    hand.WaitFor<ChooseSaveWindow>();
    hand.Tap("LoadButton");
    WaitForReload();
    // Lifted after the former account has been loaded, so the payment is settled there. That is
    // where the 500 on top of the tablet's coins have to come from.
    hand.Connection().FromNowOn(Mischief::None);
    hand.Quit();
    StartOn("phone");
    hand.Wait(10);
    EXPECT_FALSE(Hand::Sees("LoadProfileWindow"));
    hand.ReachMenu();
    EXPECT_EQ(Who(), former);
    EXPECT_EQ(Saved("Money1"), coins + 500);
}

TEST_F(AccountStory, WhoHearsLateThatTheirAccountIsGoneIsToldInTheMenu) {
    Expect("Wrong uid or key");
    StartOn("phone", 8);
    const std::string uid = Game::User->Uid();
    hand.Kill();
    Launch("phone");
    hand.Server().Accounts.Delete(*hand.Server().Accounts.Find(uid));
    // The server's word is held back, so the game has started by the time it comes. Declining must
    // then leave the player free to play on, not end the game.
    hand.Connection().Once(Mischief::Late, "server");
    hand.WaitFor<InfoWindow>();
    hand.Tap("RedButton");
    hand.ReachMenu();
    hand.PlayLevel();
    EXPECT_FALSE(Engine::Quitting());
}

TEST_F(AccountStory, ARefusalAfterADeletionThatFailedWipesNothing) {
    Expect("Refused");
    Expect("SSK Error");
    StartOn("phone", 8);
    const std::string uid = Game::User->Uid();
    hand.Connection().Once(Mischief::Failing, DeleteProfileOperation::Kind.Action);
    Game::User->RemoveProfile("delete").Catch([](const Failure&) {});
    hand.Wait(1);
    // The deletion failed, but the device still remembers having asked for it. In neither round
    // may a refusal be read as proof that the deletion happened: the player has to keep both uid
    // and level 8.
    for (const Mischief secondQuestion : {Mischief::None, Mischief::Refusing}) {
        hand.Kill();
        hand.Launch();
        hand.Connection().Once(Mischief::Refusing, "server");
        hand.Connection().Once(secondQuestion, "get_profile.php");
        hand.Wait(8);
    }
    hand.Kill();
    hand.Start();
    EXPECT_EQ(std::pair(Game::User->Uid(), Game::User->Level()), std::pair(uid, 8));
}

TEST_F(AccountStory, NobodyPlaysWithoutTheConsentThatIsAskedFor) {
    Launch("phone");
    hand.Server().AsksForConsent = true;
    hand.WaitUntil("the load", [] { return Game::IsLoaded.Get(); });
    // Holds new windows back for three seconds after the load. The consent has to wait for its
    // turn and not be skipped, and the player must not get into the game meanwhile.
    Game::Windows->AddNewWindowsCreationAvailableLockOnce("Somebody");
    hand.Wait(3);
    Game::Windows->RemoveAllNewWindowsCreationAvailableLocks("Somebody");
    hand.WaitFor<GDPRWindow>();
    hand.Back();
    hand.Wait(3);
    EXPECT_FALSE(Game::IsInGame() || UserRegisterData::IsGDPRConfirmed());
    // No browser opens here, so the address can be copied.
    hand.Tap("BtnPolicy");
    hand.WaitFor<InfoWindow>();
    EXPECT_TRUE(hand.SeesText(Game::Settings->GDPR_TERM2_HREF));
    hand.Tap("InfoWindow/GreenButton");
    EXPECT_EQ(Device::Clipboard(), Game::Settings->GDPR_TERM2_HREF);
    // Reading the policy is no consent, so the question has to be there again afterwards.
    hand.WaitFor<GDPRWindow>();
    hand.Tap("BtnAccept");
    hand.WaitUntilEntered();
    EXPECT_TRUE(Game::IsInGame() && UserRegisterData::IsGDPRConfirmed());
}

TEST_F(AccountStory, AReloadDuringTheQuestionForConsentAsksItAgain) {
    Launch("phone");
    hand.Server().AsksForConsent = true;
    const Ref<GDPRWindow> asked = hand.WaitFor<GDPRWindow>();
    Game::Reload(true, true);
    // The first window has to be gone before the next wait, or that wait would find the old one
    // and prove nothing.
    hand.WaitUntil("the reload", [&] { return !asked; });
    hand.WaitFor<GDPRWindow>();
    EXPECT_FALSE(Engine::Quitting() || UserRegisterData::IsGDPRConfirmed());
}

TEST_F(AccountStory, TheWayOutIsAskedAboutAndAnOldVersionStaysShut) {
    StartOn("phone", 4);
    hand.Back();
    hand.WaitFor<ExitWindow>();
    hand.Tap("BtnCancel");
    hand.Wait(1);
    EXPECT_FALSE(Engine::Quitting());

    hand.Server().OldestVersion = "99.0";
    Game::GetServerUserInfo();
    // Neither the way back nor the button to the store may close this window, for either would let
    // an outdated version in.
    ForcedUpdateWindow* window = hand.WaitFor<ForcedUpdateWindow>();
    hand.Back();
    hand.Tap("ForcedUpdateWindow/Btn");
    EXPECT_FALSE(window->IsClosing());
}

TEST_F(AccountStory, WhoTapsAgainWhileTheBrowserComesUpMeansTheSamePage) {
    // Static, so that the opener can reach it without a capture. The promises stay pending, which
    // stands for a browser that is still coming up.
    static std::vector<Promise<bool>> opened;
    Device::SetAddressOpener(
        [](const std::string&) { return opened.emplace_back(Promise<bool>::Pending()); });
    StartOn("phone", 4);
    GDPRWindow::Of();
    for (const char* button : {"BtnPolicy", "BtnPolicy", "BtnTermsOfUse", "BtnTermsOfUse"}) hand.Tap(button);
    // Four taps but two pages: a repeated tap is taken for the opening under way, while another
    // page is opened beside it.
    EXPECT_EQ(opened.size(), 2u);
    // The opener is set for the device as a whole, so it is put back for whoever comes next.
    Device::SetAddressOpener(nullptr);
}

TEST_F(AccountStory, WhereNoPageOpensTheAddressOfAnUpdateCanBeCopied) {
    const auto copyFrom = [&](const char* button) {
        SCOPED_TRACE(button);
        hand.Tap(button);
        hand.WaitFor<InfoWindow>();
        EXPECT_TRUE(hand.SeesText(StorePage::ShareUrl()));
        // Emptied first, so that the address found afterwards was put there by this very button
        // and not by an earlier call.
        Device::SetClipboard("");
        hand.Tap("InfoWindow/GreenButton");
        EXPECT_EQ(Device::Clipboard(), StorePage::ShareUrl());
        EXPECT_TRUE(hand.SeesText("Copied"));
        hand.Wait(3);
        EXPECT_FALSE(hand.SeesText("Copied"));
    };
    Expect("SSK Error");
    hand.SkipTo(4);
    hand.Launch();
    // After two frames the load is still under way, so the news of an old version has to be shown
    // without the menu.
    Engine::RunFrames(2);
    Game::OnVersionError();
    copyFrom("UpdateBtn");

    hand.Kill();
    hand.Launch();
    hand.Server().NewEventVersion = "99.0";
    hand.WaitFor<EventUpdateWindow>(60);
    copyFrom("EventUpdateWindow/Btn");
    hand.Server().OldestVersion = "99.0";
    Game::GetServerUserInfo();
    hand.WaitFor<ForcedUpdateWindow>();
    copyFrom("ForcedUpdateWindow/Btn");
    hand.WaitFor<ForcedUpdateWindow>();
}

TEST_F(AccountStory, AnEventThatNeedsANewerVersionAsksForAnUpdateAndKeepsItsIcon) {
    hand.SkipTo(4);
    hand.Launch();
    hand.Server().NewEventVersion = "99.0";
    hand.WaitFor<EventUpdateWindow>(60);
    hand.ReachMenu();
    // Leaving the window for the menu doesn't withdraw the request: the icon has to stay and open
    // it again.
    hand.Tap("SoftUpdateIcon/Button");
    hand.Tap("EventUpdateWindow/Btn");
    hand.ReachMenu();
    hand.PlayLevel(); // windows open again
    EXPECT_TRUE(IsAtRest());
}

TEST_F(AccountStory, WhoLeavesWithoutLivesIsRemindedOfTheFirstAndOfAll) {
    StartOn("phone", 8);
    Game::User->Lives->Remove(Game::User->Lives->Count());
    Scene::ApplicationPause(true);
    auto& due = dynamic_cast<SimulatedNotifications&>(*OutsideServices::All().notifications).scheduled;
    // The time at which the given number of lives is back, sent through the same scheduling that
    // moves reminders to permitted hours. With no lives left, the first is due after one LiveTime
    // and the full count after Max times that.
    const auto allowed = [](int lives) {
        const std::int64_t due = GameTime::Now() + lives * Game::Settings->LiveTime;
        return MobileNotifications::CreateConcreteSchedules({{0, due, nullptr}}, *Game::Settings.Get())[0]
            .Timestamp;
    };
    EXPECT_EQ(due[1000].time, allowed(1));
    EXPECT_EQ(due[2000].time, allowed(Game::User->Lives->Max()));
    Scene::ApplicationPause(false);
    hand.Wait(1);
    // A player who has come back needs no reminder, so the return has to clear what was scheduled.
    EXPECT_TRUE(due.empty());
}

TEST_F(AccountStory, TheServerLetsAPlaceRestAfterItsAdvert) {
    StartOn("phone", 8);
    constexpr UserAdType Point = UserAdType::AD_BANK_MONEY;
    hand.WaitUntil("an advert", [] { return RewardedAdvert::IsOffered(Point); });
    const int money = Saved("Money1");
    const auto watched = RewardedAdvert::Watch(Point, {ItemCount(1, 25)});
    hand.Wait(10);
    EXPECT_EQ(Count("Money1"), money + 25);
    // The place rests right after its advert and is ready again once an hour has passed.
    EXPECT_FALSE(RewardedAdvert::IsOffered(Point));
    hand.Pass(Hand::Hours(1));
    EXPECT_TRUE(RewardedAdvert::IsOffered(Point));

    // An advert is watched with the clock 60 days ahead, and then the clock is set right. Counted
    // from the wrong time, the rest would last two months; after fresh word from the server an
    // hour has to be enough.
    hand.Pass(Hand::Days(60));
    RewardedAdvert::Watch(Point, {ItemCount(1, 25)});
    hand.Wait(10);
    hand.Pass(-Hand::Days(60)); // the clock is set right
    Game::GetServerUserInfo();
    hand.Wait(2);
    hand.Pass(Hand::Hours(1));
    EXPECT_TRUE(RewardedAdvert::IsOffered(Point));
    EXPECT_TRUE(IsAtRest());
}

TEST_F(AccountStory, TheProfileCountsFirstTriesAndPlacesAndKeepsThemOffline) {
    const auto figure = [](StatType kind) { return Game::User->InfoStats->GetStatValue(kind); };
    hand.StartAt(4);
    hand.ReachMenu();
    hand.PlayLevel();
    hand.EnterLevel();
    hand.LoseLevel();
    // Of the three levels won, this one had been lost before, so first tries come to 2 and not 3.
    hand.PlayLevel(); // the second try
    hand.PlayLevel();
    hand.Give(Item::STAR, 9);
    Game::User->Locations->TryEndLocation(true);
    hand.Tap("BuildCafeWindow/ButtonBuild");
    hand.ReachMenu();
    hand.WaitUntil("the server's count", [&] { return figure(StatType::locations_end) > 0; }, 120);
    // The current place isn't finished yet, so the finished ones number one less than its id.
    const int places = Game::User->Locations->Current->Id() - 1;

    hand.Quit();
    // Started without a connection, the profile has to show the figures from the device and not
    // zeros.
    hand.SetOnline(false);
    hand.Start();
    EXPECT_EQ(figure(StatType::level_end_try_1), 2);
    EXPECT_EQ(figure(StatType::locations_end), places);
}
