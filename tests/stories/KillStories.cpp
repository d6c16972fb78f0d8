/*
 * Ends the game at awkward moments and checks that what the player won comes whole and once. The
 * first part plays a flow to its end while a log subscription watches the saved files and keeps a
 * copy of the disk when they change; then it starts the game from each copy and compares a few
 * figures with those before and after the flow. The second part reaches all goals of a level,
 * leaves in one of several ways before the board has settled, and checks level, lives, stars, pass
 * points and coins.
 */
#include "stories/Instants.h"
#include "stories/StoryTest.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "devtools/hand/Competitor.h"
#include "engine/data/Files.h"
#include "engine/scene/Scene.h"
#include "events/passes/GlobalPasses.h"
#include "events/races/GlobalRaces.h"
#include "events/races/UserRaceBase.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "net/IServiceProvider.h"
#include "net/operations/PassOperations.h"
#include "net/records/BaseApiResponse.h"
#include "offers/UserOffers.h"
#include "offers/kinds/UserOfferMoneyBox.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserLivesInfo.h"
#include "profile/UserSettings.h"
#include "profile/rewards/UserWheel.h"
#include "service/local/ProfileStore.h"
#include "ui/framework/windows/WindowsHolder.h"

// What brings the player something is played to its end. Then the game is ended at each instant on the way
// there, and started again: all of it must have come, or nothing yet.

namespace {
using Figures = std::vector<int>;

// The figures must differ before and after play, or the test stops at its ASSERT_NE. What prepare
// does is in the first copy already and is not put in question.
struct Flow {
    const char* name;
    int level;
    void (*prepare)(Hand& hand);
    void (*play)();
    Figures (*figures)();
    std::int64_t secondsOff = 0; ///< until the next start
};

void PrintTo(const Flow& flow, std::ostream* out) {
    *out << flow.name;
}

int Owned(std::string_view itemCode) {
    return (*Game::User->Items)[itemCode];
}

const Flow Flows[] = {
    {"AWonLevel", 20,
     [](Hand& hand) {
         hand.Offer("pb2");
         hand.ReachMenu();
     },
     Hand::PlayLevel,
     [] {
         return Figures{Owned(Item::STAR), Game::User->Wheel->WheelProgress(),
                        Game::User->Offers->GetByType<UserOfferMoneyBox>()->Count};
     }},
    {"AStepOfAnOfferThatEndsMeanwhile", 20,
     [](Hand& hand) {
         hand.Offer("collect");
         hand.ReachMenu();
         // The next step brings TNT, which no daily chest does.
         for (auto& [id, offer] : Game::ServiceProvider->Data()->GetRemote().GetOffers())
             if (offer["type"].Text() == "collect") offer.Set("c", 394);
         hand.Give(Item::MONEY1, 1);
     },
     Hand::PlayLevel, [] { return Figures{Owned(Item::STAR), Owned(Item::BOMB_TNT)}; }, Hand::Days(4)},
    {"AWonLevelInTheMouseRace", 29,
     [](Hand& hand) {
         Competitor::WaitForRun(hand, "mouse");
         Competitor::Join("mouse");
         hand.PlayLevel(); // the mouse needs a bonus to begin with
     },
     Hand::PlayLevel, [] { return Figures{Owned(Item::STAR), GlobalRaces::OfType("mouse")->Room.Scores()}; }},
    {"APassThatWasPaidBeforeItsSeason", 32,
     [](Hand&) { Game::User->Settings->Set(PassStartOperation::PremiumOwed, 1); },
     [] { GlobalPasses::CurrentCafe()->StartEvent(); },
     [] {
         const UserPassCafe& pass = *GlobalPasses::CurrentCafe();
         // GOLDEN_NAME is compared with the end of the pass, so both figures are yes or no, as 1
         // or 0.
         return Figures{pass.IsInited(), Owned(Item::GOLDEN_NAME) == pass.EndTime};
     }},
};

class KillStory : public StoryTest, public testing::WithParamInterface<Flow> {
protected:
    /// The player's saved game, and whether a level is won that it doesn't know of yet.
    static std::pair<std::string, bool> Disk() {
        // A missing file reads as an empty profile or as no win. Of the level's file only the win
        // flag is looked at, so that its other changes make no further copies.
        const auto level = Files::TryReadText(ProfileStore::PathOf("game_stats"));
        return {Files::TryReadText(ProfileStore::PathOf(ProfileStore::DATA_FILE_NAME)).value_or(""),
                level && level->find(R"("rs":1,)") != std::string::npos};
    }
    // Expects the game to be over. The clock moves on first, so that the start itself already
    // meets the later time.
    Figures FiguresAtTheNextStart() {
        hand.Pass(GetParam().secondsOff);
        hand.Start();
        hand.ReachMenu();
        EXPECT_TRUE(IsAtRest());
        return GetParam().figures();
    }
};
INSTANTIATE_TEST_SUITE_P(, KillStory, testing::ValuesIn(Flows),
                         [](const auto& row) { return std::string(row.param.name); });
} // namespace

