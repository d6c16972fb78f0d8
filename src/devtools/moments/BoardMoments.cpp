#include "devtools/BoardText.h"
#include "engine/core/Random.h"
#include "engine/scene/Scene.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/Engine.h"
#include "engine/ui/Moment.h"
#include "flow/LevelSequence.h"
#include "gameplay/board/ChipsContainerView.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"

// What the board looks like in its most telling moments. Each begins with the same draws, so that a picture
// of it can be taken again: ./play --shot tnt.png --at 0.7 --frames 12 --every 0.05 Board/Tnt

namespace {
/// The board has come in by then.
constexpr float StartSeconds = 0.6f;
constexpr Vector2Int NoCell{-1, -1};
constexpr int LevelOfTwoSections = 9;

/// Swaps two cells, or taps one, as the player would.
void Begin(const BoardText& board, Vector2Int from, Vector2Int to = NoCell) {
    Keep<LevelData> level = board.MakeLevel();
    LevelChipGroup colors;
    colors.Chips = {ChipType::BLUE, ChipType::GREEN, ChipType::RED, ChipType::YELLOW, ChipType::PINK};
    colors.Probability = 100;
    colors.SetCanFall(true);
    level->Groups = {colors};
    if (level->Goals.empty())
        level->Goals = {LevelGoal{static_cast<int>(ChipType::RED), 40, 0, 0},
                        LevelGoal{static_cast<int>(ChipType::YELLOW), 30, 0, 0}};
    LevelSequence* sequence = LevelSequence::Open(level);
    while (!sequence->Playfield()) Engine::Frame(); // time is counted from the level's beginning
    Random::Seed(7);
    if (from == NoCell) return;
    DelayedCall::Tied(sequence, StartSeconds, [=] {
        PlayfieldView& playfield = *sequence->Playfield();
        GridView& grid = *playfield.Grid();
        if (to == NoCell) {
            playfield.PlayerTap(grid.GetCell(from));
            playfield.OnMove(true);
        } else {
            playfield.PlayerSwap(grid.GetCell(from), grid.GetCell(to)).Then(&playfield, [&playfield] {
                playfield.OnMove(true);
            });
        }
    });
}

/// A full board without a ready match; `middle` replaces the cells of the middle row from the third on.
BoardText Full(const std::string& middle, const std::string& above = "") {
    BoardText board{.rows = {"BGRYPBGRY", "RYPBGRYPB", "GRBYRPBGR", "YPGRBYPRG", "BGRYPBGPY", "PBYGRYBRP",
                             "GRPBYGRYB", "YGBRPBYGR", "RBYPGRPBG"},
                    .incoming = {"BGRYPBGRY"}};
    board.rows[4].replace(3, middle.size(), middle);
    board.rows[3].replace(3, above.size(), above);
    return board;
}

/// Every kind of blocker, and a bomb above them that is about to fall on them.
const Moment blockers("Board/Blockers", [] {
    BoardText board = Full("Y*B");
    const auto put = [&](int x, int y, ChipType kind, int state = 0) {
        board.cells.push_back({{x, y}, CellData{static_cast<int>(kind), state}});
    };
    for (int i = 0; i < 3; ++i) put(i, 2, ChipType::COOKIE, i + 1);
    for (int i = 0; i < 5; ++i)
        put(i + 3, 2, static_cast<ChipType>(static_cast<int>(ChipType::COOKIE_BLUE) + i), i % 3 + 1);
    for (int i = 0; i < 3; ++i) put(i, 3, ChipType::ICE, i + 1), put(i, 4, ChipType::AVOCADO, i + 1);
    put(6, 3, ChipType::MILK), put(7, 3, ChipType::NUT), put(8, 3, ChipType::EGG),
        put(8, 4, ChipType::MUFFIN_MONSTER);
    put(6, 5, ChipType::CHOCOLATE_BEAR);
    for (const Vector2Int under : {Vector2Int{7, 5}, {6, 6}, {7, 6}}) board.cells.push_back({under, {}});
    for (const Vector2Int cell : {Vector2Int{0, 0}, {1, 0}, {2, 0}, {0, 1}, {2, 1}, {3, 1}, {4, 1}, {4, 0}})
        board.cells.push_back(
            {cell, CellData{1 + (cell.x + 2 * cell.y) % 5, 0, 0, static_cast<int>(ChipType::HONEY_BOTTOM), 0,
                            0, cell.x == 2 ? static_cast<int>(ChipType::HONEY_TOP) : 0}});
    Begin(board, {4, 4});
});
const Moment start("Board/Start", [] { Begin(Full("YPB"), NoCell); });
const Moment match("Board/Match", [] { Begin(Full("RYB", "YRG"), {4, 5}, {4, 4}); });
const Moment voidSwap("Board/VoidSwap", [] { Begin(Full("RYB", "YRG"), {6, 4}, {7, 4}); });
const Moment makesBomb("Board/MakesBomb", [] { Begin(Full("GGPG", "YBG"), {5, 5}, {5, 4}); });
const Moment line("Board/LineBomb", [] { Begin(Full("Y-B"), {4, 4}); });
const Moment tnt("Board/Tnt", [] { Begin(Full("Y*B"), {4, 4}); });
const Moment propeller("Board/Propeller", [] { Begin(Full("Y+B"), {4, 4}); });
const Moment ball("Board/LightBall", [] { Begin(Full("Y@R"), {4, 4}, {5, 4}); });
const Moment twoLines("Board/TwoLineBombs", [] { Begin(Full("Y-|"), {4, 4}, {5, 4}); });
const Moment lineAndTnt("Board/LineBombAndTnt", [] { Begin(Full("Y-*"), {4, 4}, {5, 4}); });
const Moment twoTnt("Board/TwoTnt", [] { Begin(Full("Y**"), {4, 4}, {5, 4}); });
const Moment ballAndTnt("Board/LightBallAndTnt", [] { Begin(Full("Y@*"), {4, 4}, {5, 4}); });
const Moment twoBalls("Board/TwoLightBalls", [] { Begin(Full("Y@@"), {4, 4}, {5, 4}); });
const Moment propellerAndTnt("Board/PropellerAndTnt", [] { Begin(Full("Y+*"), {4, 4}, {5, 4}); });
const Moment hint("Board/Hint", [] { Begin(Full("RYB", "YRG"), NoCell); });
const Moment shuffle("Board/Shuffle", [] {
    Begin(Full("YPB"), NoCell);
    DelayedCall::Tied(Scene::First<LevelSequence>(), StartSeconds,
                      [] { Scene::First<PlayfieldView>()->ChipsContainer()->Shuffle(); });
});
/// The goals of the upper section are reached: its cloth is put away, and the board moves on.
const Moment nextSection("Board/NextSection", [] {
    LevelSequence* sequence = LevelSequence::Open(LevelOfTwoSections);
    while (!sequence->Playfield()) Engine::Frame();
    Random::Seed(7);
    DelayedCall::Tied(sequence, StartSeconds, [sequence] {
        PlayfieldView& playfield = *sequence->Playfield();
        for (const GameGoal* goal : playfield.Stats()->GetGoalsForGrid(playfield.CurrentGridIndex()))
            playfield.CountCollected(goal->ChipType, goal->CountLeft());
        playfield.OnMove(false);
    });
});
const Moment twoPropellers("Board/TwoPropellers", [] { Begin(Full("Y++"), {4, 4}, {5, 4}); });
} // namespace
