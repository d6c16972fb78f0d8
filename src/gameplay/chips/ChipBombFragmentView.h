#pragma once

#include "gameplay/chips/ChipBaseView.h"

/// A fragment of an upgraded bomb. It flies to a random cell and hits it, but never lies in a cell itself.
class ChipBombFragmentView : public ChipBaseView {
    COMPONENT(ChipBombFragmentView, ChipBaseView)
public:
    /// Sets up the fragment. `state` is the level of the bomb that it comes from.
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    /// Lets the fragment fly to a random cell and hit it. Resolved after the hit.
    Promise<> Collect(const CombinationPtr& combination) override;
    int SortDefault() const override { return 200; }

protected:
    void PlayAppearSound() override;
    void PlayCollectSound() override;

private:
    CellView* GetTarget() const;

    int _level = 0;
};
