/*
 * Plays small boards written as rows of letters: first boosters and bombs, then the end of an
 * attempt with its finale and saves. A test starts a board, acts on it, lets frames run until it
 * settles, and compares its text and stats. Positions count x from the left and y from the bottom,
 * so {0, 0} is the first letter of the last row. Several tests keep acting on the same board, so
 * the order of their steps matters.
 */
#include "config/Settings.h"
#include "config/SoundManager.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "engine/data/DiskSync.h"
#include "engine/time/Clock.h"
#include "gameplay/BoardTest.h"
#include "gameplay/board/CheckMoveEfficiencyHelper.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/level/LevelScreens.h"
#include "gameplay/level/UserLevelData.h"
#include "gameplay/level/boosts/BestBombPlace.h"
#include "gameplay/level/boosts/BombCells.h"
#include "gameplay/level/boosts/StartBoostsCreator.h"
#include "net/operations/LevelOperations.h"

#include <numeric>

namespace {
LevelGoal Goal(ChipType kind, int count) {
    return {static_cast<int>(kind), count};
}

Keep<Item> ItemNamed(const char* code, const char* type = ItemType::BOOST_INGAME) {
    auto item = Make<Item>();
    item->ModelId = code;
    item->Type = type;
    return item;
}

/// Nothing falls in, and the goal stays open.
BoardText Open(Rows rows, int moves = 20) {
    return {.rows = std::move(rows), .goals = {Goal(ChipType::EGG, 1)}, .moves = moves};
}

// Each of the five colours stands once in every row and column, so nothing matches by itself.
const Rows quiet{"BGRYP", "RYPBG", "PBGRY", "GRYPB", "YPBGR"};
} // namespace

// --- Boosters ---

class BoosterTest : public BothWaysTest {
protected:
    // An empty list serves a booster that takes no cell. The item goes into items, so a test can
    // read its type afterwards.
    void Use(const char* code, const std::vector<Vector2Int>& places) {
        std::vector<Ref<CellView>> cells;
        for (const Vector2Int place : places) cells.emplace_back(Grid().GetCell(place));
        const auto item = items.emplace_back(ItemNamed(code));
        board->BoostUse(item, 1, cells);
        Settle();
    }

    std::vector<Keep<Item>> items;
};
PLAYED_BOTH_WAYS(BoosterTest);

// In the expected rows '#' stays where it is, while chips over a cleared cell drop. Removing R at
// {0, 1} lets the B above it fall, which leaves '.' at the top left.
TEST_P(BoosterTest, EachDoesItsWorkAndCostsNoMove) {
    const Rows before{"BG#Y", "RYPB", "P#G*"};
    const struct {
        const char* code;
        std::vector<Vector2Int> cells;
        Rows after;
    } cases[] = {
        {Item::BOOST_CHIP_REMOVE, {{0, 1}}, {".G#Y", "BYPB", "P#G*"}},
        {Item::BOOST_ROW_REMOVE, {{3, 2}}, {"..#.", "RYPB", "P#G*"}},
        {Item::BOOST_COLUMN_REMOVE, {{1, 1}}, {"B.#Y", "R.PB", "P#G*"}},
        {Item::BOOST_GLOVE, {{3, 0}, {0, 2}}, {"*G#Y", "RYPB", "P#GB"}},
    };
    // Each case starts a new board with fresh stats, while items keeps growing, so its last entry
    // belongs to the case at hand.
    for (const auto& [code, cells, after] : cases) {
        Play(Open(before));
        Use(code, cells);
        EXPECT_EQ(Text(), after) << code;
        EXPECT_EQ(board->Stats()->Moves, 20);
        EXPECT_EQ(board->Stats()->LevelBoosts, std::vector{static_cast<int>(items.back()->BoostType())});
        EXPECT_FALSE(Game::Locker->IsLocked);
    }
}

TEST_P(BoosterTest, KnifeAndForkHitEveryCellOfABigChip) {
    for (const char* code : {Item::BOOST_ROW_REMOVE, Item::BOOST_COLUMN_REMOVE}) {
        BoardText text = Open({"..#*", "x.##"});
        text.signs = {{'x', BoardText::Cell(ChipType::CAT_BOX)}};
        Play(text);
        Use(code, {{0, 0}});
        EXPECT_EQ(At({0, 0})->SavedState(), 3) << code;
    }
}