TEST_P(KillStory, ComesWholeOrNotAtAll) {
    const Flow& flow = GetParam();
    hand.StartAt(flow.level);
    hand.ReachMenu();
    flow.prepare(hand);

    Instants instants(hand);
    instants.Keep();
    auto disk = Disk();
    // Each log line is the occasion to look at the disk. The exchange hands out the old state and
    // leaves the new one in disk, so that the next line is compared with this one.
    Subscription watching = LogLines().Add(log, [&](const LogLine&) {
        if (std::exchange(disk, Disk()) != disk) instants.Keep();
    });
    flow.play();
    hand.ReachMenu();
    // Ended before the game quits, so that what quitting writes makes no copy.
    watching.End();
    hand.Quit();
    const Figures after = FiguresAtTheNextStart();

    instants.ReturnTo(0);
    const Figures before = FiguresAtTheNextStart();
    // With equal figures the loop below could not tell whether anything has come.
    ASSERT_NE(before, after);
    bool hasCome = false;
    for (std::size_t instant = 1; instant < instants.Count(); ++instant) {
        instants.ReturnTo(instant);
        const Figures figures = FiguresAtTheNextStart();
        // Once it has come it must stay: before, after, before fails at the third, and figures
        // that are neither fail wherever they appear.
        hasCome |= figures == after;
        EXPECT_EQ(figures, hasCome ? after : before) << "at " << instant << " of " << instants.Count();
    }
    // A prize that came at no instant would still pass the loop.
    EXPECT_TRUE(hasCome);
}

// --- The last goal is reached, and the board still settles ---

namespace {
struct Departure {
    const char* name;
    void (*depart)(Hand& hand);
};

void PrintTo(const Departure& departure, std::ostream* out) {
    *out << departure.name;
}

const Departure Departures[] = {
    {"NotAtAll", [](Hand&) {}},
    {"ForAMoment", [](Hand& hand) { hand.LeaveFor(5); }},
    {"ForHours",
     [](Hand& hand) {
         hand.LeaveFor(Hand::Hours(2));
         hand.WaitUntilEntered();
     }},
    {"ForGood",
     [](Hand& hand) {
         Scene::ApplicationPause(true);
         hand.Kill();
         hand.Start();
     }},
    {"ForAMomentAndThenForGood",
     [](Hand& hand) {
         hand.LeaveFor(5);
         hand.Kill();
         hand.Start();
     }},
    {"ByClosingTheWindow",
     [](Hand& hand) {
         hand.Quit();
         hand.Start();
     }},
    {"ByTheButton",
     [](Hand& hand) {
         WindowsHolder::Open("LeaveLevelWindow");
         while (Hand::Sees("LeaveLevelWindow")) {
             if (Hand::CanTap("BtnLeave")) Hand::TapNow(*Hand::FindAll("BtnLeave").front());
             Hand::Wait(0.1);
         }
     }},
};

class SettlingWinStory : public StoryTest, public testing::WithParamInterface<std::tuple<Departure, int>> {
protected:
    static int PassPoints() {
        return Game::ServiceProvider->Data()->GetPasses().Cafe->TotalCount.value_or(0);
    }
};
// Seven ways to leave, each with 7 or 0 moves left, make 14 cases, with names such as
// ForHoursAfterTheLastMove.
INSTANTIATE_TEST_SUITE_P(Leaving, SettlingWinStory,
                         testing::Combine(testing::ValuesIn(Departures), testing::Values(7, 0)),
                         [](const auto& row) {
                             const char* moves = std::get<1>(row.param) ? "" : "AfterTheLastMove";
                             return std::get<0>(row.param).name + std::string(moves);
                         });
} // namespace

TEST_P(SettlingWinStory, CountsOnce) {
    constexpr int level = 32;
    const auto& [departure, movesLeft] = GetParam();
    hand.StartAt(level);
    hand.ReachMenu();
    GlobalPasses::CurrentCafe()->StartEvent();
    hand.ReachMenu();
    const int stars = Saved(Item::STAR), coins = Saved(Item::MONEY1), points = PassPoints();
    const int lives = Game::User->Lives->Count();

    hand.EnterLevel();
    PlayfieldView& board = *Game::PlayField;
    // One more than shall be left, as MoveNow spends it: 8 for the 7, 1 for the 0.
    board.Stats()->Moves = movesLeft + 1;
    hand.MoveNow();
    for (const auto& goal : board.Stats()->Goals())
        board.CountCollected(goal->ChipType, goal->CountLeft(), goal->GridIndex);
    const int due = board.Stats()->MoneyDueInFinale(movesLeft);
    hand.Wait(0.2);
    // If the board were finished here, the departure would come too late to test anything.
    ASSERT_FALSE(board.IsFinished());
    departure.depart(hand);
    hand.ReachMenu();

    EXPECT_EQ(Game::User->Level(), level + 1);
    EXPECT_EQ(Game::User->Lives->Count(), lives);
    EXPECT_EQ(Saved(Item::STAR), stars + 1);
    EXPECT_EQ(PassPoints(), points + movesLeft);
    // Other coins may come with the win, but not the finale twice: with 100 coins and 50 due, 150
    // to 199 pass and 200 fails.
    EXPECT_GE(Saved(Item::MONEY1), coins + due);
    EXPECT_LT(Saved(Item::MONEY1), coins + 2 * due);
    EXPECT_TRUE(IsAtRest());
}
