#pragma once

#include "gameplay/chips/ChipWithStateView.h"

/// A cake of up to nine pieces, of which each hit takes one. After the last piece, bubbles fly to chips of
/// another colour, and give them the colour of the cake.
class ChipColoredCakeView : public ChipWithStateView {
    COMPONENT(ChipColoredCakeView, ChipWithStateView)
public:
    /// Sets up the cake. `param` is its colour. If the level gives none, the first hit chooses one.
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;

    bool OnNearCollectAvailable(ChipType) const override { return true; }
    int Width() const override { return 2; }
    int Height() const override { return 2; }
    int SortDefault() const override { return GamePlayConst::DEFAULT_CHIP_SORT + 1; }
    int SavedParam() const override { return static_cast<int>(_colorChangeTo); }

protected:
    int MaxState() const override { return 9; }
    bool PausesAfterHit() const override { return true; }
    float TimeToFreeCell() const override { return 1.53f; }
    void PlayHitSound() override { PlayKindSound(CurrentState() + 1); }
    void AfterHit() override { SetColorsTo(); }
    std::string StepClip() const override {
        return CurrentState() > 0 ? ChipWithStateView::StepClip() : "st_1-0b";
    }
    Promise<> CollectAnimation(const CombinationPtr& combination) override;

private:
    void SetColorsTo();
    ChipType ColorChangeFrom() const;
    Promise<> StartFlyColorParticles(std::vector<Ref<ChipBaseView>> chips);
    Promise<> FlyBubble(Ref<ChipBaseView> chip);

    ChipColor _colorChangeTo = ChipColor::UNDEFINED;
};
