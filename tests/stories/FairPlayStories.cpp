/*
 * Plays long stretches of the game as a simulated player and checks that the numbers behind it are
 * fair: moves dealt, hidden complication, win chances, payouts and the pace of building. Most
 * tests act through Hand, which taps the buttons a person would, and then read the outcome from
 * Game::PlayField and Game::User. Two go around the interface: one sends the level-start operation
 * for its win rate, the other lets GameBot play. Those two take their levels from Game::Static, so
 * levels added there are checked as well.
 */
#include "config/StaticData.h"
#include "config/items/Item.h"
#include "config/levels/LevelProbs.h"
#include "config/levels/LevelsData.h"
#include "config/progress/StaticWinBonus.h"
#include "core/Game.h"
#include "events/leagues/GlobalLeague.h"
#include "events/leagues/GlobalLeagues.h"
#include "gameplay/bot/GameBot.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "net/operations/LevelOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserWinBonusData.h"
#include "profile/locations/UserLocations.h"
#include "stories/StoryTest.h"
#include "ui/windows/menu/places/NewLocationWindow.h"
#include "ui/windows/menu/tasks/TaskView.h"
#include "ui/windows/menu/tasks/TasksNewPage.h"
#include "ui/windows/menu/tasks/TasksNewWindow.h"

namespace {
// The accessors look up the current level and place anew on each call, so they follow the player.
// Stats() needs a level to have been entered.
class FairPlayStory : public StoryTest {
protected:
    static GameStats& Stats() { return *Game::PlayField->Stats(); }
    static UserLocation& Place() { return *Game::User->Locations->Current; }

    /// What the game deals to somebody who has just come to this level.
    static std::pair<int, float> DealAt(int level, bool afterPurchase) {
        // Each call brings its own player to the level, so neither deal being compared depends on
        // moves kept from the other.
        Hand player;
        player.StartAt(level);
        Hand::ReachMenu();
        if (afterPurchase) {
            Hand::Tap("BtnPlus");
            Hand::Tap("BankWindow/BtnBuy");
            Hand::ReachMenu();
        }
        Hand::EnterLevel();
        return {Stats().StartMovesCount(), Stats().Simplification};
    }
    // Spends stars until no open task can be paid for. Each round moves on to the next place
    // first, if the current one allows it, because the next tasks are found there, and then builds
    // one task. It leaves the player in the menu.
    static void BuildWhatStarsPay() {
        const auto payable = [] {
            const auto open = Place().GetAvailableQuests();
            const auto found = std::ranges::find_if(open, &UserQuest::PlayerCanComplete);
            return found == open.end() ? nullptr : *found;
        };
        while (true) {
            if (Place().CanAdvance()) {
                Hand::Tap("BtnTasksNew");
                Hand::WaitFor<NewLocationWindow>();
                Hand::Tap("BtnUnlock");
                Hand::ReachMenu();
            }
            const UserQuest* quest = payable();
            if (!quest) return;
            // The window may still be open from the round before, so its button is tapped only
            // when the window is not in sight.
            if (!Hand::Sees("TasksNewWindow")) Hand::Tap("BtnTasksNew");
            const auto* tasks = Hand::WaitFor<TasksNewWindow>();
            // The button is looked up below the view of this very task, because the name BtnBuy
            // alone does not say which task is meant.
            Hand::Tap(tasks->PageTasks()->GetViewByTaskID(quest->Id())->Owner()->FindBelow("BtnBuy"));
            Hand::WaitUntil("the task to be done", [&] { return quest->IsFinished; });
            Hand::ReachMenu();
        }
    }
};
} // namespace

TEST_F(FairPlayStory, WhoBuysCoinsGetsNoHarderLevelThanAnybody) {
    // Pairs compare their first members first, so simplification counts only when the moves are
    // equal: {20, 0.1} is no worse than {20, 0.0}, but {19, 0.9} is worse.
    for (const int level : {8, 23, 40}) EXPECT_GE(DealAt(level, true), DealAt(level, false)) << level;
}

TEST_F(FairPlayStory, AFullWinningStreakIsNotBrokenInSecret) {
    hand.StartAt(15);
    // The bonus is filled by playing, so the eight levels checked are whichever come after it is
    // full, not 15 to 22.
    Hand::ReachMenu();
    while (!Game::User->MouseBonus->IsMax()) Hand::PlayLevel();
    for (int level = 0; level < 8; ++level) {
        Hand::EnterLevel();
        EXPECT_FALSE(Stats().NeedComplication) << Stats().LevelId();
        Hand::WinLevel();
        Hand::ReachMenu();
    }
}

