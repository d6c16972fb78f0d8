#pragma once

#include "gameplay/chips/ChipBaseView.h"

#include <vector>

/// A big chip that holds things of one or several colours, such as jars or bottles. A match beside it takes
/// things of the match's colour, and a direct hit takes one of any colour. Each thing counts for the goal.
/// The holder disappears with its last thing.
class ChipHolderView : public ChipBaseView {
    COMPONENT(ChipHolderView, ChipBaseView)
public:
    Promise<> Collect(const CombinationPtr& combination) override;
    void OnCollectNear(ChipBaseView* chip, const CombinationPtr& combination) override;
    bool OnNearCollectAvailable(ChipType type) const override {
        return CountOf(static_cast<ChipColor>(type)) > 0;
    }

    /// The colour of each thing in the holder. UNDEFINED stands for a thing that was taken.
    const std::vector<ChipColor>& Colors() const { return _items; }
    int CountOf(ChipColor color) const;
    int CountLeft() const { return static_cast<int>(_items.size()) - CountOf(ChipColor::UNDEFINED); }

protected:
    void Hold(std::vector<ChipColor> items);
    /// False while things of this colour are locked, such as just after one was taken.
    virtual bool CanGive(ChipColor color) const { return true; }
    /// Called when a thing of this colour was taken, unless it was the last one in the holder.
    virtual void OnItemTaken(ChipColor color) = 0;
    /// Returns how many seconds a taken thing of this colour needs to disappear. 0 on a headless board.
    float ItemSeconds(ChipColor color) const;

    bool CountWhenCollecting() const override { return false; }

private:
    /// Takes a thing of this colour, or of any colour if `wanted` is UNDEFINED. Gives the colour of the
    /// thing, or UNDEFINED if there was none to take.
    ChipColor TakeItem(ChipColor wanted);

    std::vector<ChipColor> _items;
    /// Pending for a moment after a direct hit, if `IsLockingWhenStateChanging` is true. Meanwhile other
    /// direct hits take nothing out of the holder.
    Promise<> _blast;
};
