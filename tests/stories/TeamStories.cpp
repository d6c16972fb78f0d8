/*
 * Plays what happens to a player in and around a team: joining, founding, chatting, helping, being
 * removed, and what lost answers and wrong clocks do to all that. A story acts through hand or
 * calls the game's models, while Life(), StandInTeams and TeamChanges alter the server's side as
 * other people would. Disturbances of the connection are armed for a named request, so they come
 * before the step that sends it. Stories that restart the game check what outlives the running
 * process. Errors that a disturbance causes are announced with Expect, or the story fails at its
 * end.
 */
#include "stories/TeamStory.h"

#include "config/Settings.h"
#include "core/Locker.h"
#include "devtools/hand/Competitor.h"
#include "engine/device/Console.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Text.h"
#include "events/GlobalData.h"
#include "events/teams/UserCommunityEventTeamChest.h"
#include "events/teams/UserEvents.h"
#include "foundation/Format.h"
#include "gameplay/level/UserLevelData.h"
#include "net/IServiceProvider.h"
#include "social/UserFriends.h"
#include "social/teams/GlobalCommunities.h"
#include "standin/InProcessTransport.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/level/lives/FreeLivesWindow.h"
#include "ui/windows/level/lives/NoMoreLivesScreen.h"
#include "ui/windows/menu/dialogs/ExitWindow.h"
#include "ui/windows/menu/profile/ChangeProfileWindow.h"
#include "ui/windows/menu/profile/UserProfileWindow.h"
#include "ui/windows/teams/team/CommunityChooseEmblemWindow.h"
#include "ui/windows/teams/team/CommunityConfirmWindow.h"
#include "ui/windows/teams/team/CommunityEditWindow.h"
#include "ui/windows/teams/team/CommunityJoinRewardWindows.h"
#include "ui/windows/teams/team/CommunityListView.h"
#include "ui/windows/teams/team/JoinFlow.h"

TEST_F(TeamStory, JoinAskBeHelpedAndHelp) {
    const int coins = Count("Money1");
    hand.Tap("TeamsButton");
    hand.Tap("CommunityJoinRewardWindow/BtnJoin");
    hand.Tap("BtnAutoFind");
    hand.WaitUntil("the present", [] { return Hand::Sees("CommunityJoinRewardCompleteWindow/Reward"); });
    EXPECT_TRUE(hand.SeesText("Your team is waiting")) << "it comes up with the rest";
    // This tap comes before the window is ready and must not take the present: the count is still
    // the old one after it, and the 50 coins come with the next tap.
    hand.TapAt(); // too early
    hand.WaitFor<CommunityJoinRewardCompleteWindow>();
    EXPECT_EQ(Count("Money1"), coins);
    hand.TapAt();
    hand.Wait(4);
    EXPECT_EQ(Count("Money1"), coins + 50);
    EXPECT_TRUE(IsAtRest());

    hand.Tap("TeamsButton");
    WaitForText(Game::User->Name() + " has joined");
    hand.Tap("BtnMessage");
    hand.Type("MessageInput", "Good morning");
    hand.Tap("MessageSubmit");
    hand.WaitUntil("the line", [] { return Chat().AllMessages.back()->Text() == "Good morning"; });
    WaitForText("just now");

    // The request reaches the server although the game never gets its answer, so the lives must
    // arrive all the same, and the button must show its timer as after a request that went well.
    hand.Connection().Once(Mischief::LosingAnswer, "cmmnt_items_request_get");
    Expect("cmmnt_items_request_get");
    hand.Tap("BtnRequestLives/BtnMain");
    hand.WaitUntil("two lives", [] { return Count("Live") == 2; }, 400);
    EXPECT_TRUE(hand.Sees("BtnRequestLives/BtnWithTimer"));

    hand.WaitUntil("a teammate's request", [] { return Hand::Sees("BtnHelp"); }, 90);
    hand.Tap("BtnHelp");
    hand.Wait(4);
    // The 50 coins of the present and 2 for the help make 52.
    EXPECT_EQ(Count("Money1"), coins + 52);

    hand.Kill();
    hand.Pass(Hand::Hours(3));
    hand.Start();
    hand.ReachMenu();
    hand.Wait(3);
    EXPECT_GT(Saved("Live"), 2) << "those that others have given meanwhile";
    EXPECT_TRUE(IsAtRest());
}

TEST_F(TeamStory, LivesThatAreSentWhileTheirWindowIsOpenAreThereToTake) {
    // Three lost levels use up the lives, which is what makes the lives panel lead to
    // NoMoreLivesScreen further down.
    for (int level = 0; level < 3; ++level) {
        hand.EnterLevel();
        hand.LoseLevel();
        hand.ReachMenu();
    }
    Join();
    hand.Tap("BtnRequestLives/BtnMain");
    hand.Tap("MainButton");
    hand.Tap("LivesPanel");
    hand.WaitFor<NoMoreLivesScreen>();
    EXPECT_FALSE(hand.Sees("BtnUseFree"));
    hand.WaitUntil("the first", [] { return Hand::CanTap("BtnUseFree"); }, 300);
    for (int life = 0; life < 2; ++life) {
        // The window is opened in the first round and stays open, so the second life has to appear
        // in it without its being opened again.
        if (life == 0) hand.Tap("BtnUseFree");
        hand.WaitUntil("a life", [] { return Hand::CanTap("FreeLivesWindow/BtnTake"); }, 300);
        hand.Tap("BtnTake");
        hand.Wait(1);
        EXPECT_EQ(hand.FindAll("BtnTake").size(), static_cast<std::size_t>(Saved("Live")));
    }
}

TEST_F(TeamStory, WhoHasATeamIsNotAdvisedToFindOne) {
    Join();
    // The first value is the advice to find a team, the second the hint for those who have one;
    // (false, true) is right in both windows.
    const auto isAdvised = [] {
        return std::pair(Hand::SeesText("In a team"), Hand::SeesText("Your teammates"));
    };
    hand.Tap("CollectionsButton");
    hand.Tap("RequestTabButton");
    EXPECT_EQ(isAdvised(), std::pair(false, true));
    FreeLivesWindow::Of();
    hand.Wait(1);
    EXPECT_EQ(isAdvised(), std::pair(false, true));
}