TEST_P(BoosterTest, TheShakerMixesOnlyPlainChips) {
    const Rows before{"BGRYP", "RY#BG", "PB*RY", "GRYPB"};
    const auto sorted = [](const Rows& rows) {
        std::string all = std::accumulate(rows.begin(), rows.end(), std::string());
        std::ranges::sort(all);
        return all;
    };
    Play(Open(before));
    Use(Item::BOOST_SHAKER, {});
    EXPECT_NE(Text(), before);
    EXPECT_EQ(sorted(Text()), sorted(before));
    EXPECT_EQ(At({2, 1})->Type(), ChipType::TNT);
    EXPECT_EQ(board->Stats()->Moves, 20);
    EXPECT_FALSE(Game::Locker->IsLocked);
}

// The swap turns the bottom row RRGYR into RRRYG, and the three reds on its left match.
TEST_P(BoosterTest, WhatTheMittsPutTogetherIsCollected) {
    Play(Open({"BRYG*", "RRGYR"}));
    Use(Item::BOOST_GLOVE, {{2, 0}, {4, 0}});
    EXPECT_EQ(board->Stats()->GetChipCollectedCount(ChipType::RED), 3);
}

// With red and yellow as goals, only the two G cells at the ends are left for three bombs. The
// ball takes one and one TNT the other, in either order, so the second TNT goes without.
TEST_P(BoosterTest, BombsOfTheStartSpareGoalColoursAndKeepTheirDistance) {
    const auto tnt = ItemNamed(Item::BOMB_TNT), ball = ItemNamed(Item::BOMB_LIGHTBALL);
    Play(MakeLevel({.rows = {"GRYRYG"}, .goals = {Goal(ChipType::RED, 9), Goal(ChipType::YELLOW, 9)}}),
         {.boosts = {tnt, tnt}, .mouseBonus = {ball}});
    Engine::RunSeconds(4);
    EXPECT_TRUE(Text() == Rows{"@RYRY*"} || Text() == Rows{"*RYRY@"}) << Text()[0];
    EXPECT_EQ(board->Stats()->InBoosts.size(), 1u) << "the one that found no cell is not charged";
    EXPECT_FALSE(Game::Locker->IsLocked);

    Play(Open({"BGRYPBGRY"}));
    BombCells cells(Grid(), {Grid().GetCell({1, 0})});
    EXPECT_EQ(cells.TakeSpread()->X(), 6);
}

TEST_F(BoardTest, ABoosterOfTheStartIsChargedOnceAlsoWhenOthersFollow) {
    Play(Open({"BGRYPBGRY"}));
    const auto tnt = ItemNamed(Item::BOMB_TNT), ball = ItemNamed(Item::BOMB_LIGHTBALL);
    tnt->Id = 1;
    ball->Id = 2;
    // One creator serves both runs. If the second run charged the first booster again, the list
    // would read 1, 1, 2.
    const auto creator = Make<StartBoostsCreator>(board);
    for (const Keep<Item>& booster : {tnt, ball}) {
        creator->RunOnStart({booster}, {});
        Engine::RunSeconds(1);
    }
    EXPECT_EQ(board->Stats()->InBoosts, (std::vector{1, 2}));
}

// Red is the goal, yet other bombs can outweigh it: in the first case the row with '@' and '*'
// beats the one that holds the R. Two reds in one column make the line bomb vertical, two in one
// row horizontal. The propeller gets a kind but no cell.
TEST_F(BoardTest, ABoughtBombLandsWhereItHelpsMost) {
    const struct {
        const char* code;
        Rows rows;
        ChipType kind;
        std::vector<Vector2Int> cells;
    } cases[] = {
        {Item::BOMB_LINEBOMB, {"@GB*", "RYPG"}, ChipType::HORIZONTAL_BOMB, {{1, 1}}},
        {Item::BOMB_TNT, {"RGBYPGBY*"}, ChipType::TNT, {{7, 0}}},
        {Item::BOMB_LINEBOMB, {"GRB", "YPG", "BRY"}, ChipType::VERTICAL_BOMB, {{1, 1}}},
        {Item::BOMB_LINEBOMB, {"GYB", "RPR", "BGY"}, ChipType::HORIZONTAL_BOMB, {{1, 1}}},
        {Item::BOMB_PROPELLER, {"GYB"}, ChipType::PROPELLER, {}},
    };
    for (const auto& [code, rows, kind, cells] : cases) {
        Play({.rows = rows, .goals = {Goal(ChipType::RED, 9)}});
        const BombCells candidates(Grid());
        const auto found = BestBombPlace(Grid(), candidates).Find(*ItemNamed(code));
        std::vector<Vector2Int> places;
        for (const CellView* cell : found.cells) places.push_back(cell->Position());
        EXPECT_EQ(found.kind, kind) << rows[0];
        EXPECT_EQ(places, cells) << rows[0];
    }
}

