/*
 * Makes one kind of request fail or go unanswered while the others get through, and checks what
 * the player still receives. The contest stories win a contest, press for the prize and compare
 * the saved coins with the amount that was shown. The team stories break a request around joining,
 * buying, asking for lives and looking at teams, and the hanging ones run once for each of the
 * five request names at the end. Trouble has to be set before the press whose request it should
 * meet, and lifted before a story expects what was held up. Listeners on the operations or on the
 * server count requests, with their counters in shared pointers.
 */
#include "stories/PrizeStory.h"
#include "stories/TeamStory.h"

#include "net/GameNetwork.h"
#include "net/ServerWait.h"
#include "net/operations/ChatOperations.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/operations/LogOperations.h"
#include "net/operations/OperationWatch.h"
#include "net/operations/PaymentOperations.h"
#include "offers/bank/UserBank.h"
#include "offers/payments/BankPayments.h"
#include "standin/InProcessTransport.h"
#include "ui/windows/bank/BankWindow.h"

// One service behind the server fails, and all others are well.

namespace {
class SickPrizeStory : public PrizeStory, public testing::WithParamInterface<LateContest> {
protected:
    /// Its end has come, and the player is in the menu.
    void Win(const LateContest& contest) {
        // The score is entered directly in the global data, and the level is played afterwards.
        // Time then moves to a minute past the end: with an end at 1000 and the clock at 400, it
        // passes 660 and arrives at 1060.
        contest.Score(Game::ServiceProvider->Data()->GetGlobal());
        hand.PlayLevel();
        hand.Pass(run.TimeEnd + 60 - hand.Now());
        hand.Wait(5);
        hand.ReachMenu();
    }
    /// On a line that is none too fast.
    void WinWhileJournalHangs(const LateContest& contest) {
        Join(contest);
        Win(contest);
        // The line is slowed only after the win, so that joining and winning go at the usual pace.
        hand.Connection().Delay = 0.5;
        hand.Connection().FromNowOn(Mischief::Silent, "fllogs2");
        // The star gives the journal something to send, and so a request that will hang.
        hand.Give("Star", 1);
    }
};

// The parameter is the name of the request that gets no answer.
class HangingServiceStory : public TeamStory, public testing::WithParamInterface<const char*> {};
} // namespace

TEST_P(SickPrizeStory, WaitsUntilTheGameCanBeSavedAgain) {
    const LateContest& contest = GetParam();
    Join(contest);
    // Set after joining, which still has to get through, but before the win, so that the win
    // itself cannot be saved either.
    hand.Connection().FromNowOn(Mischief::Failing, "profile");
    Win(contest);
    const Coins shown = contest.Shown(), before = Saved("Money1");
    // With nothing shown, the comparisons of coins below would hold even if no prize were paid.
    ASSERT_GT(shown, 0);
    // Five full rounds of presses, each back to the menu. The coins must stay as they were, since
    // a prize that is not saved must not be counted.
    for (int press = 0; press < 5; ++press) {
        for (const char* button : contest.Taps) hand.Tap(button);
        hand.ReachMenu();
    }
    EXPECT_EQ(Saved("Money1"), before);

    hand.Connection().FromNowOn(Mischief::None);
    ExpectToGetWhatIsShown(contest);
    // The difference is exact: the presses that failed have neither used up the prize nor piled it
    // up.
    EXPECT_EQ(Saved("Money1") - before, shown);
    EXPECT_TRUE(IsAtRest());
}

TEST_P(SickPrizeStory, ComesAtTheFirstPressThoughTheJournalThatGoesAheadHangs) {
    WinWhileJournalHangs(GetParam());
    ExpectToGetWhatIsShown(GetParam());
}

TEST_P(SickPrizeStory, ComesAtTheFirstPressWhileAJournalHangsThatHadLeftBefore) {
    WinWhileJournalHangs(GetParam());
    // The listener holds its own copy of the shared pointer, so the flag lives as long as the
    // listener does. The |= keeps it true when other operations follow.
    const auto hasLeft = std::make_shared<bool>(false);
    OperationWatch::Asked.Add(
        log, [=](const Operation& operation) { *hasLeft |= operation.Is<LogQueriesOperation>(); });
    // Waiting for the log operation puts the hanging journal ahead of the press. In the story
    // above the press comes right after the star, without this wait.
    hand.WaitUntil("the journal", [&] { return *hasLeft; });
    ExpectToGetWhatIsShown(GetParam());
}