TEST_F(TeamStory, WhoLooksForATeamHearsOfAServerThatFailsAndMayTryAgain) {
    Expect("Refused");
    const auto seeTeams = [] { Hand::WaitUntil("the teams", [] { return Hand::Sees("Team1"); }); };
    SkipTheWelcome();
    // Each disturbance holds for one request, so the second tap on the same button reaches a
    // server that answers again.
    for (const Mischief mischief : {Mischief::Failing, Mischief::Refusing}) {
        seeTeams();
        hand.Connection().Once(mischief, "cmmntlist");
        hand.Tap("BtnSearch");
        WaitForText("The café isn't answering");
        hand.Tap("BtnSearch");
        seeTeams();

        hand.Connection().Once(mischief, "cmmntoffer");
        hand.Tap("BtnAutoFind");
        WaitForText("Try again");
        // The message has to be gone before the next round, or that round's wait for the same
        // words would be met by the old one.
        hand.WaitUntil("its end", [] { return !Hand::SeesText("Try again"); });
    }
    hand.Type("SearchInput", "nowhere");
    hand.Tap("BtnSearch");
    WaitForText("No team found");
    // The loop changes the server's own teams, and a least level of 99 puts them all out of this
    // player's reach. The search is reset afterwards, so the empty result comes from the levels
    // and not from the word typed before.
    for (SavedTeam& team : StandInTeams(hand.Server()).All()) team.MinLevel = 99;
    hand.Tap("BtnReset");
    hand.Tap("BtnAutoFind");
    WaitForText("No team found");
}

TEST_F(TeamStory, NoOtherTeamCanBeJoinedWhileOneIsFound) {
    SkipTheWelcome();
    hand.Connection().Once(Mischief::Late, "cmmntinfo");
    hand.Tap("BtnAutoFind");
    // Half the delay has passed here, so the answer is still on its way and the lock must hold.
    hand.Wait(InProcessTransport::LateSeconds / 2);
    EXPECT_TRUE(Game::Locker->IsLocked);
    hand.WaitFor<CommunityInfoWindow>();
}

TEST_F(TeamStory, WhoHasJoinedByThePushWaitsForNoAnswer) {
    hand.Tap("TeamsButton");
    hand.Tap("CommunityJoinRewardWindow/BtnJoin");
    hand.Connection().Once(Mischief::Late, "cmmntenter");
    hand.Tap("Team1/BtnJoin");
    hand.WaitUntil("the team", [] { return Game::User->Community->HasCommunity(); });
    // The push has told the game of the team, but the answer to the request is still late. The
    // lock must go without it, and the longer wait below gives a forgotten request time to
    // complain of the connection.
    hand.Wait(2);
    EXPECT_FALSE(Game::Locker->IsLocked);
    hand.Wait(30);
    EXPECT_FALSE(hand.Sees("NoConnectionWindow"));
}

TEST_F(TeamStory, WhoIsRefusedAsTheyAreInATeamAlreadySeesThatTeam) {
    Expect("Query Error");
    Join();
    hand.Tap("MainButton");
    // The game now believes that it has no team while the server still counts the player in team
    // 1. The attempt to join team 2 is therefore refused, and the game has to take up team 1 from
    // that.
    ServerUserCommunity none; // as a late answer about the team before may say
    none.Id = 0;
    Game::User->Community->Update(&none, true);
    hand.Wait(1);
    hand.Tap("TeamsButton");
    hand.Tap("Team2/BtnJoin");
    hand.WaitUntil("the team", [] { return Game::User->Community->Id() == 1; });
}

TEST_F(TeamStory, AFounderWhoseAnswerIsLostPaysOnce) {
    Expect("Query Error");
    // The present for joining counts as given, so no coins from it can mix with the price.
    Game::User->Settings->WasCommunityJoinReward = true;
    // Two rounds at 300 coins each cost 600, so this lasts for both. A founder who is charged
    // twice in a round would show as coins - 600.
    hand.Give("Money1", 1000);
    const auto found = [] {
        const Keep<GlobalCommunity> team = GlobalCommunity::GetRandom(false);
        Game::Global->Communities->InitCommunity(*team);
        Hand::Wait(1);
        Hand::ReachMenu();
    };
    const auto startALevel = [&] {
        hand.EnterLevel();
        hand.Wait(10);
        hand.LoseLevel();
        hand.ReachMenu();
    };
    // In the first round the player founds again after the lost answer, in the second they leave
    // it at that. The server has the team in both cases, and the price must be taken once.
    for (const bool triesAgain : {true, false}) {
        const int coins = Saved("Money1");
        hand.Connection().Once(Mischief::LosingAnswer, "cmmntinit");
        found();
        if (triesAgain) found();
        // The game ends without the chance to put things in order, so the next launch has to find
        // out about the team and the price by itself.
        hand.Kill();
        hand.Start();
        hand.ReachMenu();
        for (int level = 0; level < 2; ++level) startALevel();
        ASSERT_TRUE(UserCommunity::OwnTeam());
        EXPECT_EQ(Saved("Money1"), coins - 300) << triesAgain;
        // The next round needs a player without a team.
        Game::Global->Communities->ExitCommunity(*UserCommunity::OwnTeam());
        hand.ReachMenu();
    }
}

TEST_F(TeamStory, TheInvitationToATeamWaitsForAConnection) {
    hand.SetOnline(false);
    hand.Wait(2);
    hand.Tap("TeamsButton");
    hand.Wait(1);
    EXPECT_TRUE(hand.SeesText("No connection"));
    // The attempt without a connection must not use up the invitation, as the same tap has to
    // bring it once the player is online again.
    EXPECT_FALSE(hand.Sees("CommunityJoinRewardWindow"));
    hand.Tap("MainButton");
    hand.SetOnline(true);
    hand.Wait(20);
    hand.Tap("TeamsButton");
    hand.WaitFor<CommunityJoinRewardWindow>();
}

