/*
 * Turns the number of moves left into the cook's animation and slides her in and out of view. Each
 * change of the count picks a mood, and Feel starts its clips unless that mood is already playing.
 */
#include "ui/hud/level/CookView.h"

#include "core/Util.h"
#include "engine/time/ObjectTweens.h"
#include "foundation/AbstractAnimationController.h"
#include "foundation/AnimationControllerFactory.h"
#include "gameplay/board/GamePlayConst.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"

COMPONENT_FIELDS(CookView);

namespace {
constexpr int FewMoves = 3;
constexpr float MixSeconds = 0.2f;
constexpr float HiddenY = -700, HideSeconds = 0.3f;
} // namespace

AbstractAnimationController* CookView::Figure() const {
    return AnimationControllerFactory::CreateAnimationController(Owner());
}

void CookView::Init(PlayfieldView* playfieldView) {
    // Comes before the early return, so Init with null just stops listening.
    _moves.End();
    if (!playfieldView || GamePlayConst::IsHeadless()) return;
    Observable<int>& moves = playfieldView->Stats()->Moves;
    // Set before subscribing, so the starting count doesn't pass for added moves.
    _lastMoves = moves;
    _moves = moves.Subscribe(this, [this](int left) { OnMoves(left); }).Tie(playfieldView);
}

void CookView::OnMoves(int moves) {
    // Going from 2 to 7 moves makes her happy, and then 6 makes her idle. Going from 1 to 3 leaves
    // her shocked, because the low count is tested first.
    const bool wereAdded = moves > std::exchange(_lastMoves, moves);
    if (moves == 0)
        Sad();
    else if (moves <= FewMoves)
        Shoked();
    else if (wereAdded)
        Happy();
    else
        Idle();
}

void CookView::Feel(Clips clips, const Clips& unlessPlaying) {
    if (!Util::Has(unlessPlaying, Figure()->CurrentPlayingAnimation()))
        Figure()->PlaySequence(std::move(clips), true);
}

void CookView::Show() {
    Figure()->DefaultMixDuration = MixSeconds;
    // Remembered only once, since after Hide the current position is the lowered one.
    if (!_basePosition) _basePosition = Owner()->LocalPosition();
    _ducking.Kill();
    Owner()->SetLocalPosition(*_basePosition);
}

Promise<> CookView::Hide() {
    _ducking = LocalMoveTween(Owner(), {0, HiddenY}, HideSeconds).OnlyY().Ease(Easing::InQuad);
    return _ducking.Ending().EitherWay();
}