TEST_F(BoardTest, ABombMayTakeThePlaceOfAFallingChip) {
    Play(Open({"R", "G", "B", "Y"}));
    CellView& cell = *Grid().GetCell({0, 1});
    // Clearing the lowest cell sets the column falling, and G is on its way into {0, 1} when the
    // loop stops. The bomb put there replaces G, which leaves B, the bomb and R from the bottom
    // up.
    Grid().GetCell({0, 0})->Collect(Combination::Of(CombinationType::BOMB_SINGLE));
    for (int frame = 0; frame < 60 && !cell.LockedForMovingTo; ++frame) Engine::Frame();
    ASSERT_TRUE(cell.LockedForMovingTo);
    BombCells::Put(*board->Factory()->Create(&Grid(), ChipType::TNT), cell);
    Settle();
    EXPECT_EQ(Text(), (Rows{".", "R", "*", "B"}));
    EXPECT_FALSE(cell.LockedForMovingTo) << "nothing could be swapped into it";
}

TEST_F(BoardTest, ABoardThatGoesLeavesNoLockBehind) {
    const auto ball = ItemNamed(Item::BOMB_LIGHTBALL);
    Play(MakeLevel(Open(quiet)), {.mouseBonus = {ball, ball}});
    // The board has to go while the lock is still held, or the last check would show nothing.
    Engine::RunSeconds(0.8);
    ASSERT_TRUE(Game::Locker->IsLocked);
    board->Owner()->Destroy();
    Engine::RunFrames(3);
    EXPECT_FALSE(Game::Locker->IsLocked);
}

// --- The end of an attempt ---

class AttemptTest : public BoardTest {
protected:
    AttemptTest() {
        Game::Settings = Make<Settings>();
        Game::Settings->SuperboomOneMoveMoney = 2.5f;
        withFinale = true;
    }

    void Begin(const BoardText& text) {
        Play(text).OnLevelEnd.Add(board, [this] { ends.push_back(board->Stats()->Result); });
    }
    // Gives up after 3600 frames, so a level that never ends fails the next check instead of
    // hanging the run.
    void RunUntilEnd() {
        for (int frame = 0; frame < 60 * 60 && ends.empty(); ++frame) Engine::Frame();
    }

    std::vector<GameResult> ends;
};

TEST_F(AttemptTest, ALevelThatNobodyCouldPlayEndsAtOnce) {
    EXPECT_EQ(Play({{"BGRYP*"}}).Stats()->Result, GameResult::WIN) << "it asks for nothing";
    EXPECT_EQ(Play(Open({"BGRYP*"}, 0)).Stats()->Result, GameResult::LOSE) << "it grants no move";
}

