/*
 * Plays the team, rankings and level screens over a connection that goes silent, late, slow or
 * failing, and checks what the player is told of it. Whoever has gone on to another screen must
 * read no word of the failure and keep the window in front; whoever waits for the answer is sent
 * through NoConnectionWindow and may try again. The fixture switches the line with
 * hand.Connection(), walks away with GoOn and then watches with StaysUndisturbed. What a story
 * does before the line dies must be finished by then, or it fails along with the rest.
 */
#include "stories/TeamStory.h"

#include "events/GlobalData.h"
#include "net/GameNetwork.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/GlobalCommunity.h"
#include "standin/InProcessTransport.h"
#include "ui/framework/windows/NoConnectionWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/level/start/StartLevelWindow.h"
#include "ui/windows/teams/team/CommunityEditWindow.h"

namespace {
/// The line dies, and nobody notices before a request has run into its time-out. The player goes on
/// meanwhile.
class DyingLineStory : public TeamStory {
protected:
    void LetTheLineDie() { hand.Connection().FromNowOn(Mischief::Silent); }
    // Answers come again at once, but the game has to notice it by itself; going on before
    // IsOnline holds would let the next tap meet the old state.
    void MendTheLine() {
        hand.Connection().FromNowOn(Mischief::None);
        hand.WaitUntil("the connection", [] { return Game::Network->IsOnline(); }, 60);
    }
    // Ends with StartLevelWindow open, which StaysUndisturbed then takes as the screen that must
    // not change.
    void GoOn() {
        hand.Tap("MainButton");
        hand.Tap("BtnPlay");
        hand.WaitFor<StartLevelWindow>();
    }
    /// All that was under way has failed by then, also what goes again.
    static testing::AssertionResult StaysUndisturbed() {
        // Screen and count are taken at the call, so the player must already have arrived where
        // they stay.
        const Ref<AbstractWindow> open = Game::Windows->CurrentScreen.Get();
        const int windows = Game::Windows->OpenedWindowsCount();
        for (int second = 0; second < 40; ++second) {
            Hand::Wait(1);
            if (Hand::Sees("NoConnectionWindow") || Hand::SeesText("didn't get through"))
                return testing::AssertionFailure() << "a word after " << second << " seconds";
            // The count finds a window added or closed, the comparison finds one exchanged for
            // another while the count stays the same.
            if (Game::Windows->OpenedWindowsCount() != windows || Game::Windows->CurrentScreen.Get() != open)
                return testing::AssertionFailure() << "another screen after " << second << " seconds";
        }
        return testing::AssertionSuccess();
    }
    void WriteALine(const char* words) {
        hand.Tap("BtnMessage");
        hand.Type("MessageInput", words);
        hand.Tap("MessageSubmit");
    }
};
} // namespace

TEST_F(DyingLineStory, ATabThatIsOnlyPassedAsksForNothing) {
    LetTheLineDie();
    hand.Tap("CardCollectionsButton");
    EXPECT_TRUE(StaysUndisturbed());
}

TEST_F(DyingLineStory, ALevelIsLeftAloneByWhatWasLeftOnTheWay) {
    Game::User->Settings->WasCommunityJoinReward = true;
    hand.Tap("RatingsButton"); // the week's contest begins
    hand.Wait(2);
    hand.Tap("MainButton");
    // Both ways ask for something over the dead line, and the player leaves a second later, long
    // before the time-out.
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"a look at the rankings",
         [this] {
             hand.Tap("RatingsButton");
             hand.Tap("PlayersTab");
         }},
        {"a search",
         [this] {
             hand.Tap("TeamsButton");
             hand.Type("SearchInput", "tea");
             hand.Tap("BtnSearch");
         }},
    };
    for (const auto& [what, go] : ways) {
        SCOPED_TRACE(what);
        LetTheLineDie();
        go();
        hand.Wait(1);
        hand.Tap("MainButton");
        hand.EnterLevel();
        EXPECT_TRUE(StaysUndisturbed());
        hand.LoseLevel();
        hand.ReachMenu();
        MendTheLine();
    }
}

