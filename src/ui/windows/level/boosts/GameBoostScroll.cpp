/*
 * Cycles through booster icons by fading one in, holding it, fading it out and moving on to the
 * next. UpdateVisual plays one such turn and starts the following one from its completion handler.
 */
#include "ui/windows/level/boosts/GameBoostScroll.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "engine/core/Random.h"
#include "engine/time/ObjectTweens.h"
#include "engine/time/TweenSequence.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/framework/controls/items/UIChipView.h"

COMPONENT_FIELDS(GameBoostScroll, FIELD(_chipView), FIELD(_chipCanvasGroup), FIELD(CANVAS_FADE_TIME),
                 FIELD(CANVAS_FADE_DELAY));

void GameBoostScroll::Init(std::vector<Item*> boosts) {
    _boosts = std::move(boosts);
    _lastBoostIndex = static_cast<std::size_t>(Random::Whole(0, static_cast<int>(_boosts.size())));
    _isStopped = false;
    UpdateVisual(true);
}

void GameBoostScroll::InitWithLevelBoosts() {
    std::vector<Item*> boosts;
    for (const ItemCount& boost : Game::Settings->LevelBoosts) boosts.push_back(boost.Item());
    boosts.push_back(Game::Static->Items->BoostBox());
    std::erase(boosts, nullptr);
    Init(std::move(boosts));
}

void GameBoostScroll::Resume() {
    _isStopped = false;
    UpdateVisual(false);
}

void GameBoostScroll::UpdateVisual(bool firstTime) {
    // Resume and Init can come in the middle of a turn, whose handler would otherwise start a
    // second chain of turns.
    _turn.Kill();
    if (_boosts.empty()) return;
    _chipView->SetItem(_boosts[_lastBoostIndex]);
    // The first icon is visible at once, so with the default times it stands for 0.25 + 1.5 = 1.75
    // seconds before it fades out.
    if (firstTime) _chipCanvasGroup->alpha = 1;
    _turn = TweenSequence(this)
                .Append(FadeTween(_chipCanvasGroup.Get(), 1, CANVAS_FADE_TIME))
                .AppendPause(CANVAS_FADE_DELAY)
                .Append(FadeTween(_chipCanvasGroup.Get(), 0, CANVAS_FADE_TIME))
                .OnComplete(this, [this] {
                    // The index stays as it is after a stop, so Resume begins with the icon that
                    // faded out last.
                    if (_isStopped) return;
                    _lastBoostIndex = (_lastBoostIndex + 1) % _boosts.size();
                    UpdateVisual(false);
                });
}