TEST_P(SickPrizeStory, ComesAtOnceThoughTheRequestBeforeALookAtATeamWasLost) {
    const LateContest& contest = GetParam();
    Join(contest);
    Win(contest);
    const Coins shown = contest.Shown(), before = Saved("Money1");
    // Only one request is lost, and later ones are answered. The walk to a team's window and back
    // then takes place while that loss is still unresolved.
    hand.Connection().Once(Mischief::Silent, "info_server");
    Game::GetServerUserInfo();
    for (const char* button : {"RatingsButton", "TeamsTab", "TeamsPage/Emblem", "ButtonHint/Button"})
        hand.Tap(button);
    hand.ReachMenu();
    hand.Tap("WeeklyTab");
    hand.Tap("MainButton");
    for (const char* button : contest.Taps) hand.Tap(button);
    // Nine seconds is the most that the wait for the server may last here, and it must end without
    // the window about a lost connection.
    hand.WaitUntil("an answer", [] { return !ServerWait::IsOn(); }, 9);
    EXPECT_FALSE(Hand::Sees("NoConnectionWindow"));
    hand.ReachMenu();
    EXPECT_EQ(Saved("Money1") - before, shown);
}

// The contest's Type becomes the end of the test's name, so it has to be unique and made of
// characters that a test name allows.
INSTANTIATE_TEST_SUITE_P(Contests, SickPrizeStory, testing::ValuesIn(contests),
                         [](const auto& info) { return info.param.Type; });

TEST_F(TeamStory, WhoJoinsAnyTeamNeedNotWaitForTheListOfTeams) {
    // The request for the list is lost as the page opens. The automatic search must find a team
    // within ten seconds all the same.
    hand.Connection().Once(Mischief::Silent, "cmmntlist");
    hand.Tap("TeamsButton");
    hand.Tap("BtnAutoFind");
    hand.WaitUntil("the team", [] { return Game::User->Community->HasCommunity(); }, 10);
    EXPECT_FALSE(Hand::Sees("NoConnectionWindow"));
}

TEST_F(TeamStory, AServerThatCannotSaveTheGameIsAskedEverMoreSeldom) {
    Join();
    hand.Tap("MainButton");
    hand.Connection().FromNowOn(Mischief::Failing, "profile");
    hand.PlayLevel();
    const auto reports = std::make_shared<int>(0);
    OperationWatch::Asked.Add(log, [=](const Operation& operation) {
        *reports += operation.Is<SendUserProfileToServerOperation>();
    });
    Game::GetServerUserInfo();
    hand.Wait(300);
    // Over 300 seconds, twelve requests are one in 25 seconds and three are one in 100. The upper
    // bound catches asking without pauses, the lower one a game that has stopped asking.
    EXPECT_THAT(*reports, testing::AllOf(testing::Ge(3), testing::Le(12))) << "it is never given up";
}

TEST_P(HangingServiceStory, KeepsNobodyFromLookingAtAnotherTeam) {
    Join();
    hand.Tap("RatingsButton");
    hand.Tap("TeamsTab");
    hand.Connection().FromNowOn(Mischief::Silent, GetParam());
    // The inner Ask is evaluated first, and its result is the request that the gift answers. A
    // teammate's gift and the purchase below thus set several services to work at once.
    Life().Give(Mate(0), CurrentUid(), Life().Ask(CurrentUid(), 50));
    hand.Tap("BtnPlus");
    hand.Tap("Pack5/BtnBuy"); // now all of them are asked
    hand.Wait(40);
    hand.ReachMenu();
    hand.Tap("RatingsButton");
    for (int look = 0; look < 12; ++look) {
        // The pause grows from 0 to 18.7 seconds over the twelve looks, so they fall at different
        // moments between the repeated requests instead of keeping step with them.
        hand.Wait(look * 1.7);
        hand.Tap("TeamsPage/Emblem");
        hand.Tap("ButtonHint/Button");
        hand.WaitUntil("the team", [] { return Hand::Sees("CommunityInfoWindow/Members"); });
        hand.Back();
    }
    hand.Connection().FromNowOn(Mischief::None);
    hand.Wait(60);
    hand.ReachMenu();
    // In the story of packs bought again, the first Pack5 also leads to 1000 and the next one to
    // 1500. So 1000 here means that the pack was credited once.
    EXPECT_EQ(Saved("Money1"), 1000);
    EXPECT_TRUE(IsAtRest());
}

