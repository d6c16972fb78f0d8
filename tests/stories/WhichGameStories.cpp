/*
 * Plays one game on phone and tablet by turns and checks which copy goes on when the phone,
 * started offline, gets its connection back. The parameterised stories do one deed on the tablet
 * and then something on the phone. After a deed from Looks, a level won on the phone is kept
 * without a question; after one from Plays the player has to choose. If the phone has won nothing,
 * the tablet's game is taken, except that a new name comes over by itself. The old copy's story
 * changes the server's account directly.
 */
#include "stories/StoryTest.h"

#include "core/Game.h"
#include "devtools/hand/Competitor.h"
#include "events/GlobalData.h"
#include "events/dig/GlobalTemples.h"
#include "events/hunger/UserFireHunger.h"
#include "net/IServiceProvider.h"
#include "net/operations/TeamOperations.h"
#include "net/operations/UserOperations.h"
#include "net/records/BaseApiResponse.h"
#include "net/rules/SaveHistory.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "standin/StandInServer.h"
#include "ui/windows/menu/account/ChooseSaveWindow.h"

// The phone is put away, and something happens on the tablet. Then the phone starts without a connection, and
// finds it again. Which of the two games goes on?

namespace {
constexpr int Level = 47;

void ComeBackAfter(Hand& hand, std::int64_t seconds) {
    hand.Quit();
    hand.Pass(seconds);
    hand.Start();
}
void WaitForEvent(Hand& hand, const char* type) {
    Competitor::WaitForRun(hand, type);
    Hand::ReachMenu();
}
// A negative number spends coins, as the deed with -5 does. The coins come first, so that they are
// in the game when the operation has it uploaded.
void GiveAndUpload(Hand& hand, int coins) {
    hand.Give("Money1", coins);
    SendAndApply(UserNameOperation({.FirstName = "Robin"})); // after which the saved game is uploaded
}

// A plain function pointer takes only lambdas without captures, so a deed gets what it needs
// through the hand.
struct Deed {
    const char* name;
    void (*run)(Hand& hand);
};
const Deed Looks[] = {
    {"ANewName", [](Hand&) { SendAndApply(UserNameOperation({.FirstName = "Mo"})); }},
    {"AnOffer", [](Hand& hand) { hand.Offer("sp"); }},
    {"AClosedInvitationAndItsPresent",
     [](Hand& hand) {
         hand.Offer("collect");
         Hand::Tap("ProgressOfferCollect/Button");
         Hand::Tap("CollectOfferEnterWindow/Close");
     }},
    {"TheDailyPresent", [](Hand& hand) { ComeBackAfter(hand, Hand::Days(1)); }},
    {"APresentForComingBack", [](Hand& hand) { ComeBackAfter(hand, Hand::Days(8)); }},
    {"ATeamAndItsPresent", [](Hand&) { SendAndApply(CommunityEnterOperation(1)); }},
    {"ATeamThatWasLeftWithItsOffer",
     [](Hand& hand) {
         // The offer is opened while the player is in the team, and the team is left 5 seconds
         // later.
         SendAndApply(CommunityEnterOperation(1));
         hand.Offer("to");
         Hand::Wait(5);
         SendAndApply(CommunityExitOperation(1));
     }},
    {"ARace",
     [](Hand& hand) {
         WaitForEvent(hand, "midnight");
         Competitor::Join("midnight");
     }},
    {"TheHotKitchen",
     [](Hand& hand) {
         WaitForEvent(hand, "fire");
         UserFireHunger::Current()->StartEvent();
     }},
    {"TheIslandParty",
     [](Hand& hand) {
         WaitForEvent(hand, "caribbean");
         Game::Global->Temples->Current()->StartEvent();
     }},
    {"AFieldThatWasDug",
     [](Hand& hand) {
         WaitForEvent(hand, "caribbean");
         Game::Global->Temples->Current()->StartEvent();
         hand.Wait(5);
         Game::Global->Temples->Current()->OpenBlock(0, {0, 0});
     }},
};
const Deed Plays[] = {
    {"ALevel", [](Hand&) { Hand::PlayLevel(); }},
    {"SpentCoins", [](Hand& hand) { GiveAndUpload(hand, -5); }},
    {"AGift", [](Hand& hand) { GiveAndUpload(hand, 50); }},
};

class WhichGameStory : public StoryTest, public testing::WithParamInterface<Deed> {
protected:
    /// The phone has its connection back, and has had time to hear of the other game.
    void PlayOnTabletAndThen(void (*onPhone)(Hand& hand)) {
        hand.SkipTo(Level);
        // Both devices get the game at level 47 and 10 seconds to settle. Nothing runs on the
        // first round, hence the check before Quit. The tablet is last and stays on for the deed.
        for (const char* device : {"phone", "tablet"}) {
            if (hand.IsRunning()) hand.Quit();
            hand.SwitchTo(device);
            hand.Start();
            hand.ReachMenu();
            hand.Wait(10);
        }
        // Set before the deed, so that the mark travels with whatever the tablet uploads
        // afterwards and later tells its game from the phone's.
        Game::User->Settings->Set(MarkOfTablet, 1);
        GetParam().run(hand);
        hand.Wait(10);
        hand.ReachMenu();
        hand.Wait(10);
        hand.Quit();
        hand.SwitchTo("phone");
        // Offline before the start, so that the phone can't hear of the tablet's game until
        // onPhone has changed its own.
        hand.SetOnline(false);
        hand.Start();
        hand.ReachMenu();
        onPhone(hand);
        hand.SetOnline(true);
        // Ends early if the choice appears. That it doesn't within 30 seconds is no failure here;
        // the stories judge that.
        for (int second = 0; second < 30 && !Hand::Sees("ChooseSaveWindow"); ++second) hand.Wait(1);
    }
    static constexpr const char* MarkOfTablet = "story";
    /// Unasked. A new name comes by itself, and the phone's game goes on.
    static bool HasTabletsGame() {
        const bool hasNewName = Game::User->FirstName() == "Mo";
        // Exactly one of the two must hold. With the name "Mo" the mark has to be missing, and
        // with other names it has to be there. GiveAndUpload sets "Robin", which doesn't count as
        // the new name.
        return !Hand::Sees("ChooseSaveWindow") && Game::User->Settings->GetFlag(MarkOfTablet) != hasNewName;
    }
};
using OldCopyStory = StoryTest;
class LookStory : public WhichGameStory {};
class PlayStory : public WhichGameStory {};

// GoogleTest makes these part of the tests' names, so the names within a table must be unique and
// consist of letters, digits and underscores.
const auto NameOf = [](const auto& info) { return std::string(info.param.name); };
INSTANTIATE_TEST_SUITE_P(At, LookStory, testing::ValuesIn(Looks), NameOf);
INSTANTIATE_TEST_SUITE_P(Of, PlayStory, testing::ValuesIn(Plays), NameOf);
} // namespace

