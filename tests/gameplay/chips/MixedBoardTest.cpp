/*
 * Plays random boards with many kinds of chips side by side, and asks after each move whether the
 * board is in order and the log free of errors. AnyLevel builds a level out of AnyChip, Start puts
 * it on a new playfield, and PlayBoards or a test of its own makes the moves. Each board begins by
 * seeding Random with a number taken from its own, so a failure can be played again; this has to
 * come before the level is built. The checks for order need a settled board, therefore Settle
 * precedes each of them.
 */
#include "gameplay/BoardAtRest.h"
#include "gameplay/chips/ChipTest.h"

#include "config/items/Item.h"
#include "core/Utils.h"
#include "engine/core/LogRecorder.h"
#include "engine/data/Records.h"
#include "engine/data/Template.h"
#include "gameplay/board/TouchController.h"
#include "gameplay/bot/BotPlayfieldView.h"

#include <cstdlib>

/// The bot on boards that nobody would draw: every kind beside every other.
class MixedBoardTest : public ChipTest {
protected:
    static constexpr int Side = 9, Moves = 12;

    // Gives a random kind with numbers that are valid for it, laid over `with`. The upper bound of
    // Random::Whole is not included, so `few` is 1 to 3 and `size` at most 3x2. A kind that cannot
    // be laid by itself leaves just `with`.
    static CellData AnyChip(const CellData& with) {
        const int color = Random::Whole(0, 5), few = Random::Whole(1, 4);
        const Vector2Int size{Random::Whole(1, 4), Random::Whole(1, 3)};
        const auto kind = static_cast<ChipType>(Utils::RandomElement(EnumNames<ChipType>::List()).value);
        if (!ChipsFactory::Knows(kind) || (kind > LIGHTBALL && kind <= DOUBLE_LIGHT) || kind == BOMB_FRAGMENT)
            return with;
        if (ChipTypeUtils::IsBlind(kind) || kind == HIDDEN_OBJECT)
            return Cell(kind, PackedState::Of(size, few * 2), 0, with);
        switch (kind) {
        case CASHBOX:
            return Cell(kind, few, PackedState::Of(size, 5), with);
        case SHELF_WITH_JAM:
            return Cell(kind, 0x020100 + color + 1, 0, with);
        case BREADSLICER:
        case CANDY_SLICER:
            return Cell(kind, color % 4, few + 1, with);
        case MIXER:
            return Cell(kind, few * 2 - 1, 1, with);
        case PLATE:
            // A plate must lie on a shelf, so the shelf takes the place of what was to lie below.
            return Cell(kind, 0, 0, Cell(PLATE_SHELF, few));
        case HONEY_TOP:
            return Cell(kind, 0, 0, Cell(HONEY_BOTTOM, 0, 0, with));
        default:
            return Cell(kind, Random::Whole(1, 3), color % 4, with);
        }
    }

