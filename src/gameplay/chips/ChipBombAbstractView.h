#pragma once

#include "core/UpCall.h"
#include "gameplay/chips/ChipBaseView.h"

/// The base of every bomb. Bombs fall like colours and go off when anything hits them: a tap, a swap, another
/// blast. A player who puts pieces of a collection together has bombs of a higher level, which also send
/// fragments to cells of their own choice.
class ChipBombAbstractView : public ChipBaseView {
    COMPONENT(ChipBombAbstractView, ChipBaseView)
public:
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    Promise<> Collect(const CombinationPtr& combination) override;
    Promise<> Appear() override;
    bool IsCollectOnClick() const override { return true; }
    int SortDefault() const override { return GamePlayConst::BOMB_SORT; }
    int SortOnCollect() const override { return GamePlayConst::BOMB_SORT_ON_COLLECT; }

    /// The level of a kind by the player's collections, 1 to 3.
    static inline ModelCall<int(ChipType)> LevelOf;
    virtual int Level() const;
    void CreateFragments(Vector2Int position) { CreateFragments(position, Level()); }
    void CreateFragments(Vector2Int position, int level);
};
