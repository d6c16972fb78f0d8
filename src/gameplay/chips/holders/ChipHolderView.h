#pragma once

#include "gameplay/chips/ChipBaseView.h"

#include <vector>

/// A big chip that holds things of several colours. A match beside it takes a thing of the match's colour for
/// each chip that touches the holder; any other hit takes a thing of any colour. Each thing counts for the
/// goal, and the holder goes with the last one.
class ChipHolderView : public ChipBaseView {
    COMPONENT(ChipHolderView, ChipBaseView)
public:
    Promise<> Collect(const CombinationPtr& combination) override;
    void OnCollectNear(ChipBaseView* chip, const CombinationPtr& combination) override;
    bool OnNearCollectAvailable(ChipType type) const override {
        return CountOf(static_cast<ChipColor>(type)) > 0;
    }

    /// Place by place; UNDEFINED where one was taken.
    const std::vector<ChipColor>& Colors() const { return _items; }
    int CountOf(ChipColor color) const;
    int CountLeft() const { return static_cast<int>(_items.size()) - CountOf(ChipColor::UNDEFINED); }

protected:
    void Hold(std::vector<ChipColor> items);
    /// May one of this colour be taken just now?
    virtual bool CanGive(ChipColor color) const { return true; }
    /// One was taken, and others are left.
    virtual void OnItemTaken(ChipColor color) = 0;
    /// How long it takes to see one go.
    float ItemSeconds(ChipColor color) const;

    bool CountWhenCollecting() const override { return false; }

private:
    /// UNDEFINED asks for any. Gives the colour of the one that went, UNDEFINED when none did.
    ChipColor TakeItem(ChipColor wanted);

    std::vector<ChipColor> _items;
    Promise<> _blast; ///< while it is pending, the other cells of a blast take nothing more
};
