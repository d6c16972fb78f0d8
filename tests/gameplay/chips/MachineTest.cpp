/*
 * Hits the large and the changing chips, such as ovens, fridges, mixers, slicers, cakes and
 * burgers, and follows their state from hit to hit. The kind of hit decides the result: Blast is
 * one combination over several cells, Match brings coloured chips beside a machine, and Act adds
 * the start and end of a player's action, at which burgers and waffles turn. Expected numbers are
 * saved states, unless they are counts of taken chips. Two tests also replace settings or a weight
 * function that the game reads from static members.
 */
#include "gameplay/chips/ChipTest.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "gameplay/board/TouchController.h"
#include "gameplay/chips/machines/ChipCashboxView.h"
#include "gameplay/chips/machines/ChipMixerView.h"

class MachineTest : public ChipTest {};
PLAYED_BOTH_WAYS(MachineTest);

TEST_P(MachineTest, BigChipsFeelAMatchAndABlastAsTheyShould) {
    struct Case {
        CellData chip;
        int afterMatch; ///< of two red chips along its side
        int afterBlast; ///< over four of its cells
        int blastsToGo;
        int counted;
    };
    // An oven loses 1 for each blast however many cells are hit, so 5 needs five. A dishwasher
    // loses up to 4: the first blast opens its door and leaves 10, then 6, 2 and 0 follow, four
    // blasts in all. A negative number after the blast means that it is not compared.
    const Case cases[] = {
        {Cell(OVEN, 2), 5, 4, 5, 1},        {Cell(DISHWASHER), 10, 10, 4, 10},
        {Cell(DISHWASHER, 9), 7, 5, 3, 9},  {Cell(FRIDGE), 7, 6, 7, 6},
        {Cell(FRIDGE, 5), 4, 4, 5, 5},      {Cell(CAT_BOX), 4, 4, 5, 1},
        {Cell(RICE_BEAR, 9), 4, 4, 5, 1},   {Cell(CAKE_COLORED), 8, 8, 9, 1},
        {Cell(MIXER, 3, 2), 2, 2, 3, 1},    {Cell(CASHBOX, 3, PackedState::Of({2, 2}, 10)), 2, 2, 3, 1},
        {Cell(MACARON, 0, 3), 7, 5, 3, 9},  {Cell(MACARON, 0, 0), 9, 5, 3, 9},
        {Cell(SODA), 0b11111101, -2, 8, 8}, {Cell(SHELF_WITH_JAM, 0x010303), 0x010000, -2, 3, 3},
    };
    for (const Case& c : cases) {
        const auto kind = static_cast<ChipType>(c.chip.ItemId());
        SCOPED_TRACE("kind " + std::to_string(c.chip.ItemId()) + ", state " +
                     std::to_string(c.chip.ItemState()));
        const BoardText text{.rows = {"....", "....", ".x.."}, .signs = {{'x', c.chip}}};
        Lay(text);
        Match(RED, {{0, 0}, {0, 1}});
        EXPECT_EQ(State({1, 0}), c.afterMatch);

        // Laid again, so that the blasts begin on a whole chip and not on what the match left.
        Lay(text);
        int blasts = 0;
        // The limit of 20 ends the loop for a chip that never goes, and the count then fails the
        // test.
        for (; Live(kind) && blasts < 20; ++blasts) {
            Blast({{1, 0}, {1, 1}, {2, 0}, {2, 1}});
            if (blasts == 0 && c.afterBlast >= 0) EXPECT_EQ(State({1, 0}), c.afterBlast);
        }
        EXPECT_EQ(blasts, c.blastsToGo);
        EXPECT_EQ(Taken(kind), c.counted);
        EXPECT_FALSE(At({2, 1})) << "all its cells are free";
    }
}

