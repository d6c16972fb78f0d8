// The functions of the class Hand that play levels.

#include "core/Game.h"
#include "devtools/hand/Hand.h"

#include "config/levels/LevelData.h"
#include "core/Locker.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "gameplay/board/CellView.h"
#include "gameplay/board/CombinationCandidate.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/board/GridView.h"
#include "gameplay/bot/GameBot.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/level/BonusLevel321Effect.h"
#include "ui/windows/events/cups/ChiefLeagueEnterWindow.h"
#include "ui/windows/level/boosts/BoostUseScreen.h"
#include "ui/windows/level/lessons/LevelTutorScreen.h"
#include "ui/windows/level/lose/LooseLevelScreen.h"
#include "ui/windows/level/moves/TryAgainWindow.h"

namespace {
// Keeps WinLevel and RunOutOfMoves from playing forever when a level doesn't end.
constexpr int MostMoves = 400;
constexpr int MostWarnings = 20; ///< `LoseLevel` fails if so many taps don't close TryAgainWindow

Vector2 PixelOf(const CellView& cell) {
    return Camera::Main().WorldToScreen(cell.Owner()->Position());
}

bool IsPlaying() {
    return Game::PlayField && Game::CurrentLevelReactive && !Game::PlayField->IsFinished();
}

/// The first component T on HudTopLayerNotSafe, such as a lesson or a countdown; null if there is none.
template <class T>
T* OverBoard() {
    return Game::HUD ? Game::HUD->HudTopLayerNotSafe()->FirstBelow<T>() : nullptr;
}

// Returns two cells for a swipe, the same cell twice for a tap, and nothing if the step names no
// cells or all of its cells are empty.
std::optional<std::pair<CellView*, CellView*>> CellsToTouch(const LocationTutorData& step) {
    if (!step.InterTiles() || step.InterTiles()->Positions.empty()) return {};
    const auto& [cells, mode] = *step.InterTiles();
    GridView* grid = Game::PlayField->Grid();
    if (mode == InteractionTilesMode::Move) return {{grid->GetCell(cells[0]), grid->GetCell(cells.at(1))}};
    if (mode != InteractionTilesMode::MoveRange) {
        const auto isAnswer = [grid](const auto& place) {
            const CellView* cell = grid->GetCell(place);
            return cell && !cell->IsEmpty();
        };
        const auto answer = std::ranges::find_if(cells, isAnswer);
        if (answer == cells.end()) return {};
        return {{grid->GetCell(*answer), grid->GetCell(*answer)}};
    }
    const auto isInRange = [&](const CellView* cell) {
        // The product is 0 or negative just when the value lies between a and b, whichever of them
        // is greater. For a = 5 and b = 2, the value 3 gives -2 * 1 = -2 and is inside; 6 gives 1
        // * 4 = 4 and is outside.
        const auto isBetween = [](int value, int a, int b) { return (value - a) * (value - b) <= 0; };
        return cell && isBetween(cell->Position().x, cells[0].x, cells.at(1).x) &&
               isBetween(cell->Position().y, cells[0].y, cells[1].y);
    };
    // The two positions are opposite corners of a rectangle. Any possible move will do if both of
    // its cells are inside.
    for (const CombinationPtr& move : Game::PlayField->CombinationFinder()->GetAllPossibleCombinations(grid))
        if (isInRange(move->FromCell) && isInRange(move->ToCell)) return {{move->FromCell, move->ToCell}};
    throw HandError("The lesson asks for a move where there is none");
}
} // namespace

void Hand::EnterLevel() {
    // If a level is already there, the menu is skipped and only the wait and the lesson remain.
    if (!Game::CurrentLevelReactive && !Game::PlayField) {
        if (Game::Windows->OpenedWindowsCount() == 0) Tap("BtnPlay");
        // When all of the café's tasks are done, the play button may open the league's window.
        if (Game::Windows->GetOpenWindow<ChiefLeagueEnterWindow>()) {
            Tap("ChiefLeagueEnterWindow/EnterButton");
            ReachMenu();
            Tap("BtnPlay");
        }
        FollowTutorial();
        // After a loss the next level starts from LooseLevelScreen. That window is also why the
        // first tap on the play button happens only when no window is open.
        Tap(Game::Windows->GetOpenWindow<LooseLevelScreen>() ? "LooseLevelScreen/BtnContinue" : "BtnPlay");
    }
    const std::string decline = "InterstitialBoostShowAdWindow/CloseButton";
    // Waits for whichever comes first, the level or the window to decline, because waiting for the
    // level alone could end in a timeout behind that window.
    WaitUntil("the level", [&] { return IsPlaying() || (ReadyWindow() && CanTap(decline)); });
    if (!IsPlaying()) Tap(decline);
    WaitUntil("the level", [] { return IsPlaying(); });
    FollowLesson();
}

