/*
 * Times the logic of the board in two ways. PlayedMove gets a function that makes its level, plays
 * one move in each pass and holds the median of its own measurements against the budget.
 * BotPlaysLevels forks processes that play fifteen levels over and over through the bot, and
 * reports how many levels that makes in a second.
 */
#include "Budget.h"
#include "config/levels/LevelsData.h"
#include "core/ChipTypeUtils.h"
#include "engine/core/Random.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/time/Engine.h"
#include "gameplay/board/BoardText.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/board/GamePlayConst.h"
#include "gameplay/bot/BotPlayfieldView.h"
#include "gameplay/bot/GameBot.h"

#include <algorithm>
#include <chrono>
#include <sys/wait.h>
#include <unistd.h>

namespace {
using Stopwatch = std::chrono::steady_clock;

/// Nine by nine cells, five colours, new chips from above, and more moves than anybody needs.
Keep<LevelData> FullLevel() {
    auto level = Make<LevelData>();
    level->Id = 1;
    level->Move = 1'000'000'000;
    // The goal is as far out of reach as the moves are plentiful, so that collecting blue chips
    // doesn't win the level during the timing.
    level->Goals = {{static_cast<int>(ChipType::BLUE), 1'000'000'000}};
    LevelChipGroup group;
    group.Chips.assign(ChipTypeUtils::ColorChips.begin(), ChipTypeUtils::ColorChips.end());
    group.Probability = 100;
    group.SetCanFall(true);
    level->Groups = {group};
    LevelGridSmart section;
    section.Width = section.Height = section.HeightWithPredefined = 9;
    section.Grid.resize(9);
    // The grid is a list of columns, so the inner loop walks along y. Only the cell at y == 8 gets
    // true as its third value.
    for (auto& column : section.Grid)
        for (int y = 0; y < 9; ++y) column.push_back(std::make_shared<CellData>(CellData{0, 0, y == 8}));
    level->Grid = {section};
    level->ParseGridListToRaw();
    return level;
}

/// The same with almost half of its cells taken by machines, holders and covers.
Keep<LevelData> CrowdedLevel() {
    using enum ChipType;
    // `with` hands over a cell made before, so that one cell can hold two kinds: 's' joins a PLATE
    // with a PLATE_SHELF of state 1.
    const auto cell = [](ChipType kind, int state = 0, const CellData& with = {}) {
        return BoardText::Cell(kind, state, 0, with);
    };
    const BoardText text{.rows = {".........", "e...a...w", ".........", "d.rrrrr.g", "..rrrrr..",
                                  "j.rrrrr.t", "c.hhhhhss", "m..nc..ss", "m..uuuuuu"},
                         .incoming = {"........."},
                         .signs = {{'e', cell(EGG)},
                                   {'a', cell(AVOCADO)},
                                   {'w', cell(WAFFLE)},
                                   {'d', cell(DISHWASHER)},
                                   {'g', cell(RICE_GENERATOR)},
                                   {'j', cell(COOKIE_RED, 3)},
                                   {'t', cell(TOASTER)},
                                   {'r', cell(RICE, 2)},
                                   {'h', cell(HONEY_BOTTOM)},
                                   {'c', cell(COOKIE, 3)},
                                   {'m', cell(ICE, 3)},
                                   {'n', cell(NUT)},
                                   {'s', cell(PLATE, 0, cell(PLATE_SHELF, 1))},
                                   {'u', cell(SUSHI, 2, cell(SUSHI_CONVEYOR, 1))}}};
    auto level = FullLevel();
    // Only the grid comes from the text. Moves, chip groups and the blue goal stay those of
    // FullLevel, and the raw form has to be made again from the new grid.
    level->Grid = text.MakeLevel()->Grid;
    level->ParseGridListToRaw();
    for (const ChipType kind : {RICE, SUSHI, TOASTER}) level->Goals.push_back({static_cast<int>(kind), 1000});
    return level;
}
} // namespace

/// Budget: 50 µs at the median. A swap with its cascades, refill and goal check; choosing the move is not
/// counted.
static void PlayedMove(benchmark::State& state, Keep<LevelData> (*makeLevel)()) {
    constexpr std::size_t movesOnABoard = 15; // then it is laid anew, or its blockers would be gone
    GamePlayConst::SetTimeScale(0);
    // Google Benchmark may call this function several times to find its number of passes. The seed
    // makes each call start from the same random numbers.
    Random::Seed(1);
    Ref<BotPlayfieldView> board;
    std::vector<double> times;
    for (auto _ : state) {
        // With no times yet, 0 % 15 is 0, so the first pass lays a board before `board` is used.
        // The count runs on over all boards: one laid early at move 20, because the last was
        // finished, is still replaced at 30.
        if (times.size() % movesOnABoard == 0 || board->IsFinished()) {
            if (board) board->Owner()->DestroyNow();
            board = Object::New("Board")->Add<BotPlayfieldView>();
            board->StartGame(Make<GameStats>(makeLevel()));
            Engine::Frame();
        }
        const auto bot = Make<GameBot>(board);
        const auto moves = board->CombinationFinder()->GetAllPossibleCombinations(board->Grid());
        // The index moves on with the moves played, so that not only the first choice is timed.
        // With 15 times noted and 7 possible moves, it is 15 % 7 = 1.
        const auto move = moves[times.size() % moves.size()];
        const auto start = Stopwatch::now();
        if (move->ToCell)
            board->PlayerSwap(move->FromCell, move->ToCell);
        else
            board->PlayerTap(move->FromCell);
        bot->Tick();
        board->OnMove(true);
        Engine::Frame();
        times.push_back(std::chrono::duration<double>(Stopwatch::now() - start).count());
        state.SetIterationTime(times.back());
    }
    // The median needs only the middle value in its place, not a full sort: of 101 times, the one
    // at index 50. The factor 1e3 turns seconds into the milliseconds of the budget.
    std::nth_element(times.begin(), times.begin() + static_cast<std::ptrdiff_t>(times.size() / 2),
                     times.end());
    Budget::Milliseconds(state, 0.05, times[times.size() / 2] * 1e3);
    state.SetLabel("median");
    Engine::Reset();
}
BENCHMARK_CAPTURE(PlayedMove, Plain, FullLevel)->UseManualTime()->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(PlayedMove, Crowded, CrowdedLevel)->UseManualTime()->Unit(benchmark::kMicrosecond);

/// Whole levels by the bot, on every core a process of its own.
static void BotPlaysLevels(benchmark::State& state) {
    const auto processes = static_cast<int>(state.range(0));
    constexpr int rounds = 20;
    LevelsData levels(
        LevelsData::ReadLines(Files::ReadText(Folders::Packaged() + "/Static/grp_1/levels_split.json")));
    // Asked for before the timing and before any fork. A child starts with a copy of this memory,
    // and so with whatever these calls have loaded.
    for (int id = 1; id <= 15; ++id) levels.Get(id);
    for (auto _ : state) {
        for (int i = 0; i < processes; ++i) {
            // The parent gets the child's number and goes on to fork the next. The child gets 0
            // and stays in this body until _exit.
            if (fork()) continue;
            // Seeds of their own, from 1 on, keep the processes from all drawing the same random
            // numbers.
            Random::Seed(static_cast<std::uint64_t>(i) + 1);
            for (int round = 0; round < rounds; ++round)
                for (int id = 1; id <= 15; ++id) {
                    const auto run = GameBot::Play(levels.Get(id), {});
                    while (run.IsPending()) Engine::Frame();
                }
            // Ends the child here, without the exit handlers and buffered output it has inherited.
            // Otherwise it would go on forking and run the rest of the benchmark too.
            _exit(0);
        }
        // wait gives -1 once no child is left, so a pass lasts as long as its slowest process.
        while (wait(nullptr) > 0) {
        }
    }
    // With eight processes, one pass counts 8 * 20 * 15 = 2400 levels, which kIsRate divides by
    // the time.
    state.counters["levels"] = benchmark::Counter(
        static_cast<double>(state.iterations()) * processes * rounds * 15, benchmark::Counter::kIsRate);
}
BENCHMARK(BotPlaysLevels)->Arg(1)->Arg(8)->UseRealTime()->Unit(benchmark::kMillisecond);
