#include "devtools/BotPlayfieldView.h"

#include "gameplay/board/GamePlayConst.h"
#include "gameplay/level/GameStats.h"

COMPONENT_FIELDS(BotPlayfieldView);

void BotPlayfieldView::CheckGoals() {
    // A bonus level is played to its last move, whatever is left on the board.
    if (!Stats()->IsBonusLevel())
        PlayfieldView::CheckGoals();
    else if (!IsFinished() && Stats()->IsMovesOut())
        Finish(true);
}

Promise<> BotPlayfieldView::OnCurrentGridIndexChange(int index) {
    const Promise<> changed = PlayfieldView::OnCurrentGridIndexChange(index);
    if (GamePlayConst::IsForceAnimation()) OnGridChanged.Raise();
    co_await changed;
}