TEST_F(TeamStory, AJournalThatComesBeforeTheGameHasReadItsSettingsStillChargesTheFounder) {
    Game::User->Settings->WasCommunityJoinReward = true;
    hand.Give("Money1", 1000);
    const int coins = Saved("Money1");
    hand.Connection().Once(Mischief::LosingAnswer, "cmmntinit");
    Game::Global->Communities->InitCommunity(*GlobalCommunity::GetRandom(false));
    hand.Wait(1);
    hand.ReachMenu();
    // Offline, nothing that happens in the level can reach the server before the game quits. The
    // next launch has to send that and also learn of the founding whose answer was lost, and the
    // price must not slip through between the two.
    hand.SetOnline(false);
    hand.EnterLevel();
    hand.Quit();

    hand.SetOnline(true);
    hand.Start();
    hand.ReachMenu();
    EXPECT_EQ(Saved("Money1"), coins - 300);
}

TEST_F(TeamStory, WhoHasReachedATeamsLevelIsLetInAlthoughTheServerHadNotHeardOfIt) {
    StandInTeams(hand.Server()).Require(1).MinLevel = 30;
    // The server's record is lowered to 2 behind the game's back, while the team asks for 30. The
    // player gets in if the game's own level has reached the server by the time it decides.
    hand.Server().Accounts.Find(CurrentUid())->Level = 2;
    Competitor::NoteWin();
    Game::User->Settings->WasCommunityJoinReward = true;
    Game::Global->Communities->EnterCommunity(*Game::Global->Communities->GetCommunityById(1));
    hand.Wait(1);
    EXPECT_EQ(Game::User->Community->Id(), 1);
}

TEST_F(TeamStory, ATeamLetsInWhomTheConsoleHasRaisedToItsLevel) {
    StandInTeams(hand.Server()).Require(1).MinLevel = 50;
    // The level rises without a level being won, so this checks that the server hears of such a
    // rise as well.
    ASSERT_TRUE(Console::Run("set_level 50"));
    Game::User->Settings->WasCommunityJoinReward = true;
    Game::Global->Communities->EnterCommunity(*Game::Global->Communities->GetCommunityById(1));
    hand.Wait(2);
    EXPECT_EQ(Game::User->Community->Id(), 1);
}

TEST_F(TeamStory, ATeamsLeastLevelIsHighEnough) {
    Game::User->Settings->WasCommunityJoinReward = true;
    // The refusal has to come first: once the player is in a team, HasCommunity would be true for
    // the other case as well. The player is at level 30, so 31 is one too many and 30 is just
    // enough.
    for (const auto& [id, leastLevel] : {std::pair(2, 31), {1, 30}}) {
        StandInTeams(hand.Server()).Require(id).MinLevel = leastLevel;
        const auto team = Game::Global->Communities->GetCommunityInfo(id, true);
        hand.Wait(1);
        JoinFlow::JoinAndShow(team.Get());
        hand.Wait(2);
        EXPECT_EQ(Game::User->Community->HasCommunity(), leastLevel == 30);
        hand.ReachMenu();
    }
}

TEST_F(TeamStory, ATeamIsFoundForTheLevelThatThePlayerHasReached) {
    for (SavedTeam& team : StandInTeams(hand.Server()).All()) team.MinLevel = 20;
    // Every team asks for 20, so a server that went by this outdated 2 would have none to offer.
    hand.Server().Accounts.Find(CurrentUid())->Level = 2;
    Competitor::NoteWin();
    Game::User->Settings->WasCommunityJoinReward = true;
    Game::Global->Communities->GetCommunityForOffer();
    hand.WaitUntil("the team", [] { return Game::User->Community->HasCommunity(); });
}

TEST_F(TeamStory, OnlyWhoJoinsOthersIsToldThatTheyWait) {
    hand.Give("Money1", 1000);
    Game::Global->Communities->InitCommunity(*GlobalCommunity::GetRandom(false));
    hand.WaitFor<CommunityJoinRewardCompleteWindow>();
    // A founder sees the same window as one who joins, but nobody can be waiting in a team that is
    // new.
    EXPECT_FALSE(hand.SeesText("waiting for you"));
    EXPECT_TRUE(hand.SeesText("others can join you"));
}

