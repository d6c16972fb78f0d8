#pragma once

#include "gameplay/chips/ChipBaseView.h"

/// What a bomb of a higher level sends out: flies to a cell drawn at random and hits it. It never lies on the
/// board.
class ChipBombFragmentView : public ChipBaseView {
    COMPONENT(ChipBombFragmentView, ChipBaseView)
public:
    /// The state is the level of the bomb.
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    /// Launches it. Resolved when it has hit.
    Promise<> Collect(const CombinationPtr& combination) override;
    int SortDefault() const override { return 200; }

protected:
    void PlayAppearSound() override;
    void PlayCollectSound() override;

private:
    CellView* GetTarget() const;

    int _level = 0;
};