    /// With `isSound` false numbers may be anything.
    static Keep<LevelData> AnyLevel(bool isSound) {
        // With 99 moves and goals of 40 a level is unlikely to end before the moves of a test are
        // made.
        BoardText text{
            .rows = Rows(Side, std::string(Side, '.')), .incoming = {std::string(Side, '.')}, .moves = 99};
        for (const ChipType kind : {PINK, RICE, TOASTER, HIDDEN_OBJECT, PASTA_WALL})
            text.goals.push_back(Goal(kind, 40));
        // Chips are put in the lower eight rows only; the top row stays without them.
        const auto anyCell = [] { return Vector2Int{Random::Whole(0, Side), Random::Whole(0, Side - 1)}; };
        for (int i = 0; i < 3; ++i)
            text.rows[static_cast<std::size_t>(Random::Whole(0, Side))]
                     [static_cast<std::size_t>(Random::Whole(0, Side))] = '#';
        // Each third chip, six of the sixteen, gets another random one below it.
        for (int i = 0; i < 16; ++i)
            text.cells.push_back({anyCell(), AnyChip(i % 3 ? CellData() : AnyChip({}))});
        for (int i = 0; i < 5; ++i) text.cells.push_back({anyCell(), Cell(static_cast<ChipType>(10 + i))});
        if (Random::Whole(0, 3) == 0)
            for (int x = 2; x < 6; ++x)
                text.cells.push_back({{x, 0}, Cell(SUSHI, 2, 0, Cell(SUSHI_CONVEYOR, 9))});
        // Spoils the first ten of at least 21 chips. Each gets a wild number in one of its first
        // two params and another in one of those from 3 to 9.
        for (int i = 0; !isSound && i < 10; ++i) {
            CellData& cell = text.cells[static_cast<std::size_t>(i)].second;
            const int wild[] = {-1, 0, 77, 998, 70, 0x7fffffff, Random::Whole(0, 80)};
            for (const std::size_t place : {Random::Whole(0, 2), Random::Whole(3, 10)})
                cell.SetParam(place, wild[Random::Whole(0, 7)]);
        }
        Keep<LevelData> level = text.MakeLevel();
        level->Groups.resize(2);
        level->Groups[0].Chips = {BLUE, GREEN, RED, YELLOW};
        level->Groups[0].Probability = 100;
        // An oven covers four cells, so it is offered as a falling chip only where the level may
        // be unsound.
        level->Groups[1].Chips = {MIXER_BATTERY, BURGER, ICE_CREAM_BUCKET, isSound ? WAFFLE : OVEN};
        level->Groups[1].Probability = 3;
        for (LevelChipGroup& group : level->Groups) group.SetCanFall(true);
        return level;
    }

    // The environment variable BOARDS replaces the usual number of boards, for a longer run or a
    // short one. Text that is not a number gives 0, and then no board is played.
    static int BoardCount(int usual) {
        const char* more = std::getenv("BOARDS");
        return more ? std::atoi(more) : usual;
    }

    void PlayBoards(int count, bool isSound) {
        // Stops at the first board that fails, so the trace names the seed to look at.
        for (int seed = 1; seed <= BoardCount(count) && !HasFailure(); ++seed) {
            SCOPED_TRACE("board " + std::to_string(seed));
            Random::Seed(static_cast<std::uint64_t>(seed));
            Start(AnyLevel(isSound), seed % 4 == 0);
            for (int move = 0; move < Moves && !board->IsFinished() && !HasFailure(); ++move) {
                const Rows before = Text();
                // With boosters each second move is one, and the bot makes the others.
                if (withBoosters && move % 2)
                    UseAnyBooster();
                else
                    Make<GameBot>(board)->UserMove();
                Settle();
                Grid().OnMoveEvent.Raise();
                // Once the level has a result the order of the board is no longer checked.
                if (board->Stats()->Result != GameResult::UNDEFINED) break;
                EXPECT_EQ(FaultsAtRest(*board), "") << "move " << move << "\n"
                                                    << testing::PrintToString(before) << "\n"
                                                    << testing::PrintToString(Text());
            }
        }
        EXPECT_EQ(log->Count(LogKind::Exception) + log->Count(LogKind::Error), 0);
    }

    /// Moves that are possible and moves that are not, whatever still falls or goes off.
    void PlayWithoutWaiting(int touches) {
        // Each odd touch takes a possible move if there is one. The others take a random cell and
        // one of its neighbours, mostly a swap that matches nothing.
        for (int i = 0; i < touches && board->Stats()->Result == GameResult::UNDEFINED; ++i) {
            CellView* from = Grid().GetCell({Random::Whole(0, Side), Random::Whole(0, Side)});
            CellView* to = Utils::RandomElement(from->GetAllNearCashed());
            const auto moves = board->CombinationFinder()->GetAllPossibleCombinations(&Grid());
            if (const CombinationPtr move = Utils::RandomElement(moves); move && i % 2) {
                from = move->FromCell;
                to = move->ToCell;
            }
            // Without a neighbour the chip itself is tapped, unless it is already being destroyed.
            if (to)
                board->PlayerSwap(from, to);
            else if (ChipBaseView* bomb = from->Chip(); bomb && !bomb->LockedForDestroying)
                board->PlayerTap(from);
            // Up to 39 frames pass, often too few for the board to settle, so the next touch meets
            // chips that still move.
            Engine::RunFrames(Random::Whole(1, 40));
        }
    }