/// Beside a streak's bombs few moves are dealt, and a level keeps its moves until it is won.
TEST_F(FairPlayStory, ALostStreakLeavesNoLevelThatIsHardlyWonAndNoHardOneThatIsEasy) {
    constexpr float least = 0.55f, easy = 0.75f; // as in without_traps of tools/make_levels.py
    hand.SkipTo(10);
    hand.Load();
    const auto chance = [](int level, int streak) {
        const LevelStartOperation start(level, streak, LevelCurveDifficulty::MEDIUM, {}, false);
        return *SendAndApply(start).Get()->OutWinRate;
    };
    for (const auto& [level, marks] : Game::Static->LevelProbs->All) {
        if (level < Game::User->Level() || !Game::Static->Levels->Get(level)->HasWinRateCurve()) continue;
        ServerLevelData& progress = Game::ServiceProvider->Data()->GetLevelData();
        // Replacing the whole record drops what the previous level left behind. The first start
        // then deals for a full streak and its result is ignored; the second, without a streak,
        // meets the moves kept from it.
        progress = {.LevelId = level};
        chance(level, Game::Static->WinBonus->Max());
        const float withoutStreak = chance(level, 0);
        EXPECT_GE(withoutStreak, least) << level;
        // A hard level at 0.60 passes both checks and one at 0.80 fails this one, while 0.80 is
        // fine for a level not marked hard.
        if (marks->Hard) EXPECT_LT(withoutStreak, easy) << level;
    }
}

TEST_F(FairPlayStory, BonusLevelsPayMoreThanAnyOther) {
    constexpr int rounds = 5, worthIt = 90; // others pay up to 61
    hand.StartAt(10);
    const float usual = std::exchange(GameBot::timeScale, 1); // cashboxes pay frame by frame only
    for (const auto& [id, marks] : Game::Static->LevelProbs->All) {
        if (!marks->Bonus) continue;
        int coins = 0;
        for (int round = 0; round < rounds; ++round) {
            const auto game = GameBot::Play(Game::Static->Levels->Get(id), LevelStart());
            Hand::WaitUntil("its end", [&] { return !game.IsPending(); }, 1000);
            coins += game.Get()->Money;
        }
        // The sum is judged, not each round: five rounds must bring more than 450 coins, so a poor
        // one can be made up for by a rich one.
        EXPECT_GT(coins, rounds * worthIt) << "level " << id;
    }
    // The scale is static and would otherwise stay at 1 for whatever the bot plays next. A failed
    // EXPECT does not leave the test, so it does not skip this line.
    GameBot::timeScale = usual;
}

TEST_F(FairPlayStory, WhoBuildsAtOncePlaysEveryLevelAndThenLivesInTheLeague) {
    hand.StartAt(86);
    Hand::ReachMenu();
    const int last = static_cast<int>(Game::Static->Levels->Count());
    for (int level = 86; level <= last; ++level) {
        BuildWhatStarsPay();
        // Running out of things to build while levels remain ends the test, as does a level number
        // that did not rise by exactly one.
        ASSERT_FALSE(Place().IsFinished && !Game::User->Locations->Next()) << "before level " << level;
        ASSERT_EQ(Game::User->Level(), level);
        Hand::PlayLevel();
    }
    BuildWhatStarsPay();
    EXPECT_TRUE(Place().IsFinished);
    EXPECT_EQ(Count(Item::STAR), 0);

    int seasons = 0;
    for (int day = 1; day <= 30; ++day) {
        SCOPED_TRACE("day " + std::to_string(day));
        hand.LeaveFor(Hand::Days(1));
        hand.WaitUntilEntered();
        Hand::ReachMenu();
        if (!GlobalLeagues::Joined() || !GlobalLeagues::Joined()->IsActive()) {
            // With a finished league the first tap leads to its prizes, so membership is asked
            // again before entering a new one. Either way one season is counted.
            Hand::Tap("ButtonRoyalLeague");
            Hand::ReachMenu(); // the prizes of the last one
            if (!GlobalLeagues::Joined()) {
                Hand::Tap("ButtonRoyalLeague");
                Hand::Tap("ChiefLeagueEnterWindow/EnterButton");
                Hand::ReachMenu();
            }
            ++seasons;
        }
        const int round = GlobalLeagues::Joined()->NextRound();
        Hand::PlayLevel();
        ASSERT_EQ(GlobalLeagues::Joined()->NextRound(), round + 1);
        ASSERT_TRUE(IsAtRest());
    }
    EXPECT_GE(seasons, 4);
}
