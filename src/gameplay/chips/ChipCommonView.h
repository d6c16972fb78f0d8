#pragma once

#include "gameplay/chips/ChipBaseView.h"

/// The base class of the chips that can be matched by their colour.
class ChipColoredView : public ChipBaseView {
    COMPONENT(ChipColoredView, ChipBaseView)
public:
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    ChipColor Color() const { return MatchColor(); }
    /// Hits the chip, and also the chip in the layer below it.
    Promise<> Collect(const CombinationPtr& combination) override;

protected:
    bool AffectNearCellsOnCollect() const override { return true; }
};

/// A plain chip of one of the five colours.
class ChipCommonView : public ChipColoredView {
    COMPONENT(ChipCommonView, ChipColoredView)
public:
    /// Changes the colour, and with it the chip's kind. A chip whose colour hasn't been chosen yet is
    /// UNDEFINED, and matches nothing.
    void ChangeColor(ChipColor color);

protected:
    void OnTaken() override;
    Promise<> CollectAnimation(const CombinationPtr& combination) override;
};