    /// Aimed at whatever the player may aim it at.
    void UseAnyBooster() {
        using enum TouchController::SelectType;
        constexpr std::pair<const char*, TouchController::SelectType> boosters[] = {
            {Item::BOOST_CHIP_REMOVE, DESTROYABLE},
            {Item::BOOST_ROW_REMOVE, CELL},
            {Item::BOOST_COLUMN_REMOVE, CELL},
            {Item::BOOST_GLOVE, MOVING_CHIP},
            {Item::BOOST_SHAKER, CELL}};
        const auto& [code, aim] = boosters[Random::Whole(0, 5)];
        std::vector<Ref<CellView>> cells;
        for (const auto& cell : Grid().Cells())
            if (TouchController::IsCellFitToType(cell, aim)) cells.emplace_back(cell);
        // With fewer than two fitting cells no booster is used, and the move passes without any
        // action.
        if (cells.size() < 2) return;
        Utils::Shuffle(cells);
        cells.resize(2);
        booster->ModelId = code;
        booster->Type = ItemType::BOOST_INGAME;
        board->BoostUse(booster, 1, cells);
    }

    void Start(Keep<LevelData> level, bool isDressed) {
        // The old board goes first, so two of them never run side by side.
        if (board) board->Owner()->DestroyNow();
        // The full playfield is used only when it is asked for and the game is not headless;
        // otherwise a bare object with the bot's view is enough.
        board = isDressed && !GamePlayConst::IsHeadless() ? Template("Level/Playfield").Make<PlayfieldView>()
                                                          : Object::New("Board")->Add<BotPlayfieldView>();
        board->StartGame(Make<GameStats>(std::move(level)));
        Settle();
    }

    bool withBoosters = false;
    const Keep<Item> booster = Make<Item>();
    // Lives as long as the fixture, so the checks at the end of a test cover all its boards.
    const Keep<LogRecorder> log = Make<LogRecorder>();
};
PLAYED_BOTH_WAYS(MixedBoardTest);

TEST_P(MixedBoardTest, EveryMoveEndsInOrder) {
    PlayBoards(GamePlayConst::IsHeadless() ? 150 : 24, true);
}

TEST_P(MixedBoardTest, EveryBoosterEndsInOrder) {
    withBoosters = true;
    PlayBoards(GamePlayConst::IsHeadless() ? 100 : 16, true);
}

TEST_P(MixedBoardTest, AQuickPlayerLeavesNoDisorder) {
    // Both runs play at normal speed here, whatever the parameter says. It only chooses the seeds:
    // even ones in one run, odd ones from 3 in the other.
    GamePlayConst::SetTimeScale(1);
    for (int seed = 1; seed <= BoardCount(8) && !HasFailure(); ++seed) {
        SCOPED_TRACE("board " + std::to_string(seed));
        Random::Seed(static_cast<std::uint64_t>(2 * seed + GetParam())); // both halves are seen
        Start(AnyLevel(true), seed % 4 == 0);
        for (int round = 0; round < 4; ++round) {
            PlayWithoutWaiting(60);
            Settle();
            if (board->Stats()->Result != GameResult::UNDEFINED) break;
            ASSERT_EQ(FaultsAtRest(*board), "") << "round " << round << testing::PrintToString(Text());
        }
    }
    EXPECT_EQ(log->Count(LogKind::Exception) + log->Count(LogKind::Error), 0);
}