TEST_F(DyingLineStory, AWindowOpenedMeanwhileStaysAndTheLineOfTheChatArrives) {
    Join();
    LetTheLineDie();
    WriteALine("anybody?");
    GoOn();
    // The line has been dead for a while when it is mended, and nobody waits for IsOnline here:
    // the recovery itself falls into the seconds that are watched.
    hand.Wait(12);
    hand.Connection().FromNowOn(Mischief::None);
    EXPECT_TRUE(StaysUndisturbed());
    hand.Back();
    hand.Tap("TeamsButton");
    WaitForText("anybody?");
}

TEST_F(DyingLineStory, WhoHasGoneOnReadsNothingOfWhatFailsInTheChat) {
    Join();
    hand.Connection().Once(Mischief::Late, "info_server"); // and what is asked behind it waits
    hand.Connection().Once(Mischief::Failing, "cmmntchat");
    // Has to be asked before the line is written, so that the late answer holds the message up
    // until the player has gone on.
    Game::GetServerUserInfo();
    WriteALine("anybody?");
    GoOn();
    EXPECT_TRUE(StaysUndisturbed());

    hand.Back();
    hand.Tap("TeamsButton");
    LetTheLineDie();
    hand.Tap("BtnRequestCollection/BtnMain");
    GoOn();
    EXPECT_TRUE(StaysUndisturbed());
}

TEST_F(DyingLineStory, WhatWasTypedForTheTeamIsStillThereWhenItCouldNotBeSaved) {
    Join();
    TeamChanges life = Life();
    // The two roles are exchanged, so the team keeps the same set of them.
    std::swap(life.Team.Members.At(0).second.Role, life.Team.Members[CurrentUid()].Role);
    life.Teams.Push(life.Team, life.Teams.Roster(life.Team));
    hand.Tap("BtnInfo");
    hand.Tap("BtnEdit");
    hand.Type("CommunityEditWindow/DescriptionInput", "Nobody burns the milk here");
    LetTheLineDie();
    hand.Tap("BtnSave");
    hand.Tap("NoConnectionWindow/Btn");
    MendTheLine();
    // Nothing is typed again before this second try, so the text can only come from the input that
    // stayed open.
    hand.Tap("BtnSave");
    WaitForText("Nobody burns the milk here");
    EXPECT_EQ(Life().Team.Description, "Nobody burns the milk here");
}

TEST_F(DyingLineStory, WhoIsToldToTryAgainToLeaveIsStillInTheTeam) {
    Join();
    hand.Tap("BtnInfo");
    hand.Tap("BtnExit");
    hand.WaitUntil("the question", [] { return Hand::CanTap("BtnConfirm"); });
    LetTheLineDie();
    Chat().SendMessage("Bye"); // on its way when they confirm
    hand.Tap("BtnConfirm");
    hand.Tap("NoConnectionWindow/Btn");
    MendTheLine();
    // Time enough on a mended line for a forgotten request to leave to go out after all, which
    // would break the promise of the notice.
    hand.Wait(20);
    EXPECT_TRUE(UserCommunity::OwnTeam() && Life().Team.Members.Has(CurrentUid()));
}

TEST_F(DyingLineStory, WhatStillWaitsForOthersWhenThePlayerIsToldToTryAgainIsNeverDone) {
    hand.Give("Money1", 1000);
    const int coins = Saved("Money1");
    GlobalCommunities& teams = *Game::Global->Communities;
    // Nothing fails here, the answers are only slow: what waits behind the first request is given
    // up before its turn comes.
    hand.Connection().Delay = 8;
    Game::GetServerUserInfo();
    teams.InitCommunity(*GlobalCommunity::GetRandom(false)); // the server also hears of the coins before
    hand.Tap("NoConnectionWindow/Btn");
    // Had the founding of the team still been sent, it would show by now as a team or as missing
    // coins.
    hand.Wait(30);
    EXPECT_FALSE(UserCommunity::OwnTeam());
    EXPECT_EQ(Saved("Money1"), coins);

    hand.Connection().Delay = 0;
    Join();
    hand.Connection().Delay = 8;
    for (const char* words : {"Well", "Bye"}) Chat().SendMessage(words);
    teams.ExitCommunity(*UserCommunity::OwnTeam());
    hand.Tap("NoConnectionWindow/Btn");
    hand.Wait(30);
    EXPECT_TRUE(UserCommunity::OwnTeam() && Life().Team.Members.Has(CurrentUid()));
}
