/*
 * Sets up awkward boards and checks that play stays consistent: no chip loses its cell, honey
 * holds what lies under it, and chains that could feed themselves come to an end. UnderHoney and
 * FedWith build the levels that rows of letters can't express; the tests then read the settled
 * rows, the collected counts or the finder's answer.
 */
#include "engine/core/Random.h"
#include "gameplay/BoardTest.h"
#include "gameplay/chips/ChipBaseView.h"

namespace {
CellData UnderHoney(ChipType chip) {
    return {static_cast<int>(chip), 0, 0, 0, 0, 0, static_cast<int>(ChipType::HONEY_TOP)};
}

// None of the boards here holds an egg, so this goal stays open and no collected chip wins the
// level early.
const std::vector<LevelGoal> openGoal{{static_cast<int>(ChipType::EGG), 1}};

Keep<LevelData> FedWith(std::vector<ChipType> chips, int probability, int size) {
    auto level = Make<LevelData>();
    level->Width = level->Height = size;
    level->Move = 3;
    const auto count = static_cast<std::size_t>(size);
    level->GridRaw.assign(count, LevelGridSmart::Column(count, std::make_shared<CellData>()));
    // The cells were all filled from one shared CellData. The last cell of each column gets an
    // object of its own, because writing into the shared one would change the whole grid.
    for (auto& column : level->GridRaw) column.back() = std::make_shared<CellData>(CellData{0, 0, 1});
    level->ParseRawGrid();
    LevelChipGroup& group = level->Groups.emplace_back();
    group.Chips = std::move(chips);
    group.Probability = probability;
    group.SetCanFall(true);
    level->Goals = openGoal;
    return level;
}
} // namespace

class SoundnessTest : public BothWaysTest {
protected:
    // The link is checked both ways: the chip must have a cell, and that cell must give back this
    // very chip. A missing cell is ruled out first, as the second test goes through it.
    bool HasChipWithoutCell() const {
        return board->Factory()->AnyChip([](const ChipBaseView& chip) {
            return !chip.Cell() || chip.Cell()->GetChipOfType(chip.Type()) != &chip;
        });
    }
};
PLAYED_BOTH_WAYS(SoundnessTest);

TEST_P(SoundnessTest, TheHelpersOfAPairGoOffOnHoneyToo) {
    Play({.rows = {"BGRYP", "RYPBG", "P-*RY", "GRYPB", "YPBGR"},
          .cells = {{{3, 2}, UnderHoney(ChipType::RED)}}});
    Swap({1, 2}, {2, 2});
    EXPECT_FALSE(HasChipWithoutCell());
    EXPECT_EQ(board->Stats()->GetChipCollectedCount(ChipType::GREEN), 4) << "all but the one in no sweep";
}

TEST_P(SoundnessTest, FiveUnderHoneyMakeNoBomb) {
    BoardText text{.rows = {"RRRRR", "GBYPG"}};
    for (int x = 0; x < 5; ++x) text.cells.push_back({{x, 1}, UnderHoney(ChipType::RED)});
    Play(text);
    // The check is forced, as no move is made: without honey, the five reds in the top row would
    // be taken at once.
    board->CombinationFinder()->CheckForCollectForced();
    EXPECT_EQ(Text(), text.rows);
    EXPECT_FALSE(HasChipWithoutCell());
}

TEST_P(SoundnessTest, AChipSlidesInUnderHoneyThatNobodyWokeItFor) {
    Play({.rows = {"RG*", ".BY"}, .cells = {{{0, 1}, UnderHoney(ChipType::RED)}}, .goals = openGoal});
    board->OnMove(false);
    Settle();
    // R stands right above the free cell {0, 0} but is held by honey, so G slides in from {1, 1}.
    EXPECT_EQ(Text(), (Rows{"R.*", "GBY"}));
}

TEST_P(SoundnessTest, ACarrierWithoutATargetDropsItsLoadWhereItIs) {
    Play({.rows = {"+-#RG"},
          .cells = {{{3, 0}, UnderHoney(ChipType::RED)}, {{4, 0}, UnderHoney(ChipType::GREEN)}}});
    Swap({1, 0}, {0, 0});
    EXPECT_EQ(board->Stats()->GetChipCollectedCount(ChipType::HONEY_TOP), 2);
}

TEST_F(BoardTest, AHarderLevelBeginsWithoutAReadyMatch) {
    GamePlayConst::SetTimeScale(0);
    int withMatch = 0;
    // Fixed seeds make a failure repeatable, and the sum tells how many of the 200 boards were
    // wrong.
    for (std::uint64_t seed = 1; seed <= 200; ++seed) {
        Random::Seed(seed);
        Play(FedWith({ChipType::RED, ChipType::GREEN, ChipType::BLUE, ChipType::PINK}, 100, 8),
             {.needComplication = true});
        withMatch += board->CombinationFinder()->HasMatch(&Grid());
    }
    EXPECT_EQ(withMatch, 0);
}

TEST_F(BoardTest, ABombBesideAColourIsHintedAtAsATap) {
    Play({.rows = {"RR*R"}});
    // Swapping the bomb with the last R would make RRR, yet the best candidate must name no second
    // cell.
    EXPECT_FALSE(board->CombinationFinder()->GetBestCandidate(&Grid())->Cell2);
}

TEST_P(SoundnessTest, ChainsWithoutAnEndAreEnded) {
    // With red alone, every refill is a new match, and with TNT alone, every refill is a new bomb.
    for (const auto& level :
         {FedWith({ChipType::RED}, 100, 5), FedWith({ChipType::RED, ChipType::GREEN}, 0, 5),
          FedWith({ChipType::TNT}, 100, 5)}) {
        Play(level);
        const auto move = Make<GameBot>(board)->UserMove();
        // At most 36000 frames, ten times what Settle allows, since these chains may run long
        // before they are cut off.
        for (int frame = 0; frame < 60 * 600 && move.IsPending(); ++frame) Engine::Frame();
        EXPECT_FALSE(move.IsPending());
    }
}