TEST_P(HangingServiceStory, LosesNoRequestForLives) {
    Join();
    const auto isAsked = std::make_shared<bool>(false);
    // Listens at the server, not in the game: the request must have arrived, not merely have been
    // made.
    hand.Server().Heard.Add(log, [=](const std::string& what, std::string_view) {
        *isAsked |= what == CommunityRequestItemSendOperation::Kind.Action;
    });
    hand.Connection().FromNowOn(Mischief::Silent, GetParam());
    for (const std::size_t pack : {0u, 1u}) { // two questions for the same service
        hand.Tap("BtnPlus");
        hand.WaitFor<BankWindow>();
        // Takes the first buy button in one round and the second in the next, so that two
        // different packs wait for the same service. The at() throws if the bank shows fewer.
        hand.Tap(Hand::FindAll("BankWindow/BtnBuy").at(pack));
        hand.Wait(4);
        hand.ReachMenu();
    }
    hand.Tap("TeamsButton");
    hand.Tap("BtnRequestLives/BtnMain");
    hand.WaitUntil("the request", [&] { return *isAsked; }, 20);
}

TEST_P(HangingServiceStory, LetsAPlayerIntoATeamAtTheSecondTry) {
    // Marks the reward for joining a team as already had, so that it does not come between the
    // taps.
    Game::User->Settings->WasCommunityJoinReward = true;
    hand.Connection().FromNowOn(Mischief::Silent, GetParam());
    hand.PlayLevel();
    hand.ReachMenu();
    hand.Tap("TeamsButton");
    const auto isIn = [] { return Game::User->Community->HasCommunity(); };
    // Ends early once the player is in a team, so a service that does not matter for joining needs
    // one attempt only. A failed attempt must show its window, which is closed before the next.
    for (int attempt = 0; attempt < 2 && !isIn(); ++attempt) {
        hand.Tap("Team1/BtnJoin");
        hand.WaitUntil("an answer", [&] { return isIn() || Hand::Sees("NoConnectionWindow"); });
        if (!isIn()) hand.Tap("NoConnectionWindow/Btn");
    }
    EXPECT_TRUE(isIn());
}

TEST_P(HangingServiceStory, DoesNotPassForADeadLine) {
    hand.Connection().FromNowOn(Mischief::Silent, GetParam());
    hand.Tap("BtnPlus");
    hand.Tap("Pack5/BtnBuy");
    int offline = 0;
    for (int second = 0; second < 200; ++second) {
        // Stars come in rounds 0, 40, 80, 120 and 160, so the journal has news time and again
        // while its service may be the silent one.
        if (second % 40 == 0) hand.Give("Star", 1); // and what else the journal tells
        hand.Wait(0.95);
        // Adds 1 for each round that finds the game offline. The 200 rounds take 190 seconds, and
        // no more than two of them may do so.
        offline += Game::Network->IsOffline();
    }
    EXPECT_LE(offline, 2);
}

TEST_F(TeamStory, APaymentWhoseCheckHangsIsAskedForLessAndLess) {
    const auto checks = std::make_shared<int>(0);
    OperationWatch::Asked.Add(
        log, [=](const Operation& operation) { *checks += operation.Is<CheckPaymentOperation>(); });
    hand.Connection().FromNowOn(Mischief::Silent, "check_payment");
    hand.Tap("BtnPlus");
    hand.Tap("Pack5/BtnBuy");
    hand.Wait(600);
    // Ten checks in ten minutes are one a minute on average, which a fixed short pause would
    // exceed.
    EXPECT_LE(*checks, 10);

    hand.SetOnline(false); // whoever comes back from a dead line needn't wait for the rest of the pause
    hand.Wait(10);
    // The service is well again before the line returns, so the first check after the return can
    // already succeed.
    hand.Connection().FromNowOn(Mischief::None);
    hand.SetOnline(true);
    hand.WaitUntil("the coins", [&] { return Saved("Money1") == 1000; });
}

