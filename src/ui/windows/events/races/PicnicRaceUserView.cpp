/*
 * Turns scores into clips of a skewer animation: the score is scaled to a number of pieces, and
 * that number picks the clip by name. StageRaceLane decides when a figure stands, rises or falls.
 */
#include "ui/windows/events/races/PicnicRaceUserView.h"

#include "events/races/UserEventMidnightRace.h"
#include "foundation/AbstractAnimationController.h"
#include "foundation/Format.h"

COMPONENT_FIELDS(PicnicRaceUserView, FIELD(_stickAnimation), FIELD(_pieces));

void PicnicRaceUserView::Init(UserEventMidnightRace* race) {
    StageRaceLane::Init(race);
    Object* stick = _stickAnimation->Owner();
    stick->SetScale(stick->Parent()->Size().y / STICK_SIZE);
}

// With 10 wins needed and 5 pieces, score 7 gives 7 * 5 / 10 = 3. If 3 wins are needed, the
// divisor stays 5, so each win adds one piece.
int PicnicRaceUserView::PiecesAt(int value) const {
    return value * _pieces / std::max(_race->NeedScores, _pieces);
}

void PicnicRaceUserView::ShowFigure(bool isOwn) {
    // This drops the crown skin too; ShowLeader must follow to restore it and apply the skins.
    _stickAnimation->ClearSkin();
    _stickAnimation->AddSkin(isOwn ? MY_SKIN : OTHER_SKIN);
}

void PicnicRaceUserView::ShowLeader(bool leads) {
    leads ? _stickAnimation->AddSkin(COIN_SKIN) : _stickAnimation->RemoveSkin(COIN_SKIN);
    _stickAnimation->UpdateSkin();
}

void PicnicRaceUserView::StandAt(int value) {
    _stickAnimation->Play(value < 0 ? FAIL : Format("st_{}", PiecesAt(value)), true);
}

Promise<> PicnicRaceUserView::RiseTo(int value) {
    const int before = PiecesAt(value - 1), after = PiecesAt(value);
    if (before == after) return Promise<>::Resolved();
    return _stickAnimation->PlaySequence({Format("st_{}-{}", before, after), Format("st_{}", after)}, true);
}

Promise<> PicnicRaceUserView::FallFrom(int value) {
    return _stickAnimation->PlaySequence({Format("st_{}-{}", PiecesAt(value), FAIL), FAIL}, true);
}
