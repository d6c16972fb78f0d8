/*
 * Plays real levels with random faults to show that a board neither crashes nor hangs on them.
 * Each seed picks a level, clones it, puts 1 to 12 faults into the clone and lets a bot make up to
 * six moves. A move that is still pending after its limit of frames fails the test with the seed
 * and the running actions.
 */
#include "config/StaticData.h"
#include "config/levels/LevelsData.h"
#include "engine/core/Random.h"
#include "flow/GameRoot.h"
#include "gameplay/BoardTest.h"

#include <climits>
#include <cstdio>
#include <cstdlib>

namespace {
int Below(std::size_t count) {
    return Random::Whole(0, static_cast<int>(count));
}

// The list must not be empty, as there would be no index to pick.
template <class List>
auto& AnyOf(List& list) {
    return list[static_cast<std::size_t>(Below(std::size(list)))];
}

// Three times in four a number from 0 to 79, otherwise one of the extremes.
int AnyNumber() {
    static constexpr int extremes[] = {INT_MIN, INT_MAX, -1, 0, 255, 65536, 997, 998, 999};
    return Below(4) ? Below(80) : AnyOf(extremes);
}

/// One fault of the kinds that a download or a slip of its maker may bring into a level.
void Mutate(LevelData& level) {
    // Values 5 to 8 all reach the default, so four faults in nine hit a cell.
    switch (Below(9)) {
    case 0:
        if (!level.Groups.empty()) AnyOf(level.Groups).Chips = {static_cast<ChipType>(AnyNumber())};
        return;
    case 1:
        if (!level.Groups.empty()) AnyOf(level.Groups).Probability = Below(2) ? 0 : AnyNumber();
        return;
    case 2:
        if (!level.Goals.empty())
            AnyOf(level.Goals).SetParam(static_cast<std::size_t>(Below(4)), AnyNumber());
        return;
    case 3:
        (Below(2) ? level.Move : level.Height) = AnyNumber();
        return;
    case 4:
        AnyOf(level.GridRaw).resize(static_cast<std::size_t>(Below(14)));
        return;
    default:
        if (auto& column = AnyOf(level.GridRaw); !column.empty()) {
            CellDataPtr& cell = AnyOf(column);
            // Cells are shared pointers, so the cell is copied before it changes; other holders
            // keep theirs. A missing cell becomes a new one.
            cell = cell ? std::make_shared<CellData>(*cell) : std::make_shared<CellData>();
            cell->SetParam(static_cast<std::size_t>(Below(12)), AnyNumber());
        }
    }
}
} // namespace

/// MUTATED_LEVELS=5000 tries that many, and names each before it is played.
TEST_F(BoardTest, NoFaultOfALevelCrashesOrHangsItsBoard) {
    constexpr int moves = 6, mostFrames = 60 * 600;
    const char* wanted = std::getenv("MUTATED_LEVELS");
    GameRoot::OpenLoaded();
    for (int seed = 0; seed < (wanted ? std::atoi(wanted) : 150); ++seed) {
        if (wanted) std::fprintf(stderr, "seed %d\n", seed);
        // Level and faults follow from the seed alone, so a failure can be repeated.
        Random::Seed(static_cast<std::uint64_t>(seed));
        const Keep<LevelData> level = Game::Static->Levels->Get(1 + Below(Game::Static->Levels->Count()));
        if (!level) continue;
        const auto faulty = level->Clone();
        for (int faults = 1 + Below(12); faults > 0; --faults) Mutate(*faulty);

        // Seeds 0, 10, 20 and so on play at normal time scale, the others at zero.
        GamePlayConst::SetTimeScale(seed % 10 ? 0.f : 1.f);
        Play(faulty->Clone());
        const auto bot = Make<GameBot>(board);
        for (int i = 0; i < moves && board->Stats()->Result == GameResult::UNDEFINED; ++i) {
            const Promise<> move = bot->UserMove();
            for (int frame = 0; frame < mostFrames && move.IsPending(); ++frame) Engine::Frame();
            ASSERT_FALSE(move.IsPending()) << "seed " << seed << ", " << board->DescribeRunningActions();
        }
    }
}
