// The counter of moves above the board. In a level against the clock it shows the time.

#include "config/SoundManager.h"
#include "config/levels/LevelData.h"
#include "core/Game.h"
#include "core/TextFormatting.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gameplay/level/GameStats.h"
#include "ui/hud/level/InGameHUD.h"

namespace {
constexpr int TightMoves = 5;
constexpr float BlinkAlpha = 0.4f, BlinkSeconds = 0.4f;
} // namespace

void InGameHUD::ShowMoves(const GameStats& stats) {
    // In a level against the clock, the same counter holds the remaining time.
    const int moves = stats.Moves;
    // At 5 the counter turns to the warning colour, at 6 it doesn't yet. A won level keeps the
    // normal colour however few moves remain.
    const bool isTight = moves <= TightMoves && stats.Result != GameResult::WIN;
    _movesCount->Set(std::to_string(moves));
    Color::Parse(isTight ? "tomato" : "ink", _movesCount->color);
    _bounce.Kill();
    _bounce = ScaleTween(_movesCount->Owner(), 1, 0.3f).From(Vector3(1.25f, 1.25f, 1)).Ease(Easing::OutBack);
    if (!stats.LevelData->TimeLevel) return;

    _time->Set(TextFormatting::GetNumericTime(moves, false, true));
    // The blinking runs endlessly, so later ticks must not start it, or its sound, a second time.
    if (!isTight || _blinkTween.Active()) return;
    _blinkTween = FadeTween(_timeRedBlinking.Get(), BlinkAlpha, BlinkSeconds).BackAndForth(Tween::Endless);
    if (Game::Sound) Game::Sound->PlaySoundTimerLoopStart();
}

void InGameHUD::StopBlinking() {
    _blinkTween.Kill();
    // Killing the tween leaves the alpha wherever the blinking had brought it, so it is cleared by
    // hand.
    _timeRedBlinking->color.a = 0;
    if (Game::Sound) Game::Sound->PlaySoundTimerLoopStop();
}