TEST_F(TeamStory, APackCanBeBoughtAgainThoughTheServerThatShouldSaveItsGoodsHangs) {
    hand.Connection().FromNowOn(Mischief::Silent, "profile");
    // Each pack adds 500, and its coins must be there within thirty seconds although no answer to
    // a save arrives. The loop would stall at 1500 if the first unsaved pack blocked the second.
    for (const int coins : {1000, 1500, 2000}) {
        SCOPED_TRACE(coins);
        hand.Tap("BtnPlus");
        hand.Tap("Pack5/BtnBuy");
        hand.WaitUntil("the coins", [&] { return Saved("Money1") == coins; }, 30);
        EXPECT_FALSE(Hand::Sees("NoConnectionWindow"));
        hand.ReachMenu();
    }
}

TEST_F(TeamStory, TwoPacksThatArePaidInARowComeAtOnceOrAfterAReloadWhateverHangs) {
    const auto buy = [](int id) {
        const UserBankItem* position = UserBank::Position(id);
        // A failed purchase is let go here on purpose, because the story judges by PayCount
        // whether both packs came in the end.
        Game::User->Bank->Buy(position, Make<ShopMetaPayment>(position)).Catch([](const Failure&) {});
    };
    const auto isPaid = [] { return Game::User->Bank->PayCount == 2; };
    for (const std::string sick : {"profile", "check_payment"}) {
        SCOPED_TRACE(sick);
        // This hand hides the one of the fixture, so each sick service meets a game of its own and
        // PayCount starts afresh.
        Hand hand;
        hand.StartAt(30);
        hand.ReachMenu();
        hand.Connection().FromNowOn(Mischief::Silent, sick);
        buy(1);
        hand.Wait(3);
        buy(2);
        // Saving may hang without holding up the packs, so both come within five seconds. A
        // hanging check does hold them up, and they must come after the reload, once the service
        // answers.
        if (sick == "profile") {
            hand.WaitUntil("the packs", isPaid, 5);
            continue;
        }
        hand.Wait(18);
        Game::Reload(true, true);
        hand.Wait(5);
        hand.Connection().FromNowOn(Mischief::None);
        hand.WaitUntil("the packs", isPaid, 60);
    }
}

TEST_F(TeamStory, AGiftThatComesBeforeTheStartHasItsLastAnswerDisturbsNobody) {
    Join();
    // Asked before the game is left, so that the gifts below answer a request from the earlier
    // session.
    const int request = Life().Ask(CurrentUid(), 50);
    Life().Team.Plans.clear();
    const int recipes = Saved("virtual_col_tnt");
    hand.Wait(6); // until the server has saved it
    hand.Quit();
    hand.Launch();
    // Loses one answer during the start, which leaves that request open while the gifts come in.
    hand.Connection().Once(Mischief::Silent, "info_server");
    hand.WaitUntilEntered();
    for (int second = 0; second < 24; ++second) {
        // Gifts come at seconds 0, 8 and 16, from mates 0, 1 and 2. That makes the three that are
        // added to the recipes at the end.
        if (second % 8 == 0) Life().Give(Mate(second / 8), CurrentUid(), request);
        hand.Wait(1);
        // Looks once a second and stops at the first sight of the window, naming the second in
        // which it appeared.
        ASSERT_FALSE(Hand::Sees("NoConnectionWindow")) << second;
    }
    hand.WaitUntil("the gifts", [&] { return Saved("virtual_col_tnt") == recipes + 3; });
}

INSTANTIATE_TEST_SUITE_P(Services, HangingServiceStory,
                         testing::Values("check_payment", "fllogs2", "cmmnt_items_request_get", "profile",
                                         "info_server"),
                         [](const auto& info) { return info.param; });