TEST_F(TeamStory, FoundATeamAndLeadIt) {
    hand.Give("Money1", 1000);
    const int coins = Count("Money1");
    SkipTheWelcome();
    hand.Tap("CreateTab");
    hand.Tap("BtnCreate");
    WaitForText("needs a name");
    hand.Type("NameInput", "Crumbs");
    hand.Type("DescriptionInput", "Small and sweet");
    hand.Tap("TypeSelector/RightArrow");
    hand.Tap("BtnCreate");
    // The first tap on the completed form must not found the team yet; it takes the second one,
    // and the price is checked after that.
    EXPECT_FALSE(UserCommunity::OwnTeam());
    hand.Tap("BtnCreate");
    hand.WaitFor<CommunityInfoWindow>();
    EXPECT_EQ(Count("Money1"), coins - 300);
    EXPECT_EQ(Saved("Money1"), coins - 300);
    hand.Back();

    hand.WaitUntil("an applicant", [] { return Hand::Sees("BtnYes"); }, 300);
    hand.Tap("BtnYes");
    // The founder and the applicant make 2. The button has to be gone as well, since the request
    // is settled.
    hand.WaitUntil("the member",
                   [] { return UserCommunity::OwnTeam()->Count == 2 && !Hand::Sees("BtnYes"); });

    // What isn't saved changes nothing.
    const int emblem = UserCommunity::OwnTeam()->Emblem->Id, other = emblem % 2 ? emblem + 1 : emblem - 1;
    // The other emblem is the neighbour in a pair, 4 for 3 and 3 for 4, so it differs from the
    // present one whichever that is.
    hand.Tap("BtnInfo");
    hand.Tap("BtnEdit");
    hand.Tap("CommunityEditWindow/BtnEmblem");
    hand.Tap(Format("emblem_{}", other));
    hand.Tap("BtnChoose");
    hand.Type("CommunityEditWindow/NameInput", "Big Crumbs");
    // The first attempt to save is refused. The game's own copy of the team must keep the old name
    // and emblem until the server has accepted the new ones.
    hand.Connection().Once(Mischief::Refusing, "cmmntupd");
    Expect("Refused");
    hand.Tap("BtnSave");
    WaitForText("Try again");
    hand.WaitFor<CommunityEditWindow>();
    EXPECT_EQ(UserCommunity::OwnTeam()->Name, "Crumbs");
    EXPECT_EQ(UserCommunity::OwnTeam()->Emblem->Id, emblem);
    // Nothing is entered again here, so the form must have kept the name and the emblem through
    // the refusal.
    hand.Tap("BtnSave");
    hand.WaitFor<CommunityInfoWindow>();
    EXPECT_EQ(Life().Team.Name, "Big Crumbs");
    EXPECT_EQ(Life().Team.EmblemId, other);
    // The type was chosen when the team was founded, and an edit of name and emblem must leave it
    // alone.
    EXPECT_EQ(Life().Team.Type, GlobalCommunity::COMMUNITY_TYPE_REQUEST);
    EXPECT_EQ(Life().Team.MinLevel, 15);

    const auto onMember = [&](const char* button) {
        // A row is the parent of its "Helped" label, and the player's own row is the one with
        // "OwnBack" active. Skipping it leaves the other member, whose row has to be tapped before
        // the button for them can be.
        for (Object* helped : hand.FindAll("Members/Helped"))
            if (!helped->Parent()->Find("OwnBack")->Active()) hand.Tap(helped->Parent());
        hand.Tap(button);
        hand.WaitFor<InfoWindow>();
        hand.Tap("InfoWindow/GreenButton");
        hand.Wait(1);
    };
    onMember("BtnPromote");
    EXPECT_TRUE(hand.SeesText("Co-leader"));
    onMember("BtnKick");
    EXPECT_EQ(UserCommunity::OwnTeam()->Count, 1);

    // The id is read before leaving, because the game has no team to ask for it afterwards. The
    // last member's exit must remove the team from the server too.
    const int id = Game::User->Community->Id();
    hand.Tap("BtnExit");
    WaitForText("the team closes");
    hand.Tap("BtnConfirm");
    hand.WaitUntil("the list", [] { return Hand::CanTap("JoinTab"); });
    EXPECT_FALSE(StandInTeams(hand.Server()).Find(id));
}

TEST_F(TeamStory, AGiftThatComesWhileTheTeamIsBeingLeftCausesNoError) {
    Join();
    Life().Team.Plans.clear();
    const int recipes = Saved("virtual_col_tnt"), request = Life().Ask(CurrentUid(), 50);
    // The plans are cleared again after the request, so no teammate answers it unasked and the
    // single gift below is the one that counts.
    Life().Team.Plans.clear();
    hand.Connection().Once(Mischief::Overtaken, "cmmntexit");
    Game::Global->Communities->ExitCommunity(*UserCommunity::OwnTeam());
    hand.Wait(1);
    Life().Give(Mate(0), CurrentUid(), request);
    // This outlasts the delay of the exit. The gift was given in between, so the recipe must be
    // kept although the team is gone by then.
    hand.Wait(InProcessTransport::LateSeconds + 2);
    EXPECT_FALSE(UserCommunity::OwnTeam());
    EXPECT_EQ(Saved("virtual_col_tnt"), recipes + 1);
}

TEST_F(TeamStory, TheOwnProfileShowsNoTeamThatWasLeftFromThere) {
    Join();
    UserProfileWindow::Of();
    hand.Tap("VerticalGroup/Community");
    hand.Tap("ButtonHint/Button");
    hand.Tap("BtnExit");
    hand.Tap("BtnConfirm");
    hand.WaitUntil("the profile", [] { return Hand::CanTap("EditProfile"); });
    // The profile was opened while the player still had the team, so it has to be drawn anew and
    // not just shown again.
    hand.Wait(0.1);
    EXPECT_FALSE(Hand::CanTap("VerticalGroup/Community"));
}

TEST_F(TeamStory, TheOpenProfileShowsNoTeamThatHasRemovedThePlayer) {
    Join();
    UserProfileWindow::Of();
    hand.WaitUntil("the team", [] { return Hand::CanTap("VerticalGroup/Community"); });
    Life().SetRole(Mate(0), CurrentUid(), TeamChanges::Roles::REMOVED);
    // The wait is also the limit: the open window has to notice the change within 1.1 seconds,
    // with no tap to help it.
    hand.Wait(1.1);
    EXPECT_FALSE(Hand::Sees("VerticalGroup/Community"));
}

TEST_F(TeamStory, WhoHasLeftTheTeamFromTheirProfileMayChangeThatAtOnce) {
    Join();
    UserProfileWindow::Of();
    hand.Tap("VerticalGroup/Community");
    hand.Tap("ButtonHint/Button");
    hand.Tap("BtnExit");
    hand.Tap("BtnConfirm");
    hand.WaitUntil("the profile", [] { return Hand::CanTap("EditProfile"); });
    const std::int64_t second = GameTime::Now();
    // The tap is timed to fall right after the clock has turned to a new second, and the window
    // has to open within 3 seconds of it.
    hand.WaitUntil("the next second", [&] { return GameTime::Now() > second; });
    hand.TapNow(*Hand::FindAll("EditProfile").front());
    hand.WaitFor<ChangeProfileWindow>(3);
}