TEST_P(MachineTest, HoneyOverOneCornerShieldsNoBigChip) {
    Lay({.rows = {"..", "o."}, .signs = {{'o', Cell(OVEN, 0, 0, Cell(HONEY_TOP))}}});
    // The honey takes the hit on its own corner, and the other three cells still let the oven feel
    // the blast: 5 becomes 4.
    Blast({{0, 0}, {0, 1}, {1, 0}, {1, 1}});
    EXPECT_EQ(Taken(HONEY_TOP), 1);
    EXPECT_EQ(State({0, 0}), 4);
}

TEST_P(MachineTest, AToasterServesUntilItsGoalIsReached) {
    Lay({.rows = {"..", ".t"}, .goals = {Goal(TOASTER, 3)}, .signs = {{'t', Cell(TOASTER)}}});
    // Both red chips lie beside the toaster, and each of them counts, which makes 2.
    Match(RED, {{0, 0}, {1, 1}});
    EXPECT_EQ(Taken(TOASTER), 2);
    // Only one is still needed. The two blasts after it add nothing, and the toaster stays on the
    // board.
    Blast({{1, 0}}, 3);
    EXPECT_EQ(Taken(TOASTER), 3);
    EXPECT_EQ(Live(TOASTER), 1);
}

TEST_P(MachineTest, AFridgeFiresAtWhatTheGoalsWant) {
    Lay({.rows = {"..cn", "f.cc"},
         .goals = {Goal(NUT, 1)},
         .signs = {{'f', Cell(FRIDGE)}, {'c', Cell(COOKIE)}, {'n', Cell(NUT)}}});
    Blast({{0, 0}});
    EXPECT_EQ(State({3, 1}), 2) << "the door fires nothing";
    // Two bottles finish the nut, which had two hits left, and no cookie is touched before that.
    Blast({{0, 0}}, 2);
    EXPECT_EQ(Taken(NUT), 1);
    EXPECT_EQ(Taken(COOKIE), 0);
    // The door, two bottles for the nut, three for the cookies and one without a target make the
    // seven hits of a fridge.
    Blast({{0, 0}}, 4);
    EXPECT_EQ(Taken(COOKIE), 3) << "then at anything, and the last bottle finds nothing";
}

TEST_P(MachineTest, BatteriesChargeMixersInTheirOrder) {
    // The first mixer needs two batteries and the second one. Before they are charged a blast
    // leaves both at 5.
    Lay({.rows = {".......", ".......", "m.n.bbb"},
         .signs = {{'m', Cell(MIXER, 5, ChipMixerView::GetStateByNeedBatteryAndOrder(2, 1))},
                   {'n', Cell(MIXER, 5, 1)},
                   {'b', Cell(MIXER_BATTERY, 1)}}});
    Blast({{0, 0}, {2, 0}});
    EXPECT_EQ(State({0, 0}) + State({2, 0}), 10);
    // One battery flies to each mixer, so the first still lacks one and the second begins to work.
    Blast({{4, 0}, {5, 0}});
    EXPECT_EQ(At({0, 0})->EffectiveParam(), 1) << "the second battery passes a mixer whose own is under way";
    Blast({{0, 0}, {2, 0}});
    EXPECT_EQ(State({0, 0}), 5);
    EXPECT_EQ(State({2, 0}), 4);
}

TEST_P(MachineTest, AMixerBlowsAtBlockersOrElseAtColours) {
    // All weights become 1, so the aim does not depend on the configured ones. The function is
    // static and must be put back at the end, or later tests would go on with this one.
    const auto weights =
        std::exchange(ChipBaseView::ReadPropellerWeight, [](ChipType, const std::string&) { return 1; });
    Lay({.rows = {"..c#", "..c#", "m.RG"}, .signs = {{'m', Cell(MIXER, 1)}, {'c', Cell(COOKIE)}}});
    Blast({{0, 0}});
    EXPECT_EQ(Taken(COOKIE), 2);
    EXPECT_EQ(Taken(RED), 0);
    Lay({.rows = {"....", "....", "m.RG"}, .signs = {{'m', Cell(MIXER, 1)}}});
    Blast({{0, 0}});
    EXPECT_EQ(Taken(RED) + Taken(GREEN), 2);
    ChipBaseView::ReadPropellerWeight = weights;
}

