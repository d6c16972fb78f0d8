/*
 * Plays a level by chance, as an impatient player might. FollowLevel stores the current attempt,
 * which PlayOn reads later, and decides by dice whether this level is played to its end. Play lets
 * the board come to rest, then makes a move or cuts the level short. A move can be a hinted one, a
 * random swipe or the use of a booster, and each choice is noted in the walk's diary.
 */
#include "devtools/wander/BoardFingers.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "devtools/DebugPanel.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Scene.h"
#include "foundation/Format.h"
#include "gameplay/board/GridView.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/level/boosts/BoostUseScreen.h"
#include "ui/windows/level/boosts/GameBoostButton.h"

namespace {
constexpr int LevelsPerPlayedOut = 2;
constexpr int MostFramesOfCascade = 3600;
constexpr int MostVainMoves = 8;
constexpr double LongestCountdown = 10; ///< limit for the countdown before a bonus level, in seconds

Vector2 PixelOf(const CellView& cell) {
    return Camera::Main().WorldToScreen(cell.Owner()->Position());
}
} // namespace

bool BoardFingers::FollowLevel() {
    GameStats* attempt = Game::PlayField ? Game::PlayField->Stats() : nullptr;
    if (!attempt) return false;
    // A different attempt resets the state of the level, while the totals for the report go on.
    if (std::exchange(_attempt, attempt) != attempt) {
        _playsItOut = _walk.dice.OneIn(LevelsPerPlayedOut);
        _wasCutShort = _isOver = false;
        _vainMoves = 0;
    }
    if (!Game::PlayField->IsFinished() || !(attempt->IsWin() || attempt->IsMovesOut())) return false;
    // A level that goes on with bought moves is counted only once.
    if (std::exchange(_isOver, true)) return false;
    // A level counts either as cut short or as played out. A win forced by CutShort adds to the
    // first number and leaves the number of wins alone.
    ++(_wasCutShort ? _cutShort : _playedOut);
    _won += !_wasCutShort && attempt->IsWin();
    _boostersUsed += static_cast<int>(attempt->LevelBoosts.size());
    return true;
}

bool BoardFingers::IsBoardWaiting() {
    const PlayfieldView* board = Game::PlayField;
    if (!board || !board->Started() || board->IsFinished() || Game::Locker->IsLocked) return false;
    return Game::Windows->OpenedWindowsCount() == 0 && !board->IsLessonRunning();
}

void BoardFingers::Play(bool isInHurry) {
    Dice& dice = _walk.dice;
    // One time in five, the swipe comes while pieces are still moving, to try input in the middle
    // of a cascade.
    if (!Game::PlayField->IsAllActionsComplete() && dice.OneIn(5)) return SwipeAnywhere();
    for (int left = MostFramesOfCascade; IsBoardWaiting() && !Game::PlayField->IsAllActionsComplete();
         --left) {
        if (left == 0) _walk.Fail("The board doesn't come to rest");
        _walk.Frames(1);
    }
    // The cascade may have ended the level or opened a window.
    if (!IsBoardWaiting()) return;
    // Outside a hurry, a step cuts the level short one time in 8, and half of these cuts are wins.
    // In a hurry, it is every second step, and 7 of 8 are wins.
    if (_playsItOut || !dice.OneIn(isInHurry ? 2 : 8)) return PlayOn();
    CutShort(!dice.OneIn(isInHurry ? 8 : 2));
}

void BoardFingers::PlayOn() {
    if (Scene::First<BoostUseScreen>()) return AimBooster();
    // If no booster can be chosen, the step goes on to a swipe or a move.
    if (_walk.dice.OneIn(10) && ChooseBooster()) return;
    if (_walk.dice.OneIn(6)) return SwipeAnywhere();
    _walk.diary.NoteTap("move");
    const int movesBefore = _attempt->Moves;
    Hand::MoveNow();
    // A move is vain only if the board is at rest, still waits for input and has used up no move.
    // A board that is still busy resets the count.
    const bool isVain =
        IsBoardWaiting() && Game::PlayField->IsAllActionsComplete() && _attempt->Moves == movesBefore;
    _vainMoves = isVain ? _vainMoves + 1 : 0;
    if (_vainMoves == 1) _vainSince = _walk.Seconds();
    // Both limits must be passed, because the board may refuse moves during a countdown: nine vain
    // moves within 3 seconds are no failure yet.
    if (_vainMoves > MostVainMoves && _walk.Seconds() > _vainSince + LongestCountdown)
        _walk.Fail("The board takes no move");
}

/// Wins the level or uses up its moves, as the buttons of the debug panel do.
void BoardFingers::CutShort(bool wins) {
    _walk.diary.Note(wins ? "win the level" : "run out of moves");
    _wasCutShort = true;
    wins ? DebugPanel::WinLevel() : DebugPanel::OnLose();
}

const CellView& BoardFingers::AnyCell() {
    return *_walk.dice.OneOf(Game::PlayField->Grid()->Cells());
}

/// Swipes from a random cell in a random direction, or taps the cell.
void BoardFingers::SwipeAnywhere() {
    const CellView& from = AnyCell();
    // The last choice, no direction at all, stands for a tap.
    const Vector2Int way = _walk.dice.OneOf<Vector2Int>({{1, 0}, {-1, 0}, {0, 1}, {0, -1}, {0, 0}});
    _walk.diary.NoteTap(Format("swipe from cell {}, {} by {}, {}", from.X(), from.Y(), way.x, way.y));
    const Vector2 middle = PixelOf(from);
    // The point one unit beside the cell gives its size on the screen. If the two points are 80
    // pixels apart, the size is 80 by 80.
    const Vector2 beside = Camera::Main().WorldToScreen(from.Owner()->ToWorld(Vector3(1, 0)));
    const Vector2 size = Vector2(1, 1) * (beside - middle).Length();
    _walk.Touch(way == Vector2Int() ? _walk.finger.Tap(middle, size) : _walk.finger.Swipe(middle, size, way));
}

bool BoardFingers::ChooseBooster() {
    const std::vector<GameBoostButton*> buttons = Scene::All<GameBoostButton>();
    if (buttons.empty()) return false;
    const Object& button = *_walk.dice.OneOf(buttons)->Owner();
    const std::optional<Vector2> point = Hand::PointOn(button);
    if (!point) return false;
    _walk.diary.NoteTap("choose the booster " + button.Name());
    _walk.Tap(*point);
    return true;
}

/// Uses the chosen booster. Sometimes taps a booster's button instead, which puts the chosen one back.
void BoardFingers::AimBooster() {
    if (_walk.dice.OneIn(8) && ChooseBooster()) return;
    const std::vector<Object*> useButtons = Hand::FindAll("BoostUseScreen/BtnUse");
    const Vector2 cell = PixelOf(AnyCell());
    // If the screen has a use button that can be touched, it is tapped; otherwise, the booster
    // goes to a random cell.
    const Vector2 point = useButtons.empty() ? cell : Hand::PointOn(*useButtons[0]).value_or(cell);
    _walk.diary.NoteTap("aim the booster");
    _walk.Tap(point);
}

std::string BoardFingers::Report() const {
    return Format("Levels: {} played to their end, {} of them won; {} cut short; {} boosters used.\n",
                  _playedOut, _won, _cutShort, _boostersUsed);
}