TEST_F(TeamStory, WhatMayBeDoneToAMemberIsOfferedUntilAnotherHasTheirRow) {
    Join();
    hand.Tap("BtnInfo");
    hand.WaitUntil("the members", [] { return Hand::CanTap("Members/Helped"); });
    // Finds the first row that a finger can reach, or null. A plain member has nothing to do to
    // the others, so no row may take a click until the player's role is raised.
    const auto findTouchableRow = [&]() -> const Object* {
        for (const Object* helped : hand.FindAll("Members/Helped"))
            if (hand.PointOn(*helped->Parent())) return helped->Parent();
        return nullptr;
    };
    EXPECT_FALSE(findTouchableRow()) << "no click without an answer";
    Life().SetRole(Mate(0), CurrentUid(), TeamChanges::Roles::COLEADER);
    hand.WaitUntil("the new role", [&] { return findTouchableRow() != nullptr; });
    hand.Tap(findTouchableRow());
    // The new line has the window refreshed while the buttons for the member are out, and they
    // must survive that.
    Life().Say(Mate(0), "Good morning");
    hand.Wait(1);
    EXPECT_TRUE(hand.Sees("BtnKick"));
    for (int level = 1000; const CommunityParticipant& each : UserCommunity::OwnTeam()->Participants)
        each.User->LevelData->LevelId = level++; // the last come first
    // The levels set above count up from 1000 and so turn the order of the members round. With
    // this refresh the row belongs to somebody else, and buttons left open would act on the wrong
    // person.
    Life().Say(Mate(0), "How fast we are");
    hand.Wait(1);
    EXPECT_FALSE(hand.Sees("BtnKick"));
}

TEST_F(TeamStory, AskToBeLetIntoAnotherTeamAndBeRemovedFromIt) {
    Join();
    CommunitySearchWindow::Of();
    // The search is needed to bring up team 7, which takes nobody. The search is reset before team
    // 3 is tapped, as that one isn't what was searched for.
    hand.Type("CommunitySearchWindow/SearchInput", "secret");
    hand.Tap("CommunitySearchWindow/BtnSearch");
    hand.Tap("Team7/BtnJoin");
    WaitForText("taking anybody new");
    hand.WaitFor<InfoWindow>();
    hand.Back();
    hand.Tap("CommunitySearchWindow/BtnReset");
    hand.Tap("Team3/BtnJoin");
    WaitForText("has yet to let you in");
    hand.Tap("CommunityChangeScreen/BtnConfirm");
    WaitForText("will look at it");
    hand.WaitFor<InfoWindow>();
    hand.Back();
    // Confirming has already ended the old membership while the new team has yet to decide, so the
    // player is in neither.
    EXPECT_FALSE(UserCommunity::OwnTeam());
    hand.Tap("CommunitySearchWindow/Team3/BtnJoin");
    WaitForText("already asked");
    hand.ReachMenu();

    hand.Pass(Hand::Hours(13)); // whoever may answer has slept and got up
    hand.WaitUntil("the answer", [] { return Game::User->Community->Id() == 3; });
    CommunityInfoWindow::Of(3);
    Life().SetRole(Mate(0), CurrentUid(), TeamChanges::Roles::REMOVED);
    hand.WaitUntil("the window's end", [] { return !Hand::Sees("CommunityInfoWindow"); });
    EXPECT_FALSE(UserCommunity::OwnTeam());
    // The removal is kept as a notice under the team's id, so it can still be told when the team
    // itself is gone from the game.
    EXPECT_TRUE(Chat().GetNoticeByCommunityId(3));
}

TEST_F(TeamStory, WhoIsRemovedOrTurnedDownReadsSoOnceAlsoAfterAnAbsence) {
    Join();
    hand.ReachMenu();
    Life().SetRole(Mate(0), CurrentUid(), TeamChanges::Roles::REMOVED);
    WaitForText("no longer in this team");
    hand.ReachMenu();

    TeamChanges onRequest(hand.Server(), StandInTeams(hand.Server()).Require(3), Clock::Utc());
    onRequest.Apply(CurrentUid());
    // The request is made while the player is online, the refusal after they have gone. The game
    // can therefore learn of the refusal at the next launch and not before.
    hand.SetOnline(false);
    onRequest.AnswerApplicant(onRequest.Team.Members.At(0).first, CurrentUid(), false);
    hand.Server().Handle("api.php", ""); // any request has the server save all this
    // The first launch has to tell of the refusal. The second must be silent, which shows that the
    // notice was marked as read and that the mark was saved.
    for (const bool isNew : {true, false}) {
        hand.Quit();
        hand.SetOnline(true);
        hand.Start();
        hand.Wait(5);
        EXPECT_EQ(hand.SeesText("turned down your request"), isNew);
        hand.ReachMenu();
    }
}

TEST_F(TeamStory, WhoIsTurnedDownWhileTheTeamsWindowIsOpenMayAskAgain) {
    SkipTheWelcome();
    CommunityInfoWindow::Of(3);
    hand.Tap("BtnEnter");
    WaitForText("will look at it");
    hand.WaitFor<InfoWindow>();
    hand.Back();
    hand.WaitUntil("the request", [] { return Hand::Sees("CommunityInfoWindow/BtnPending"); });
    TeamChanges onRequest(hand.Server(), StandInTeams(hand.Server()).Require(3), Clock::Utc());
    // The first member of the team answers the request. The open window has to change its pending
    // button back into the way in without being opened again.
    onRequest.AnswerApplicant(onRequest.Team.Members.At(0).first, CurrentUid(), false);
    hand.WaitUntil("the way in", [] { return Hand::CanTap("CommunityInfoWindow/BtnEnter"); });
}

TEST_F(TeamStory, ATeamsOpenWindowNeverComplainsOfALineThatThePlayerHasNotUsed) {
    SkipTheWelcome();
    CommunityInfoWindow::Of(3);
    hand.WaitUntil("the team", [] { return Hand::CanTap("CommunityInfoWindow/BtnEnter"); });
    // The change of the request makes the window ask for the team once more, and this time no
    // answer comes. The player has done nothing, so the window must stay as it is and no error may
    // reach the log.
    hand.Connection().Once(Mischief::Silent, "cmmntinfo");
    TeamChanges onRequest(hand.Server(), StandInTeams(hand.Server()).Require(3), Clock::Utc());
    onRequest.Apply(CurrentUid());
    onRequest.AnswerApplicant(onRequest.Team.Members.At(0).first, CurrentUid(), false);
    hand.Wait(20);
    EXPECT_TRUE(hand.Sees("CommunityInfoWindow"));
}