TEST_P(MachineTest, SlicersGiveUpTheirCellsFromTheFarEnd) {
    // The slicer at {3, 0} reaches left over four cells. A cut frees the cell at the far end,
    // where the red chip then falls in.
    Lay({.rows = {"R...", "...s"}, .signs = {{'s', Cell(BREADSLICER, 3, 4)}}});
    Blast({{1, 0}, {2, 0}, {3, 0}});
    EXPECT_EQ(Text(), (Rows{"....", "R???"})) << "one blast, one cut";
    // Not settled before the match follows, so that two different combinations hit the slicer
    // within one move.
    Grid().GetCell({3, 0})->Collect(Combination::Of(CombinationType::BOMB_SINGLE));
    Match(BLUE, {{3, 1}});
    EXPECT_EQ(Text(), (Rows{"....", "R..."})) << "two hits at once are two cuts";
    EXPECT_EQ(Taken(BREADSLICER), 1);

    Lay({.rows = {"s.", "..", ".t"},
         .signs = {{'s', Cell(CANDY_SLICER, 2, 3)}, {'t', Cell(CANDY_SLICER, 0, 1)}}});
    Match(BLUE, {{1, 1}});
    Blast({{1, 0}});
    EXPECT_EQ(Text(), (Rows{"?.", "?.", "?."})) << "candy feels no match; one without a loaf goes at once";
}

TEST_P(MachineTest, CashboxesPayAndRaiseEachOther) {
    const auto settings = Make<Settings>();
    Game::Settings = settings;
    settings->CASHBOX_COLLECT_NEAR_MONEY = 1;
    settings->CASHBOX_COLLECT_MULT = 2;
    settings->CashboxCountKoef[0] = 1.5f;
    Lay({.rows = {"....", "c.c."}, .signs = {{'c', Cell(CASHBOX, 3, PackedState::Of({2, 2}, 10))}}});
    Blast({{0, 0}}, 3);
    // Nothing is paid when the game is played headless.
    EXPECT_EQ(board->Stats()->Money.Get(), GamePlayConst::IsHeadless() ? 0 : 17);
    EXPECT_EQ(As<ChipCashboxView>(At({2, 0}))->Count(), 30);
    // The other box is now worth 30, though its param still holds the 10 it was laid with.
    EXPECT_EQ(At({2, 0})->EffectiveParam(), 10);
}

// --- Dishes ---

TEST_P(MachineTest, ACakeGivesAPieceForEachStepOfACascade) {
    Lay({.rows = {"..", "c."}, .signs = {{'c', Cell(CAKE_COLORED)}}});
    for (int i = 0; i < 3; ++i) {
        At({0, 0})->Collect(nullptr);
        // The second hit of the same step gives no piece: three steps with two hits each bring 9
        // down to 6.
        At({0, 0})->Collect(nullptr);
        Settle(); // and the move goes on
    }
    EXPECT_EQ(State({0, 0}), 6);
}

TEST_P(MachineTest, ABurgerOpensAndClosesInTurn) {
    Lay({.rows = {"b"}, .signs = {{'b', Cell(BURGER)}}});
    // A burger laid without a state begins open, and this action closes it. The next hit is lost
    // but the burger opens again, and the third action takes it.
    Act();
    Act({{0, 0}});
    EXPECT_EQ(State({0, 0}), 1) << "it was closed when it was hit";
    Act({{0, 0}});
    EXPECT_EQ(Taken(BURGER), 1);
}