/// As the speed of the debug panel does it, between two moves.
TEST_P(MixedBoardTest, TheWayOfPlayingMayChangeDuringALevel) {
    const bool beginsHeadless = GetParam();
    for (int seed = 1; seed <= BoardCount(12) && !HasFailure(); ++seed) {
        Random::Seed(static_cast<std::uint64_t>(seed));
        GamePlayConst::SetTimeScale(beginsHeadless ? 0.f : 1.f);
        Start(AnyLevel(true), seed % 2 == 0);
        for (int move = 0; move < Moves && board->Stats()->Result == GameResult::UNDEFINED; ++move) {
            // Switches before moves 1, 3, 5 and so on, so after the first move each way lasts for
            // two moves.
            if (move % 2) GamePlayConst::SetTimeScale(GamePlayConst::IsHeadless() ? 1.f : 0.f);
            Make<GameBot>(board)->UserMove();
            Settle();
            Grid().OnMoveEvent.Raise();
            ASSERT_EQ(FaultsAtRest(*board), "") << "board " << seed << ", move " << move;
        }
    }
    EXPECT_EQ(log->Count(LogKind::Exception) + log->Count(LogKind::Error), 0);
}

TEST_P(MixedBoardTest, TheFinaleComesToItsEnd) {
    for (int seed = 1; seed <= BoardCount(8) && !HasFailure(); ++seed) {
        Random::Seed(static_cast<std::uint64_t>(seed));
        const Keep<LevelData> level = AnyLevel(true);
        // One egg is the only goal, and counting it by hand wins the level with 20 moves left for
        // the finale.
        level->Goals = {Goal(EGG, 1)};
        level->Move = 20;
        Start(level, seed % 4 == 0);
        board->CountCollected(EGG, 1);
        // Shared with the listener, so the flag still exists if the end is announced after this
        // round of the loop.
        const auto ended = std::make_shared<bool>();
        board->OnLevelEnd.Add(log, [ended] { *ended = true; });
        board->OnMove(false);
        // Gives the finale at most 120 seconds of game time, then the message lists the actions
        // that still run.
        for (int second = 0; second < 120 && !*ended; ++second) Engine::RunSeconds(1);
        EXPECT_TRUE(*ended) << "board " << seed << ": " << board->DescribeRunningActions();
        Settle();
        EXPECT_EQ(FaultsAtRest(*board), "") << "board " << seed;
    }
    EXPECT_EQ(log->Count(LogKind::Exception) + log->Count(LogKind::Error), 0);
}

TEST_P(MixedBoardTest, NumbersOutOfBoundsDoNoHarm) {
    // Warnings are allowed here; errors and exceptions in the log fail the test.
    PlayBoards(GamePlayConst::IsHeadless() ? 100 : 12, false);
}

TEST_P(MixedBoardTest, WhatIsCutOrLeftOutIsToldOnce) {
    // Numbers that do not fit their chip, such as blinds with a width of 0 or a slicer of 5 cells
    // on a board of 3x3. The last one writes RICE straight into the cell as its main chip.
    const CellData wrong[] = {Cell(MACARON, 0, 4),
                              Cell(COOKIE, 9),
                              Cell(BREADSLICER, -1, 2),
                              Cell(SHELF_WITH_JAM),
                              Cell(CAKE_COLORED, 0, 6),
                              Cell(BLINDS_RED, PackedState::Of({0, 1}, 3)),
                              Cell(CASHBOX, -1, PackedState::Of({2, 2})),
                              Cell(BREADSLICER, 1, 5),
                              CellData{static_cast<int>(RICE)}};
    for (const CellData& cell : wrong) {
        const auto told = Make<LogRecorder>();
        Lay({.rows = {"...", "...", "x.."}, .signs = {{'x', cell}}});
        // Exactly one warning: silence would hide a mistake in a level, and a second one would
        // repeat it.
        EXPECT_EQ(told->Count(LogKind::Warning), 1) << &cell - wrong;
    }
}