TEST_F(TeamStory, WhoComesTooLateForATeamReadsWhy) {
    SkipTheWelcome();
    CommunityInfoWindow::Of(1);
    hand.WaitUntil("the team", [] { return Hand::CanTap("BtnEnter"); });
    SavedTeam& team = StandInTeams(hand.Server()).Require(1);
    // The loop runs by the number of members and not by uid, because an id that is already in the
    // team adds nobody. It stops at exactly 30, which the window must then show as 30/30.
    for (int uid = 1; team.Members.Count() < 30; ++uid) team.Members[std::to_string(uid)] = {};
    hand.Tap("BtnEnter");
    WaitForText("The team is full");
    WaitForText("30/30");
    hand.ReachMenu();
    EXPECT_FALSE(UserCommunity::OwnTeam());

    Expect("No such team");
    hand.Tap("TeamsButton");
    // The list is opened before the team is deleted, so the player can still tap a team that the
    // server no longer knows.
    std::erase_if(StandInTeams(hand.Server()).All(), [](const SavedTeam& each) { return each.Id == 2; });
    hand.Tap("Team2/BtnJoin");
    WaitForText("no longer exists");
    hand.WaitUntil("the list without it", [] { return !Hand::Sees("Team2"); });
}

TEST_F(TeamStory, ALateAnswerDoesNotBringTheFormerTeamBack) {
    Join();
    std::string moves;
    // The handlers write down each entry and exit in order, so a move that is soon undone shows up
    // in the text, though it would leave no trace in the final state.
    Game::User->Community->OnCommunityEnter.Add(Game::User.Get(), [&] { moves += "in "; });
    Game::User->Community->OnCommunityExit.Add(Game::User.Get(), [&] { moves += "out "; });

    hand.Connection().Once(Mischief::Late, "info_server");
    Game::GetServerUserInfo();
    hand.Wait(1);
    // The late answer was asked for while the player was still in the team. If it were believed on
    // arrival, "in " would follow the "out ".
    Life().SetRole(Mate(0), CurrentUid(), TeamChanges::Roles::REMOVED);
    hand.Wait(InProcessTransport::LateSeconds + 3);
    EXPECT_EQ(moves, "out ");

    hand.Connection().Once(Mischief::Late, "info_server");
    Game::GetServerUserInfo();
    hand.Wait(1);
    // Now it is the other way round: the answer asked for without a team arrives after the player
    // has joined one, and must not put them out again.
    SavedTeam& next = StandInTeams(hand.Server()).Require(1);
    TeamChanges(hand.Server(), next, Clock::Utc()).FollowInvitation(CurrentUid(), next.Members.At(0).first);
    hand.Wait(InProcessTransport::LateSeconds + 3);
    EXPECT_EQ(moves, "out in ");
    EXPECT_EQ(Chat().AllMessages.size(), Life().Team.Chat.size()); // the whole of it was asked for again
}

