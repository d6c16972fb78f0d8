/*
 * Names moments that play one move on a prepared board. A board is drawn as rows of signs, the top
 * row first, while cells count x from the left and y from the bottom, so row 4 of the nine is y =
 * 4 and row 3 is y = 5. Begin turns the drawing into a level, starts it and makes the move after
 * StartSeconds. The first half varies one full board through Full, and the second draws special
 * chips through Show, with a table that says what each extra sign means.
 */
#include "core/ChipType.h"
#include "core/Game.h"
#include "devtools/moments/LevelMoment.h"
#include "engine/core/Random.h"
#include "engine/scene/Scene.h"
#include "engine/time/DelayedCall.h"
#include "engine/ui/Moment.h"
#include "gameplay/board/BoardText.h"
#include "gameplay/board/ChipsContainerView.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/PackedState.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/show/ChipBaseLook.h"

// Moments that show the board, such as one with a TNT that goes off:
//     ./play --shot tnt.png --at 0.7 --frames 12 --every 0.05 Board/Tnt

namespace {
constexpr float StartSeconds = LevelMoment::StartSeconds;
// Lies outside every board, because cells count from 0.
constexpr Vector2Int NoCell{-1, -1};
constexpr int LevelOfTwoSections = 13; ///< a packaged level without a lesson

/// Starts a level with this board. Then swaps two cells as the player would, or taps `from` if there is no
/// `to`. Without `from`, only starts the level.
void Begin(const BoardText& board, Vector2Int from = NoCell, Vector2Int to = NoCell) {
    Keep<LevelData> level = board.MakeLevel();
    // The five colours form the only group, and it replaces whatever groups MakeLevel gave the
    // level.
    LevelChipGroup colors;
    colors.Chips = {ChipType::BLUE, ChipType::GREEN, ChipType::RED, ChipType::YELLOW, ChipType::PINK};
    colors.Probability = 100;
    colors.SetCanFall(true);
    level->Groups = {colors};
    // Only boards that bring no goals get these, 40 red and 30 yellow chips.
    if (level->Goals.empty())
        level->Goals = {LevelGoal{static_cast<int>(ChipType::RED), 40, 0, 0},
                        LevelGoal{static_cast<int>(ChipType::YELLOW), 30, 0, 0}};
    PlayfieldView& playfield = LevelMoment::Of(level);
    if (from == NoCell) return;
    // The move runs after Begin has returned, so the cells are captured by value. The playfield
    // may be captured by reference, because it isn't a local object.
    DelayedCall::Tied(&playfield, StartSeconds, [=, &playfield] {
        GridView& grid = *playfield.Grid();
        if (to == NoCell) {
            playfield.PlayerTap(grid.GetCell(from));
            playfield.OnMove(true);
        } else {
            // OnMove has to wait for the swap to end, whereas after a tap it follows at once.
            playfield.PlayerSwap(grid.GetCell(from), grid.GetCell(to)).Then(&playfield, [&playfield] {
                playfield.OnMove(true);
            });
        }
    });
}

/// A full board. `middle` replaces cells of the middle row, and `above` those of the row above it, both from
/// column 3 on, counted from 0.
BoardText Full(const std::string& middle, const std::string& above = "") {
    // Row 4 is the middle one. A text of three signs fills columns 3 to 5, so its second sign
    // lands on (4, 4), the cell that most moments below tap or swap.
    BoardText board{.rows = {"BGRYPBGRY", "RYPBGRYPB", "GRBYRPBGR", "YPGRBYPRG", "BGRYPBGPY", "PBYGRYBRP",
                             "GRPBYGRYB", "YGBRPBYGR", "RBYPGRPBG"},
                    .incoming = {"BGRYPBGRY"}};
    board.rows[4].replace(3, middle.size(), middle);
    board.rows[3].replace(3, above.size(), above);
    return board;
}

/// Simple obstacles in several states, and a TNT among them that goes off.
const Moment blockers("Board/Blockers", [] {
    BoardText board = Full("Y*B");
    // Adds a chip by its cell, in place of what the rows draw there.
    const auto put = [&](int x, int y, ChipType kind, int state = 0) {
        board.cells.push_back({{x, y}, CellData{static_cast<int>(kind), state}});
    };
    for (int i = 0; i < 3; ++i) put(i, 2, ChipType::COOKIE, i + 1);
    // Counts on five kinds that follow COOKIE_BLUE in the enum without a gap, itself included.
    // Their states are 1, 2, 3, 1, 2.
    for (int i = 0; i < 5; ++i)
        put(i + 3, 2, static_cast<ChipType>(static_cast<int>(ChipType::COOKIE_BLUE) + i), i % 3 + 1);
    for (int i = 0; i < 3; ++i) put(i, 3, ChipType::ICE, i + 1), put(i, 4, ChipType::AVOCADO, i + 1);
    put(6, 3, ChipType::MILK), put(7, 3, ChipType::NUT), put(8, 3, ChipType::EGG),
        put(8, 4, ChipType::MUFFIN_MONSTER);
    put(6, 5, ChipType::CHOCOLATE_BEAR);
    // The bear at (6, 5) takes a square of four cells. The other three get empty data, so that no
    // colour chip from the rows lies there.
    for (const Vector2Int under : {Vector2Int{7, 5}, {6, 6}, {7, 6}}) board.cells.push_back({under, {}});
    // Chips with honey beneath them. The formula gives ids from 1 to 5 and never the same one to
    // two neighbours: (2, 0) gets 3, (2, 1) gets 5 and (3, 1) gets 1. Only the two cells of column
    // 2 also have honey on top.
    for (const Vector2Int cell : {Vector2Int{0, 0}, {1, 0}, {2, 0}, {0, 1}, {2, 1}, {3, 1}, {4, 1}, {4, 0}})
        board.cells.push_back(
            {cell, CellData{1 + (cell.x + 2 * cell.y) % 5, 0, 0, static_cast<int>(ChipType::HONEY_BOTTOM), 0,
                            0, cell.x == 2 ? static_cast<int>(ChipType::HONEY_TOP) : 0}});
    Begin(board, {4, 4});
});
// "YPB" is what the middle row holds anyway, so this is the plain board.
const Moment start("Board/Start", [] { Begin(Full("YPB"), NoCell); });
// The middle row begins B G R R Y. The swap brings the red chip down from (4, 5), which makes
// three reds in columns 2 to 4.
const Moment match("Board/Match", [] { Begin(Full("RYB", "YRG"), {4, 5}, {4, 4}); });
// Swaps the green and the pink chip on the right of the middle row, which makes no line of three.
const Moment voidSwap("Board/VoidSwap", [] { Begin(Full("RYB", "YRG"), {6, 4}, {7, 4}); });
// The middle row has G G P G from column 3 on. The green chip from (5, 5) fills the gap and makes
// a line of four.
const Moment makesBomb("Board/MakesBomb", [] { Begin(Full("GGPG", "YBG"), {5, 5}, {5, 4}); });
const Moment line("Board/LineBomb", [] { Begin(Full("Y-B"), {4, 4}); });
const Moment tnt("Board/Tnt", [] { Begin(Full("Y*B"), {4, 4}); });
const Moment propeller("Board/Propeller", [] { Begin(Full("Y+B"), {4, 4}); });
// The ball is swapped with a plain red chip, while the moments below swap two bombs with each
// other.
const Moment ball("Board/LightBall", [] { Begin(Full("Y@R"), {4, 4}, {5, 4}); });
const Moment twoLines("Board/TwoLineBombs", [] { Begin(Full("Y-|"), {4, 4}, {5, 4}); });
const Moment lineAndTnt("Board/LineBombAndTnt", [] { Begin(Full("Y-*"), {4, 4}, {5, 4}); });
const Moment twoTnt("Board/TwoTnt", [] { Begin(Full("Y**"), {4, 4}, {5, 4}); });
const Moment ballAndTnt("Board/LightBallAndTnt", [] { Begin(Full("Y@*"), {4, 4}, {5, 4}); });
const Moment twoBalls("Board/TwoLightBalls", [] { Begin(Full("Y@@"), {4, 4}, {5, 4}); });
const Moment propellerAndTnt("Board/PropellerAndTnt", [] { Begin(Full("Y+*"), {4, 4}, {5, 4}); });
// The same board as in Board/Match, but the matching swap is left undone.
const Moment hint("Board/Hint", [] { Begin(Full("RYB", "YRG"), NoCell); });
const Moment shuffle("Board/Shuffle", [] {
    Begin(Full("YPB"), NoCell);
    // Begin makes no move here, so the shuffle takes its place at the same time. It must come
    // after Begin, which creates the playfield.
    DelayedCall::Tied(Game::PlayField, StartSeconds,
                      [] { Scene::First<PlayfieldView>()->ChipsContainer()->Shuffle(); });
});
/// Reaches the goals of the present section, so that the board moves on to the next one.
const Moment nextSection("Board/NextSection", [] {
    PlayfieldView& playfield = LevelMoment::Packaged(LevelOfTwoSections);
    DelayedCall::Tied(&playfield, StartSeconds, [&playfield] {
        // Credits exactly what each goal still lacks, so no chips need to be matched.
        for (const GameGoal* goal : playfield.Stats()->GetGoalsForGrid(playfield.CurrentGridIndex()))
            playfield.CountCollected(goal->ChipType, goal->CountLeft());
        // Must follow the counting, so that it finds the goals reached. It gets false, unlike in
        // Begin, where the player has made a move.
        playfield.OnMove(false);
    });
});
/// Three rows of bombs: plain ones at the bottom, and above them upgraded ones of levels 2 and 3.
const Moment upgraded("Board/UpgradedBombs", [] {
    BoardText board = Full("Y-|*+@");
    // Rows count from the top, so rows 5 and 3 are y = 3 and y = 5. Together with the middle row,
    // columns 4 to 8 then hold the five bombs three times.
    for (const std::size_t row : {3, 5}) board.rows[row].replace(4, 5, "-|*+@");
    Begin(board);
    // ShowLevel gets 2 for y = 4 and 3 for y = 5, and the bombs at y = 3 stay as they are. This
    // changes only the look of the chips.
    for (int y = 4; y <= 5; ++y)
        for (int x = 4; x <= 8; ++x)
            Game::PlayField->Grid()->GetChip({x, y})->Get<ChipBaseLook>()->ShowLevel(y - 2);
});
const Moment twoPropellers("Board/TwoPropellers", [] { Begin(Full("Y++"), {4, 4}, {5, 4}); });

// --- Moments that show special chips, with a bomb that goes off among them ---

using enum ChipType;
using Signs = std::vector<std::pair<char, CellData>>;
// Shortens the tables below and gives them default arguments. `with` is what else the cell holds,
// such as the PLATE_SHELF of a PLATE.
constexpr auto Cell = [](ChipType kind, int state = 0, int param = 0, const CellData& with = {}) {
    return BoardText::Cell(kind, state, param, with);
};

/// Shows a board of these rows, in which a dot stands for a random colour chip. The bomb in the cell `bomb`
/// goes off.
void Show(BoardText::Rows rows, Signs signs, Vector2Int bomb, std::vector<LevelGoal> goals = {}) {
    // Must come before Begin, because the dots get their colours at random. With a fixed seed the
    // board is the same in every run.
    Random::Seed(3);
    Begin({.rows = std::move(rows),
           .incoming = {"BGRYPBGRY"},
           .goals = std::move(goals),
           .signs = std::move(signs)},
          bomb);
}
LevelGoal Goal(ChipType kind, int count) {
    return {static_cast<int>(kind), count};
}

// Pairs of letters show one kind in two states: 'd' is a DISHWASHER in state 0 and 'D' one in
// state 6. The bomb's cell must match the drawing: '*' is in column 4 of row 3, which is (4, 5).
const Moment machines("Chips/Machines", [] {
    Show({".........", ".........", "o.d.f.k..", "....*....", ".........", "O.D.F.K.t", "...b..w.t",
          "s........", ".....c..."},
         {{'o', Cell(OVEN)},
          {'O', Cell(OVEN)},
          {'d', Cell(DISHWASHER)},
          {'D', Cell(DISHWASHER, 6)},
          {'f', Cell(FRIDGE)},
          {'F', Cell(FRIDGE, 4)},
          {'k', Cell(CAKE_COLORED)},
          {'K', Cell(CAKE_COLORED, 4, 3)},
          {'t', Cell(TOASTER)},
          {'b', Cell(BURGER)},
          {'w', Cell(WAFFLE)},
          {'s', Cell(BREADSLICER, 1, 6)},
          {'c', Cell(CANDY_SLICER, 3, 4)}},
         {4, 5}, {Goal(DISHWASHER, 16), Goal(FRIDGE, 10), Goal(TOASTER, 9)});
});
// The sushi form a closed ring, 4 cells wide and 3 high. The goals for plates and sushi equal what
// is drawn, 6 and 10, so a change to the rows needs new counts.
const Moment holders("Chips/Holders", [] {
    Show({".........", ".........", "m...j.s..", "...*.....", "pppp.2221", "p....2..2", "p....1222",
          ".........", "........."},
         {{'m', Cell(MACARON, 0, 1)},
          {'j', Cell(SHELF_WITH_JAM, 0x05040301)},
          {'s', Cell(SODA)},
          {'p', Cell(PLATE, 0, 0, Cell(PLATE_SHELF, 1))},
          {'1', Cell(SUSHI, 1, 0, Cell(SUSHI_CONVEYOR, 1))},
          {'2', Cell(SUSHI, 2, 0, Cell(SUSHI_CONVEYOR, 1))}},
         {3, 5}, {Goal(MACARON, 9), Goal(SHELF_WITH_JAM, 4), Goal(PLATE, 6), Goal(SUSHI, 10)});
});
// A HIDDEN_OBJECT shares its cell with RICE, so 'h' and 'H' describe both. The goals match the
// drawing: 2 hidden objects, 5 PASTRY and 4 ICE_CREAM.
const Moment covers("Chips/Covers", [] {
    Show({".........", "a..b...c.", ".........", "....*....", "rrrr.ppp.", "hrRR.pp..", ".....ii..",
          "RRR..ii..", "HRR......"},
         {{'a', Cell(BLINDS_RED, PackedState::Of({3, 2}, 2))},
          {'b', Cell(BLINDS_BLUE, PackedState::Of({3, 1}, 12))},
          {'c', Cell(BLINDS_YELLOW, PackedState::Of({1, 2}, 5))},
          {'r', Cell(RICE, 1)},
          {'R', Cell(RICE, 2)},
          {'h', Cell(RICE, 1, 0, Cell(HIDDEN_OBJECT, PackedState::Of({2, 2})))},
          {'H', Cell(RICE, 2, 0, Cell(HIDDEN_OBJECT, PackedState::Of({2, 2})))},
          {'p', Cell(PASTRY)},
          {'i', Cell(ICE_CREAM)}},
         {4, 5}, {Goal(HIDDEN_OBJECT, 2), Goal(PASTRY, 5), Goal(ICE_CREAM, 4)});
});
// Small letters stand for state 1 where a capital of the same kind stands for 0. No sign is RICE
// or CAT, so their goals of 30 and 3 need chips that aren't on the board at the start.
const Moment generators("Chips/Generators", [] {
    Show({".........", ".........", ".b....p..", ".........", "..r.*.g..", "..i......", "......x..",
          "B.I.P...h", "........."},
         {{'b', Cell(RICE_BEAR, 1)},
          {'B', Cell(RICE_BEAR)},
          {'p', Cell(PASTRY_GENERATOR, 1)},
          {'P', Cell(PASTRY_GENERATOR)},
          {'i', Cell(ICE_CREAM_BUCKET, 1)},
          {'I', Cell(ICE_CREAM_BUCKET)},
          {'r', Cell(RICE_GENERATOR)},
          {'g', Cell(PINK_GENERATOR)},
          {'x', Cell(CAT_BOX)},
          {'h', Cell(HAMSTER)}},
         {4, 4}, {Goal(RICE, 30), Goal(CAT, 3), Goal(HAMSTER, 1)});
});
// The goal of 3 is the number of mixers drawn, 'm', 'M' and 'n', which differ in state or param.
const Moment mixers("Chips/Mixers", [] {
    Show({".........", ".........", "m..b.B.M.", "....*....", ".........", "...$.$...", "n........",
          "...c...C.", "........."},
         {{'m', Cell(MIXER, 5, 3)},
          {'M', Cell(MIXER, 3)},
          {'n', Cell(MIXER, 5)},
          {'b', Cell(MIXER_BATTERY, 1)},
          {'B', Cell(MIXER_BATTERY)},
          {'$', Cell(MONEY)},
          {'c', Cell(CASHBOX, 3, PackedState::Of({2, 2}, 25))},
          {'C', Cell(CASHBOX, 5, PackedState::Of({2, 2}, 120))}},
         {4, 5}, {Goal(MIXER, 3)});
});
/// Shows the last hit of chips such as the mixer and the cake.
const Moment lastHits("Chips/LastHits", [] {
    // The mixer, the cake and the fridge begin in state 1, unlike the higher states in the moments
    // above. Signs missing from the table, such as '*' and '|', keep the meaning that BoardText
    // gives them.
    Show({".........", ".........", "..m..k...", ".........", "....*....", ".........", "..f..h...",
          "ccccc|ccc", "ccccc#ccc"},
         {{'m', Cell(MIXER, 1)},
          {'k', Cell(CAKE_COLORED, 1, 5)},
          {'f', Cell(FRIDGE, 1)},
          {'h', Cell(HAMSTER)},
          {'c', Cell(COOKIE, 2)}},
         {4, 4}, {Goal(COOKIE, 8), Goal(HAMSTER, 1)});
});
} // namespace
