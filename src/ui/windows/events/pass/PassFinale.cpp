/*
 * Answers `LevelScreens::ShowPassProgress` with a promise that is resolved at once if
 * `EarnsPoints` says no. Otherwise `Play` makes the bar from a template, lets `FlyMoves` send a
 * trail to it, and removes the bar when it is filled. The bar is used only through
 * `PassProgressBar`, so this code doesn't depend on a certain kind of pass bar.
 */
#include "config/SoundManager.h"
#include "core/Game.h"
#include "engine/time/ObjectTweens.h"
#include "engine/time/TweenSequence.h"
#include "events/passes/GlobalPasses.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/LevelScreens.h"
#include "gameplay/level/PlayfieldView.h"
#include "ui/hud/HUDController.h"
#include "ui/windows/events/pass/PassProgressBar.h"

// After a won level, the moves that are left fly into the progress bar of the café pass. This animation
// doesn't change the pass itself.

namespace {
constexpr const char *BarTemplate = "Pass/FinaleBar", *TrailTemplate = "Pass/MovesTrail";
constexpr Vector3 BarPlace{0, -2.9f, 0}; ///< below the banner that tells of the won level
constexpr float GrowSeconds = 0.3f;

bool EarnsPoints(const UserPassBase* pass, int movesLeft) {
    // The check of `Game::PlayField` also protects the line below, which reads the level's
    // statistics from it.
    if (!pass || !pass->IsActive() || pass->IsTotalCompleted() || movesLeft < 1 || !Game::PlayField)
        return false;
    const GameStats& stats = *Game::PlayField->Stats();
    return !stats.IsBonusLevel() && !stats.IsTest;
}

Promise<> FlyMoves(Vector3 to) {
    if (Game::Sound) Game::Sound->PlaySoundFlySuperboom();
    const Ref<Object> trail = Template(TrailTemplate).Make(Game::HUD->HudTopLayer());
    trail->SetPosition(LevelScreens::MovesPosition());
    // The trail grows and shrinks back in two runs of 0.25 seconds, which match the 0.5 seconds of
    // the flight. Then it vanishes within 0.2 seconds at the landing point.
    co_await TweenSequence(trail)
        .Append(MoveTween(trail, to, 0.5f))
        .Insert(0, ScaleTween(trail, 1.5f, 0.25f).BackAndForth(2))
        .Append(ScaleTween(trail, 0, 0.2f))
        .Ease(Easing::InSine)
        .Ending();
    trail->Destroy();
}

Promise<> Play(Keep<UserPassBase> pass, int movesLeft) {
    co_await DelayedCall::Wait(0.5f, Game::PlayField);
    const Ref<Object> panel = Template(BarTemplate).Make(Game::HUD->HudTopLayer());
    auto* bar = panel->FirstBelow<PassProgressBar>();
    bar->Init(pass);
    panel->SetPosition(BarPlace);
    const Vector3 landing = bar->DropPosition(); // measured now, because the panel then grows from 0
    ScaleTween(panel, 1, GrowSeconds).From(Vector3()).Ease(Easing::OutBack);

    // Each move that is left counts as one point. The flight serves as the bar's delay, so the bar
    // starts to fill only when the trail has arrived.
    co_await bar->AnimateProgress(movesLeft, FlyMoves(landing)).EitherWay();
    co_await DelayedCall::Wait(0.3f, panel);
    co_await ScaleTween(panel, 0, GrowSeconds).Ease(Easing::InBack).Ending();
    panel->Destroy();
}

const bool KNOWN = LevelScreens::ShowPassProgress.Answer([](int movesLeft) {
    UserPassCafe* pass = GlobalPasses::CurrentCafe();
    // `EarnsPoints` also turns down a null pass. The HUD is checked here because `Play` and
    // `FlyMoves` put their objects into its top layer.
    return Game::HUD && EarnsPoints(pass, movesLeft) ? Play(pass, movesLeft) : Promise<>::Resolved();
});
} // namespace