TEST_F(TeamStory, TheFormOfATeamGoesWithTheRightToEditIt) {
    Join();
    hand.Tap("BtnInfo");
    // The right to edit is lost first by a lower role, then by removal. Removal has to come last,
    // as the next round begins by raising the role of somebody who is still a member.
    for (const auto role : {TeamChanges::Roles::PAWN, TeamChanges::Roles::REMOVED}) {
        Life().SetRole(Mate(0), CurrentUid(), TeamChanges::Roles::COLEADER);
        hand.Tap("BtnEdit");
        hand.Tap("CommunityEditWindow/BtnEmblem");
        hand.WaitFor<CommunityChooseEmblemWindow>();
        Life().SetRole(Mate(0), CurrentUid(), role);
        // The choice of emblem lies on top of the form here, so both have to close and not just
        // the upper one.
        hand.WaitUntil("the form's end", [] { return !Hand::Sees("CommunityEditWindow"); });
    }
    WaitForText("no longer in this team");
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_F(TeamStory, AServerThatTakesNoProfilesLetsThePlayerJoinAllTheSame) {
    // This isn't used up by one request as a disturbance from Once is, so it also holds for a
    // profile that is sent again.
    hand.Connection().Unknown = {"profile"};
    Join();
    hand.Wait(2);
    EXPECT_TRUE(Game::User->Community->HasCommunity());
    EXPECT_FALSE(hand.Sees("InfoWindow"));
}

TEST_F(TeamStory, NobodyIsAskedWhetherToLeaveATeamThatHasRemovedThem) {
    Join();
    CommunityConfirmWindow::AskAndLeave();
    // The question is open at this moment, and the removal has to take it away, since a yes could
    // no longer mean anything.
    Life().SetRole(Mate(0), CurrentUid(), TeamChanges::Roles::REMOVED);
    WaitForText("no longer in this team");
    EXPECT_FALSE(hand.Sees("CommunityConfirmWindow"));
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_F(TeamStory, WhoTapsOnHasStillToReadWhatHasOpened) {
    Join();
    hand.Tap("MainButton");
    const struct {
        const char* Button;
        int Taps;
        double Pause;
    } cases[] = {{"BtnLeaveTeam", 2, 0.3}, {"BtnLeaveTeam", 2, 0.5}, {"BtnLeaveTeam", 9, 0.2},
                 {"BtnLeaveTeam", 9, 0.3}, {"BtnLanguage", 2, 0.3},  {"BtnLanguage", 2, 0.5}};
    for (const auto& [button, taps, pause] : cases) {
        SCOPED_TRACE(button + std::to_string(pause));
        hand.Tap("BtnSettings");
        hand.WaitUntil(button, [&] { return Hand::CanTap(button); });
        // The place is worked out once, while the button is there. Later taps go to the same spot
        // whatever has opened above it, just like those of a hurried finger.
        const Vector2 place = *Hand::PointOn(*Hand::FindAll(button).back());
        for (int tap = 0; tap < taps; ++tap) {
            Pointer::Press(place);
            // The press takes 0.05 seconds and the rest of the pause follows, so taps begin one
            // full pause apart: for 0.3 that is 0.05 and 0.25.
            hand.Wait(0.05);
            Pointer::Release();
            hand.Wait(pause - 0.05);
        }
        hand.Wait(1);
        EXPECT_EQ(Game::Windows->OpenedWindowsCount(), 2) << "the settings, and what has opened";
        hand.ReachMenu();
    }
    // A tap that went through to the button for leaving would have cost the player the team
    // without their having read the question.
    EXPECT_TRUE(Game::User->Community->HasCommunity());
}

TEST_F(TeamStory, TheBackKeyEndsTheWritingBeforeItAsksWhetherToQuit) {
    Join();
    hand.Tap("BtnMessage");
    Keyboard::Type("Tea");
    hand.Wait(0.1);
    // This first press may end the writing but must open nothing. The second one finds no input
    // left and brings the question whether to quit.
    hand.Back();
    EXPECT_FALSE(hand.Sees("MessageInput"));
    EXPECT_FALSE(Hand::ReadyWindow());
    hand.Back();
    hand.WaitFor<ExitWindow>();
    hand.ReachMenu();
    hand.Tap("TeamsButton");
    hand.Tap("BtnMessage");
    // The unsent words must outlive both the end of the writing and the closing of the team's
    // window.
    EXPECT_EQ(hand.TextOf("MessageInput"), "Tea");
}

TEST_F(TeamStory, InvitationsAreFollowedAndSent) {
    Game::User->Settings->WasCommunityJoinReward = true;
    TeamChanges closed(hand.Server(), StandInTeams(hand.Server()).Require(7), Clock::Utc());
    // The invitation comes from the team's first member, and an invited player gets into team 7
    // although it takes nobody by the ordinary way.
    closed.Invite(closed.Team.Members.At(0).first, CurrentUid());
    hand.WaitUntil("the invitation", [] { return Chat().GetInviteByCommunityId(7); });
    Game::Global->Communities->InviteAnswer(Chat().AllInvites[0]->SenderId(), GlobalCommunities::ACCEPT);
    // The accepted invitation has to leave the list too, or it could be answered a second time.
    hand.WaitUntil("the team", [] { return Game::User->Community->Id() == 7 && Chat().AllInvites.empty(); });

    Game::User->Friends->Load(false, false);
    hand.WaitUntil("friends", [] { return !Game::User->Friends->GetRealServerData().empty(); });
    // The guest's level isn't known here, so the team asks for none.
    Life().Team.MinLevel = 0;
    Game::Global->Communities->Invite("9048");
    hand.Wait(2);
    hand.Pass(Hand::Hours(13));
    hand.WaitUntil("the guest", [] { return Game::User->Community->GetParticipantByUid("9048"); });
}

TEST_F(TeamStory, TheOwnTeamIsAskedForWhenItsRecordNeverCame) {
    Join();
    const int id = Game::User->Community->Id();
    const std::string name = UserCommunity::OwnTeam()->Name;
    // The game's own copy of the team's record is taken away, while the profile still says which
    // team the player is in.
    Game::ServiceProvider->Data()->GetGlobal().Community = nullptr;
    hand.Give("Money1", 1);
    hand.Kill();
    hand.Launch();
    // The empty answer has to be armed after the launch and before the game has entered, which is
    // why the story doesn't use Start. It tells nothing of the team, so the window must ask for
    // it.
    hand.Connection().AnswerOnce("{}", "info_server");
    hand.WaitUntilEntered();
    hand.ReachMenu();
    CommunityInfoWindow::Of(id);
    WaitForText(name);
}

TEST_F(TeamStory, TheChatStillNamesWhoHasDeletedTheAccount) {
    Join();
    StandInAccount& guest = hand.Server().Accounts.Create();
    // The uid is copied because the account it belongs to is deleted below, and the name in the
    // chat is checked long after that.
    const std::string uid = guest.Uid;
    guest.Level = 30;
    Life().Enter(uid);
    StandInCall call{hand.Server(), guest, Clock::Utc()};
    hand.Server().DeleteAccount(call);
    Game::GetServerUserInfo(); // the server saves all this with the next request
    hand.Wait(1);
    hand.Quit();
    hand.Start();
    hand.ReachMenu();
    hand.Tap("TeamsButton");
    WaitForText("Player_" + uid + " has joined");
}

TEST_F(TeamStory, AClockThatWasOnceDaysAheadLeavesTheTeamAsItIs) {
    Competitor::WaitForRun(hand, "chest");
    Join();
    UserEvents::CommunityEventTeamChest()->StartEvent();
    hand.Tap("MainButton");
    hand.PlayLevel();
    hand.Wait(10);
    const auto restartAfter = [this](std::int64_t seconds) {
        hand.Quit();
        hand.Pass(seconds);
        hand.Start();
        hand.Wait(5);
    };
    const int score = UserEvents::CommunityEventTeamChest()->GroupScore;
    // What is written now bears a time that lies five days ahead once the clock is put right.
    restartAfter(Hand::Days(5));
    Chat().SendItemRequest(Game::Settings->COMMUNITY_REQUEST_ITEM_LIVE()->ItemId, 5);
    Chat().SendMessage("Is it Sunday?");
    hand.Wait(2);

    restartAfter(-Hand::Days(5));
    const auto& chest = *UserEvents::CommunityEventTeamChest();
    EXPECT_FALSE(chest.IsOver());
    // A few points may have come in meanwhile, but not what the team would have earned in the five
    // days that didn't take place. The player's own points must remain.
    EXPECT_LT(chest.GroupScore, score + 10);
    EXPECT_GT(chest.Score(), 0);
    // A request that kept its wrong time would block the next one for more than five days.
    EXPECT_LT(Game::User->Community->TimeUntilNextRequestLives(), Hand::Hours(5));
    Chat().OnChatClose();
    hand.Wait(2);
    // Closing the chat marks its lines as read. One that is dated ahead must be covered by that
    // too, or it would count as new for days.
    EXPECT_EQ(Chat().GetNewMessagesCount(), 0);
}

TEST_F(TeamStory, AClockThatWasADayAheadSilencesNobodyAndClosesNoRequestInSecret) {
    Join();
    hand.Pass(Hand::Days(1));
    Chat().SendItemRequest(Game::Settings->COMMUNITY_REQUEST_ITEM_LIVE()->ItemId, 5);
    hand.Wait(2);
    hand.WaitUntil("a teammate's request", [] { return Hand::CanTap("BtnHelp"); }, 90);

    hand.Pass(-Hand::Days(1));
    hand.Wait(2);
    if (hand.CanTap("BtnHelp")) hand.Tap("BtnHelp"); // in vain that would be an error
    hand.Wait(2);
    // Had the request kept its time, a whole day would be added to the wait, and the result would
    // be well over 12 hours.
    EXPECT_LT(Game::User->Community->TimeUntilNextRequestLives(), Hand::Hours(12));
    const std::int64_t now = hand.Now();
    hand.Pass(Hand::Days(1));
    hand.Wait(2);
    // Teammates who waited for the wrong time to come round would leave an older line at the end
    // of the chat.
    EXPECT_GT(Chat().AllMessages.back()->Time(), now) << "nobody speaks";
}

TEST_F(TeamStory, AClockThatWasADayAheadDoublesNoLineAndNoGift) {
    Join();
    // Without plans the teammates do nothing of their own accord, so the exact counts below
    // include no more than what the story gives.
    Life().Team.Plans.clear();
    hand.Pass(Hand::Days(1));
    hand.Wait(2);
    Life().Say(Mate(0), "Is it Sunday?");
    Life().Treat(Mate(1), 1, 33);
    Life().GivePass(Mate(1), "cafe");
    hand.Wait(2);
    // There are two kinds of gift with a counter each, and one of each kind was given, so the sum
    // is 2.
    ASSERT_EQ(Chat().OtherOfferTeamRewardCount() + Chat().GetCommunityGiftsCount(), 2);

    hand.Pass(-Hand::Days(1));
    hand.Wait(2);
    // Leaving and coming back makes the game catch up with the server once the times have been
    // corrected. Lines and gifts that it already has must be recognised although their times are
    // different now.
    hand.LeaveFor(10);
    hand.Wait(5);
    EXPECT_EQ(std::ranges::count(Chat().AllMessages, "Is it Sunday?", &UserChatMessage::Text), 1);
    EXPECT_EQ(Chat().OtherOfferTeamRewardCount() + Chat().GetCommunityGiftsCount(), 2);
}

TEST_F(TeamStory, AGiftIsTakenOnceWhileTheAnswerAfterAWrongClockIsLate) {
    Join();
    Life().Team.Plans.clear();
    hand.LeaveFor(Hand::Days(1));
    hand.Wait(5);
    hand.ReachMenu();
    Life().GivePass(Mate(1), "cafe");
    Chat().SendItemRequest(Game::Settings->COMMUNITY_REQUEST_ITEM_LIVE()->ItemId, 5);
    hand.Wait(2);
    const int coins = Saved(Item::MONEY1);
    // The late answer leaves a while in which the game may hold the gift under its old time as
    // well as the new one.
    hand.Connection().Once(Mischief::Late, "info_server");
    hand.LeaveFor(-Hand::Days(1));
    hand.Wait(2);
    // The loop goes over a copy, since taking a gift may change the list. Whatever looks available
    // is taken, so a gift that is there twice would be paid twice and give more than 20 coins.
    for (const auto& gift : std::vector(Chat().AllGifts)) {
        if (gift->CanGetReward()) gift->GetReward({});
        hand.Wait(1);
    }
    hand.Wait(20);
    EXPECT_EQ(Saved(Item::MONEY1), coins + 20);
}

TEST_F(TeamStory, AGiftIsThereOnceThoughOnlyItsTimeIsCorrected) {
    Join();
    Life().Team.Plans.clear();
    constexpr int ahead = 3600 + 100; // the server leaves times alone that are less than an hour ahead
    hand.LeaveFor(ahead);
    hand.Wait(5);
    Life().Say(Mate(0), "Hello");
    hand.Wait(30);
    Life().GivePass(Mate(1), "cafe");
    // After these 75 seconds the gift will be 3700 - 75 = 3625 seconds ahead once the clock is
    // back, and is corrected. The greeting is 30 seconds older, so it is 3595 ahead, under the
    // hour, and keeps its time.
    hand.Wait(75);
    hand.LeaveFor(-ahead);
    hand.Wait(8);
    EXPECT_EQ(Chat().GetCommunityGiftsCount(), 1);
}

TEST_F(TeamStory, ANewLineStaysAfterTheClockWasHalfAnHourAhead) {
    Join();
    Life().Team.Plans.clear();
    hand.Pass(Hand::Minutes(30));
    // This line is half an hour ahead after the clock is put back, too little for the server to
    // correct it.
    Life().Say(Mate(0), "Hello");
    hand.Wait(2);
    hand.Pass(-Hand::Minutes(30));
    hand.Connection().Once(Mischief::Late, "info_server");
    hand.LeaveFor(10);
    hand.Wait(3);
    // The new line is older by its time than the greeting before it. A game that took it for one
    // already seen, or dropped it when the late answer came, would lose it.
    Life().Say(Mate(1), "Good morning");
    hand.Wait(60);
    EXPECT_EQ(std::ranges::count(Chat().AllMessages, "Good morning", &UserChatMessage::Text), 1);
}

TEST_F(TeamStory, WhoGoesOnAsANewPlayerIsInNoTeamAndMayJoinOne) {
    for (const char* words : {"Wrong uid or key", "SSK Error"}) Expect(words);
    Join();
    // The uid is noted first, as the account that is to be deleted is looked up by it after the
    // game has quit.
    const std::string former = CurrentUid();
    hand.Quit();
    hand.Launch();
    // The account disappears between the launch and the entry, so the game comes with a uid that
    // the server no longer knows and has to offer a new start.
    hand.Server().Accounts.Delete(*hand.Server().Accounts.Find(former));
    hand.WaitFor<InfoWindow>();
    hand.Tap("GreenButton");
    hand.Wait(1);
    hand.Quit();
    hand.Start();
    hand.ReachMenu();
    hand.PlayLevel();
    hand.Wait(10);
    // A level is played first to give anything left of the former team the chance to come back,
    // and the id must still be 0.
    EXPECT_EQ(Game::User->Community->Id(), 0);
    Join();
    EXPECT_NE(Game::User->Community->Id(), 0);
}
