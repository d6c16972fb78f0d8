#pragma once

#include "gameplay/chips/ChipBombAbstractView.h"

/// A bomb that takes the chips of one colour: that of the chip it was swapped with, or else the most frequent
/// one. Swapped with a bomb of another kind, it first turns these chips into bombs of that kind.
class ChipLightball : public ChipBombAbstractView {
    COMPONENT(ChipLightball, ChipBombAbstractView)
public:
    ChipColor RemoveColor = ChipColor::UNDEFINED;
    /// The kind of bomb into which the light ball turns the chips. VERTICAL_BOMB stands for line bombs of
    /// both directions. UNDEFINED if the light ball only takes the chips.
    ChipType ChangeToType = ChipType::UNDEFINED;

    Promise<> Collect(const CombinationPtr& combination) override;
    int SortOnCollect() const override { return 500; }

protected:
    Promise<> GetFreeCellPromiseOnCollect() override { return _freeCellPromise; }
    Promise<> CollectAnimation(const CombinationPtr& combination) override;

private:
    /// A chip at which the light ball has sent a ray, or the bomb that was made from this chip.
    struct Selected {
        Ref<CellView> cell;
        Ref<ChipBaseView> chip;
    };

    void ChooseByPartner(const Combination& combination);
    ChipColor GetMaxColor() const;
    Promise<> Shine();
    Promise<> SelectChips();
    bool SelectChip();
    void TakeSelected();
    void Convert(Selected& selected);

    std::vector<std::shared_ptr<Selected>> _selected;
    Promise<> _freeCellPromise = Promise<>::Pending();
};

/// Two swapped light balls, which together hit every cell of the section.
class ChipDoubleLightBombView : public ChipBombAbstractView {
    COMPONENT(ChipDoubleLightBombView, ChipBombAbstractView)
public:
    Promise<> Collect(const CombinationPtr& combination) override;

protected:
    Promise<> GetFreeCellPromiseOnCollect() override { return _freeCellPromise; }

private:
    Promise<> _freeCellPromise = Promise<>::Pending();
};
