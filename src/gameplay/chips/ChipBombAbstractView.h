#pragma once

#include "core/UpCall.h"
#include "gameplay/chips/ChipBaseView.h"

/// The base class of all bombs. A bomb goes off when it is tapped, swapped or hit. The player can upgrade
/// bombs for a while: a bomb of level 2 or 3 also sends fragments to random cells.
class ChipBombAbstractView : public ChipBaseView {
    COMPONENT(ChipBombAbstractView, ChipBaseView)
public:
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    Promise<> Collect(const CombinationPtr& combination) override;
    Promise<> Appear() override;
    bool IsCollectOnClick() const override { return true; }
    int SortDefault() const override { return GamePlayConst::BOMB_SORT; }
    int SortOnCollect() const override { return GamePlayConst::BOMB_SORT_ON_COLLECT; }

    /// The level to which this kind of bomb is upgraded now, from 1 to 3.
    static inline ModelCall<int(ChipType)> LevelOf;
    virtual int Level() const;
    void CreateFragments(Vector2Int position) { CreateFragments(position, Level()); }
    void CreateFragments(Vector2Int position, int level);
};
