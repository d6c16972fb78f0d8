#pragma once

#include "gameplay/chips/ChipBaseView.h"

/// A chip with a colour, the only kind that takes part in matches.
class ChipColoredView : public ChipBaseView {
    COMPONENT(ChipColoredView, ChipBaseView)
public:
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    ChipColor Color() const { return MatchColor(); }
    /// Also hits what lies under it.
    Promise<> Collect(const CombinationPtr& combination) override;

protected:
    bool AffectNearCellsOnCollect() const override { return true; }
};

/// The plain colour chip.
class ChipCommonView : public ChipColoredView {
    COMPONENT(ChipCommonView, ChipColoredView)
public:
    /// The colour is its kind too. UNDEFINED matches nothing: a chip whose colour is still to be drawn.
    void ChangeColor(ChipColor color);

protected:
    void OnTaken() override;
    Promise<> CollectAnimation(const CombinationPtr& combination) override;
};