TEST_P(MachineTest, ABurgerHasTurnedBeforeTheNextMoveIsThoughtOf) {
    Lay({.rows = {"BGYPB", "GRYGb", "RGRRP"}, .signs = {{'b', Cell(BURGER)}}});
    // Settle is left out on purpose: the burger must be closed once the promises of the swap and
    // of the move are done, without any further waiting.
    const Promise<> swap = board->PlayerSwap(Grid().GetCell({1, 0}), Grid().GetCell({1, 1}));
    while (swap.IsPending()) Engine::Frame();
    const Promise<> rest = board->OnMove(true);
    while (rest.IsPending()) Engine::Frame();
    Engine::Frame();
    EXPECT_EQ(At({4, 1})->SavedState(), 0);
}

TEST_P(MachineTest, AWaffleStaysOpenForOneAction) {
    Lay({.rows = {"ww"}, .signs = {{'w', Cell(WAFFLE)}}});
    Act({{0, 0}, {1, 0}});
    // Only the first waffle gets its second hit in time. The other closes again and returns to
    // state 0.
    Act({{0, 0}});
    EXPECT_EQ(Taken(WAFFLE), 1);
    EXPECT_EQ(State({1, 0}), 0);
}

TEST_P(MachineTest, ACakePaintsTheMostFrequentColourThatNoGoalWants) {
    Lay({.rows = {"..####.Y", "c.RBRGYY"},
         .goals = {Goal(YELLOW, 50)},
         .signs = {{'c', Cell(CAKE_COLORED, 1, 1)}}});
    // Yellow is the most frequent but wanted by a goal, so the two reds are painted. They stand on
    // both sides of a blue chip, which gives three blues in a row.
    Blast({{0, 0}});
    EXPECT_EQ(Taken(BLUE), 3) << "and what then lies in a row is matched";
    EXPECT_EQ(Live(YELLOW), 3);

    Lay({.rows = {"....", "c.BG"},
         .goals = {Goal(BLUE, 50), Goal(GREEN, 50)},
         .signs = {{'c', Cell(CAKE_COLORED, 1, 3)}}});
    Blast({{0, 0}});
    EXPECT_EQ(Text().back(), "..BG") << "what the goals want is spared";

    Lay({.rows = {"....", "c.GR"}, .signs = {{'c', Cell(CAKE_COLORED, 1)}}});
    Blast({{0, 0}});
    EXPECT_EQ(Kind({2, 0}), Kind({3, 0})) << "a cut cake without a colour still finds one";
}

TEST_P(MachineTest, NoBoosterIsAimedAtWhatWouldNotFeelIt) {
    const auto canAim = [this](Vector2Int cell) {
        return TouchController::IsCellFitToType(Grid().GetCell(cell),
                                                TouchController::SelectType::DESTROYABLE);
    };
    const CellData plate = Cell(PLATE, 0, 0, Cell(PLATE_SHELF, 1));
    Lay({.rows = {"G..", "ppt"}, .goals = {Goal(TOASTER, 1)}, .signs = {{'p', plate}, {'t', Cell(TOASTER)}}});
    for (const Vector2Int cell : {Vector2Int{0, 0}, {2, 0}}) {
        EXPECT_TRUE(canAim(cell)) << cell.x;
        // A blast leaves the plate and the toaster in their cells, but with the plate counted and
        // the goal reached neither would feel another one.
        Blast({cell});
        EXPECT_FALSE(canAim(cell)) << cell.x << ": what it gave is taken";
    }
    EXPECT_TRUE(canAim({0, 1}) && canAim({1, 0}));

    Lay({.rows = {"bgf"},
         .signs = {{'b', Cell(BURGER, 1)},
                   {'g', Cell(BLINDS_RED, PackedState::Of({1, 1}, 3), 0, Cell(GREEN))},
                   {'f', Cell(PINK_GENERATOR)}}});
    EXPECT_TRUE(canAim({0, 0}));
    // An action without a hit, just to turn the open burger.
    Act();
    EXPECT_FALSE(canAim({0, 0})) << "closed";
    EXPECT_FALSE(canAim({1, 0})) << "blinds take only their colour";
    EXPECT_FALSE(canAim({2, 0})) << "no goal asks for doughnuts";
}
