#pragma once

#include "gameplay/chips/holders/ChipHolderView.h"

#include <array>

/// A crate with eight bottles, two of each of four colours. A match takes only one bottle. The empty crate
/// bursts, and hits every cell of its section.
class ChipSodaView : public ChipHolderView {
    COMPONENT(ChipSodaView, ChipHolderView)
public:
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    /// The bottles that are left, in two bits for each colour: 0 for none, 1 for one, 3 for two. The lowest
    /// bits are those of red.
    int GetStateColors() const;

    bool IsLockingWhenStateChanging() const override { return true; }
    int Width() const override { return 2; }
    int Height() const override { return 2; }
    int SortDefault() const override { return GamePlayConst::DEFAULT_CHIP_SORT + 2; }
    int SavedState() const override { return GetStateColors(); }

protected:
    bool CanGive(ChipColor color) const override;
    void OnItemTaken(ChipColor color) override;
    void PlayCollectSound() override;
    Promise<> CollectAnimation(const CombinationPtr& combination) override;
    Promise<> GetFreeCellPromiseOnCollect() override { return _wavePassed; }

private:
    std::array<Promise<>, ChipTypeUtils::MAX_COLOR_CHIP + 1> _colorLocks;
    Promise<> _wavePassed = Promise<>::Pending();
};
