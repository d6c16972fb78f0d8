/*
 * Plays the arrow's opening and idle animations and, if wanted, swings its graphic endlessly.
 */
#include "ui/hud/tutorials/TutorArrow.h"

#include "foundation/AbstractAnimationController.h"

COMPONENT_FIELDS(TutorArrow, FIELD(_arrowGraphic));

Promise<> TutorArrow::ShowArrow() {
    _arrowGraphic->Owner()->SetActive(true);
    return _arrowGraphic->PlaySequence({"open", "Idle"}, true);
}

Promise<> TutorArrow::ShowArrowIntensive() {
    co_await ShowArrow();
    // The arrow may have been destroyed while its opening animation played.
    if (!_arrowGraphic) co_return;
    // Moves the graphic and not the arrow itself, whose position UniversalTutorScreen sets
    // continually.
    _intensiveTween = LocalMoveTween(_arrowGraphic->Owner(), {0, -INTENSIVE_DELTA}, INTENSIVE_DURATION)
                          .Relative()
                          .BackAndForth(Tween::Endless);
}

void TutorArrow::Stop() {
    _intensiveTween.Kill();
    _arrowGraphic->Owner()->SetActive(false);
}