// The start value and the addition are both the largest int, so a plain sum would overflow. Moves
// stops at 100,000, and what is cut off must not count as moves spent.
TEST_F(AttemptTest, MovesBeyondAllCountingStayANumber) {
    constexpr int most = std::numeric_limits<int>::max();
    GameStats& stats = *Play(Open({"BGRYP*"}, most)).Stats();
    stats.AddMoves(most);
    EXPECT_EQ(stats.Moves, 100'000);
    EXPECT_EQ(stats.MovesSpent(), 0);
}

// The only move goes on the TNT while the egg goal is open, so the attempt is lost. Five bought
// moves reset the result, and ends keeps its single entry because no second end is raised.
TEST_F(AttemptTest, BoughtMovesOpenALostAttemptAgain) {
    Begin(Open({"*GRYPB*"}, 1));
    Tap({0, 0});
    board->OnMove(true);
    Settle();
    ASSERT_EQ(ends, std::vector{GameResult::LOSE});

    board->BoostUse(ItemNamed(Item::BOOST_FIVE_MOVES, ItemType::MOVES), 5);
    Settle();
    EXPECT_FALSE(board->IsFinished());
    EXPECT_EQ(board->Stats()->Result, GameResult::UNDEFINED);
    EXPECT_EQ(board->Stats()->Moves, 5);
    EXPECT_EQ(ends.size(), 1u);
}

TEST_F(AttemptTest, TheFinalePaysForEveryBombBeforeTheLevelEnds) {
    // In the first case the two moves become bombs beside the one already on the row, and 3 times
    // 2.5 is 7.5. In the second only five plain chips can turn, but twenty moves at 2.5 still come
    // to 50.
    struct {
        int moves, coins;
    } const cases[] = {{2, 8} /* three bombs at 2.5, rounded up */, {20, 50} /* for five chips */};
    for (const auto& [moves, coins] : cases) {
        ends.clear();
        Begin({.rows = {"BGRYP*"}, .moves = moves});
        board->OnMove(false);
        EXPECT_TRUE(board->IsSuperBoomActive && Game::Locker->IsLocked);
        RunUntilEnd();
        EXPECT_EQ(ends, std::vector{GameResult::WIN});
        EXPECT_EQ(board->Stats()->Money, coins);
        EXPECT_EQ(board->Stats()->MovesOnEnd, moves);
        EXPECT_EQ(board->Stats()->Moves, 0);
        EXPECT_FALSE(board->IsSuperBoomActive || Game::Locker->IsLocked);
    }
}

// The prompt is answered by storing its callback, so the test picks the moment of the tap: before
// the finale has paid anything, or after at least 5 coins. Both end at 118, as seven moves pay
// 17.5, rounded up to 18.
TEST_F(AttemptTest, SkippingTheFinaleCostsNoCoinAndPaysNoneTwice) {
    Callback<> tap;
    const auto prompt = LevelScreens::ShowTapToContinue.AnswerInstead([&](Callback<> onTap) {
        tap = std::move(onTap);
        return nullptr;
    });
    for (const int paidBefore : {0, 5}) {
        ends.clear();
        Begin({.rows = quiet, .goals = {{static_cast<int>(ChipType::EGG), 1}}, .moves = 7});
        board->Stats()->AddMoney(100); // out of a cashbox
        board->CountCollected(ChipType::EGG, 1);
        board->OnMove(false);
        // With paidBefore at 0 the loop below does not run, because the 100 coins are there
        // already.
        Engine::RunSeconds(0.9);
        while (ends.empty() && board->Stats()->Money < 100 + paidBefore) Engine::Frame();
        tap();
        EXPECT_EQ(ends, std::vector{GameResult::WIN});
        EXPECT_FALSE(Game::Locker->IsLocked);

        const Rows left = Text();
        Engine::RunSeconds(4);
        EXPECT_EQ(Text(), left) << "bombs that had not landed never do";
        EXPECT_EQ(board->Stats()->Money, 100 + 18);
    }
}

namespace {
class CountedSounds : public SoundManager {
    COMPONENT(CountedSounds, SoundManager)
public:
    void PlaySoundClipOneShot(const AudioClip&, float) override { ++heard; }
    int heard = 0;
};
COMPONENT_FIELDS(CountedSounds);
} // namespace

TEST_F(AttemptTest, ASkippedFinaleIsNotHeardUnderTheWinWindow) {
    const auto switches =
        SoundPlayer::ReadSwitches.AnswerInstead([] { return SoundPlayer::Switches{true, true}; });
    auto* sounds = Object::New("Sounds")->Add<CountedSounds>();
    Game::Sound = sounds;
    Callback<> tap;
    const auto prompt = LevelScreens::ShowTapToContinue.AnswerInstead([&](Callback<> onTap) {
        tap = std::move(onTap);
        return nullptr;
    });
    Begin({.rows = {"BGRYP", "*YP*G", "PB*RY", "GR*PB", "*PBG*"}, .moves = 7});
    Game::PlayField = board;
    // The loop waits for the prompt as well as for the bomb in the middle, since an earlier tap
    // would call an empty callback.
    board->OnMove(false);
    while (!tap || At({2, 2})) Engine::Frame(); // the first of them has gone off
    // Without some sound before the tap, the zero at the end would prove nothing.
    EXPECT_GT(sounds->heard, 0);
    tap();
    sounds->heard = 0;
    const Rows left = Text();
    Engine::RunSeconds(4);
    EXPECT_NE(Text(), left) << "the others went off";
    EXPECT_EQ(sounds->heard, 0);
}

// The save is read back while the attempt is still open. Its moves are the 9 of the record, not
// the 20 of the level.
TEST_F(AttemptTest, AnAttemptThatIsCutShortIsFoundAtTheNextStart) {
    const auto record = Make<UserLevelData>();
    record->Level = MakeLevel(Open({"*GRYPB*"}));
    record->Level->Id = 12;
    record->Moves = 9;
    board = Object::New("Board")->Add<PlayfieldView>();
    board->StartGame(Make<GameStats>(record.Get(), LevelStart()));
    Tap({0, 0});
    board->OnMove(true);

    auto saved = GameStats::GetLastGameStats();
    ASSERT_TRUE(saved);
    const auto& request = saved->RequestObject();
    EXPECT_EQ(request.Action, "lvlend_rest");
    EXPECT_EQ(request.Level, 12);
    EXPECT_EQ(request.Moves, 9);
    EXPECT_EQ(request.Result, static_cast<int>(GameResult::UNDEFINED));
    EXPECT_EQ(request.ChipsCollected.Get(static_cast<int>(ChipType::GREEN)), 1);
    EXPECT_TRUE(request.TimeStart);

    board->CountCollected(ChipType::MONEY, 3);
    Game::ApplicationUnFocus.Raise();
    EXPECT_EQ(GameStats::GetLastGameStats()->RequestObject().Money, 3) << "what has come since the move";

    board->CountCollected(ChipType::EGG, 1);
    // The payout is in the save before any frame of the finale has run. Nine moves less the one
    // spent on the tap leave eight, and eight at 2.5 make 20.
    board->OnMove(false);
    EXPECT_TRUE(board->IsSuperBoomActive);
    EXPECT_EQ(GameStats::GetLastGameStats()->RequestObject().Money, 3 + 20)
        << "with what the finale is about to pay";

    // A move writes a save, as above, so the freeze is what keeps the last OnMove from bringing
    // the cleared record back.
    board->Stats()->FreezeStatsOnEndLevel();
    GameStats::ClearStats();
    board->OnMove(true);
    EXPECT_FALSE(GameStats::GetLastGameStats()) << "what was reported never comes back";
}

TEST_F(AttemptTest, AGoalThatAMachineIsAboutToRaiseIsNotSavedAsReached) {
    const auto record = Make<UserLevelData>();
    record->Level = MakeLevel({.rows = {"....", "b..."},
                               .goals = {Goal(ChipType::RICE_BEAR, 1), Goal(ChipType::RICE, 0)},
                               .signs = {{'b', BoardText::Cell(ChipType::RICE_BEAR, 1)}}});
    board = Object::New("Board")->Add<PlayfieldView>();
    board->StartGame(Make<GameStats>(record.Get(), LevelStart()));
    // Collecting the bear meets its goal while rice still asks for 0, so for a moment all goals
    // count as reached. Once the board settles the rice goal is open again, so a save taken in
    // between must not pass for a win.
    At({0, 0})->Collect(nullptr);
    ASSERT_TRUE(board->Stats()->AllGoalsCompleted());
    Game::ApplicationUnFocus.Raise();
    EXPECT_FALSE(GameStats::IsWinUnreported());
    Settle();
    EXPECT_FALSE(board->Stats()->AllGoalsCompleted());
}

/// Or the next save of it, which a power cut may leave empty, would take the place of the one that is there
/// for good.
TEST_F(AttemptTest, AWinWaitsForTheDiskAndNoMoveDoes) {
    const auto record = Make<UserLevelData>();
    record->Level = MakeLevel(Open({"*GRYPB*"}));
    const auto stats = Make<GameStats>(record.Get(), LevelStart());
    DiskSync::Finish();
    constexpr double Slowness = 0.2;
    DiskSync::PretendSlowness(std::chrono::milliseconds(200));
    // The unfinished result has to come first: a win leaves the disk busy, and IsBusy could then
    // no longer show that a plain save does not.
    for (const GameResult result : {GameResult::UNDEFINED, GameResult::WIN, GameResult::WIN}) {
        stats->Result = result;
        const double start = Clock::RealTime();
        stats->SaveStats();
        EXPECT_EQ(Clock::RealTime() - start >= Slowness, result == GameResult::WIN);
        EXPECT_EQ(DiskSync::IsBusy(), result == GameResult::WIN) << "with the folder that names the file";
    }
    DiskSync::PretendSlowness({});
}

// The swap turns RRGR into RRRG, so x 2 holds green before the move and red after it.
TEST_F(AttemptTest, TheReportOfAMoveHoldsTheBoardBeforeIt) {
    Begin(Open({"GYB*", "RRGR"}));
    ASSERT_TRUE(Swap({2, 0}, {3, 0}));
    const auto& row = board->MoveEfficiencyHelper()->MovesReportNeural.At(0).second.FieldMatrix[0];
    EXPECT_EQ(row[2]->GetParam(CellDataNeural::CHIP_TYPE), static_cast<int>(ChipType::GREEN));
}