TEST_P(LookStory, TakesNoWonLevelFromTheOtherDeviceAndAsksNobody) {
    PlayOnTabletAndThen([](Hand&) { Hand::PlayLevel(); });
    // The check comes before the switch: the first round looks at the phone, the second at the
    // tablet, which must have reached level 48 as well.
    for (const char* device : {"tablet", "phone"}) {
        EXPECT_FALSE(Hand::Sees("ChooseSaveWindow"));
        EXPECT_EQ(Game::User->Level(), Level + 1);
        hand.Quit();
        hand.SwitchTo(device);
        hand.Start();
        hand.Wait(10);
    }
}

TEST_P(LookStory, IsOnTheOtherDeviceIfNothingWasWonThere) {
    // Spending 7 coins changes the phone's game without winning a level.
    PlayOnTabletAndThen([](Hand& hand) { hand.Give("Money1", -7); });
    EXPECT_TRUE(HasTabletsGame());
}

TEST_P(PlayStory, LetsThePlayerChooseIfALevelWasWonOnTheOtherDevice) {
    PlayOnTabletAndThen([](Hand&) { Hand::PlayLevel(); });
    EXPECT_TRUE(Hand::Sees("ChooseSaveWindow"));
}

TEST_P(PlayStory, IsOnTheOtherDeviceIfNothingWasWonThere) {
    PlayOnTabletAndThen([](Hand& hand) { hand.Give("Money1", -7); });
    EXPECT_TRUE(HasTabletsGame());
}

TEST_F(OldCopyStory, TakesNoLevelFromAGameThatWasOnlyLookedAtSince) {
    hand.SkipTo(Level);
    hand.Start();
    hand.Wait(10);
    hand.Quit();
    hand.SetOnline(false);
    hand.Start();
    hand.ReachMenu();
    hand.PlayLevel();
    StandInAccount& account = *hand.Server().Accounts.Find(Game::User->Uid());
    // The phone has gone from 47 to 48 offline, while the server's copy is put to 49. Its newest
    // entry in the history is just a present, yet the phone's game must not replace it unasked.
    account.Profile->LevelData->LevelId = Level + 2;
    account.AddSaveId();
    SaveHistory history = SaveHistory::Of(*account.Profile);
    history.Add("the daily present");
    history.WriteTo(*account.Profile);
    hand.SetOnline(true);
    hand.WaitFor<ChooseSaveWindow>(60);
    // The window is open and nothing has been chosen, so the server must still have level 49.
    EXPECT_EQ(account.SavedLevel(), Level + 2);
}
