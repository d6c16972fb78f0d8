#pragma once

#include "gameplay/chips/ChipBombAbstractView.h"

/// Takes every chip of one colour: that of the chip it was swapped with, or the most frequent one. Rays reach
/// them one after the other, also those that fall in meanwhile; then all go at once. Swapped with another
/// bomb, it first turns them into bombs of that kind.
class ChipLightball : public ChipBombAbstractView {
    COMPONENT(ChipLightball, ChipBombAbstractView)
public:
    ChipColor RemoveColor = ChipColor::UNDEFINED;
    /// UNDEFINED: the chips are only taken.
    ChipType ChangeToType = ChipType::UNDEFINED;

    Promise<> Collect(const CombinationPtr& combination) override;
    int SortOnCollect() const override { return 500; }

protected:
    Promise<> GetFreeCellPromiseOnCollect() override { return _freeCellPromise; }
    Promise<> CollectAnimation(const CombinationPtr& combination) override;

private:
    /// A chip that a ray has reached. Only this one, or the bomb made from it, is the ball's to take.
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

/// What two light balls become: hits every cell of the section.
class ChipDoubleLightBombView : public ChipBombAbstractView {
    COMPONENT(ChipDoubleLightBombView, ChipBombAbstractView)
public:
    Promise<> Collect(const CombinationPtr& combination) override;

protected:
    Promise<> GetFreeCellPromiseOnCollect() override { return _freeCellPromise; }

private:
    Promise<> _freeCellPromise = Promise<>::Pending();
};
