/*
 * Adds to a chip what bombs share: the upgrade level in their look, the clips of their appearance,
 * and the fragments that higher levels send out.
 */
#include "gameplay/chips/ChipBombAbstractView.h"

#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/PlayfieldView.h"

COMPONENT_FIELDS(ChipBombAbstractView);

void ChipBombAbstractView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state,
                                int param) {
    ChipBaseView::Init(playfieldView, grid, type, state, param);
    if (!GamePlayConst::IsHeadless()) Look().ShowLevel(Level());
}

Promise<> ChipBombAbstractView::Collect(const CombinationPtr& combination) {
    // Comes before the base call, which may destroy the chip's object.
    Look().ShowLevel(1);
    return ChipBaseView::Collect(combination);
}

Promise<> ChipBombAbstractView::Appear() {
    ChipBaseView::Appear();
    return PlayClip("appear").Then(this, [this] { PlayClip("idle", true); });
}

int ChipBombAbstractView::Level() const {
    return Playfield()->HasUpgradedBombs() ? LevelOf(Type()) : 1;
}

// Level 2 sends one fragment, level 3 sends three, and other levels none. Each is placed before
// `Collect` launches it from there; nothing waits for the flights, so they overlap.
void ChipBombAbstractView::CreateFragments(Vector2Int position, int level) {
    const int count = level == 2 ? 1 : level == 3 ? 3 : 0;
    for (int i = 0; i < count; ++i) {
        ChipBaseView* fragment = Playfield()->Factory()->Create(Grid(), ChipType::BOMB_FRAGMENT, level);
        fragment->SetPosition(position);
        fragment->Collect(nullptr);
    }
}