void Hand::FollowLesson() {
    // Each turn handles one lesson screen. WaitForTurn returns either with the next screen or with
    // a board at rest, and the loop ends when there is no screen.
    for (WaitForTurn(); const Ref<LevelTutorScreen> screen = OverBoard<LevelTutorScreen>(); WaitForTurn()) {
        Wait(0.7); // touches are locked for a moment when a step begins
        // The screen may have gone during the wait, and TryLessonStep needs one.
        if (!screen) continue;
        TryLessonStep();
        WaitUntil("the lesson to go on", [&] { return !screen; });
        if (const auto* booster = Scene::First<BoostUseScreen>(); booster && booster->HasButton())
            Tap("BoostUseScreen/BtnUse");
    }
}

// May be called only while a LevelTutorScreen is shown. Cells on the board come first, then a
// panel with a button; a step with neither gets a tap in the middle of the screen.
void Hand::TryLessonStep() {
    const LocationTutorData& step = OverBoard<LevelTutorScreen>()->Step();
    const Canvas* panel = step.ClickPanel() ? LevelTutorScreen::GetPanel(*step.ClickPanel()) : nullptr;
    if (const auto cells = CellsToTouch(step))
        Stroke(PixelOf(*cells->first), PixelOf(*cells->second), cells->first == cells->second ? 0 : 0.1);
    else if (panel && panel->Get<BasicButton>())
        TapNow(*panel->Owner());
    else
        TapAt();
}

// Also returns when the level is over or a lesson screen appears, so callers must check which case
// they have.
void Hand::WaitForTurn() {
    int framesAtRest = 0;
    WaitUntil(
        "the board to come to rest",
        [&] {
            if (!IsPlaying() || OverBoard<LevelTutorScreen>()) return true;
            const PlayfieldView& board = *Game::PlayField;
            const bool isAtRest = board.Started() && board.IsAllActionsComplete() &&
                                  !Game::Locker->IsLocked && !OverBoard<BonusLevel321Effect>();
            // One busy check starts the count again. The board must be found at rest 4 times in a
            // row, or 121 times while a lesson is running.
            framesAtRest = isAtRest ? framesAtRest + 1 : 0;
            return framesAtRest > (board.IsLessonRunning() ? 120 : 3); // the lesson's next step may come late
        },
        90);
}

void Hand::Move() {
    FollowLesson();
    // The lesson's steps may have ended the level.
    if (!IsPlaying()) return;
    MoveNow();
    WaitForTurn();
}

void Hand::MoveNow() {
    const auto best = Make<GameBot>(Game::PlayField)->GetBestMoveCandidate().Get();
    // The bot never moves a chip into a cell without a chip, but that may be the only possible move.
    const std::optional<CombinationCandidate> move =
        best ? *best : Game::PlayField->CombinationFinder()->GetCandidate(Game::PlayField->Grid());
    if (!move) return;
    // A candidate may have just one cell. Both ends are then the same, and the stroke becomes a
    // tap.
    const CellView* from = move->Cell1 ? move->Cell1 : move->Cell2;
    const CellView* to = move->Cell2 ? move->Cell2 : move->Cell1;
    // A swipe has to start on a chip, so an empty first cell trades places with the other one.
    if (!from->Chip()) std::swap(from, to);
    Stroke(PixelOf(*from), PixelOf(*to), from == to ? 0 : 0.05);
}

void Hand::WinLevel() {
    // Holds on to the stats, because the loop reads them after moves that may remove the board.
    const Keep<GameStats> stats = Game::PlayField->Stats();
    for (int moves = 0; IsPlaying() && !stats->AllGoalsCompleted(); ++moves) {
        if (moves == MostMoves) throw HandError("The level can't be won");
        // Tops up before the move, so that the level isn't lost halfway: with 2 moves left, the
        // player gets 12. In a level with TimeLevel set, this happens below 60.
        if (!stats->IsBonusLevel() && stats->Moves < (stats->LevelData->TimeLevel ? 60 : 3))
            stats->Moves = stats->Moves + 10;
        Move();
    }
    // If the board is already gone, the Ref is null and the wait ends at once.
    const Ref<PlayfieldView> board = Game::PlayField;
    WaitUntil("the end of the level", [&] { return !board || ReadyWindow(); }, 180);
}

void Hand::RunOutOfMoves() {
    FollowLesson();
    const Keep<GameStats> stats = Game::PlayField->Stats();
    // Set after the lesson, whose steps may themselves use up moves.
    stats->Moves = 1;
    for (int moves = 0; IsPlaying() && moves < MostMoves; ++moves) Move();
    // The loop also ends after a win or after MostMoves, so the outcome must be checked here.
    if (!stats->IsMovesOut() || stats->IsWin()) throw HandError("The level was not lost");
}

void Hand::LoseLevel() {
    // The moves may have run out before this call; then only the windows are left to handle.
    if (IsPlaying()) RunOutOfMoves();
    const Ref<TryAgainWindow> window = WaitFor<TryAgainWindow>();
    // One tap may not be enough to close the window, so it is tapped until it is closing or gone.
    for (int warning = 0; window && !window->IsClosing(); ++warning) {
        if (warning == MostWarnings) throw HandError("The level can't be given up");
        Tap("TryAgainWindow/CloseBtn");
    }
    WaitUntil("the window after a loss", [] { return ReadyWindow() != nullptr; });
}

void Hand::PlayLevel() {
    EnterLevel();
    WinLevel();
    ReachMenu();
}
