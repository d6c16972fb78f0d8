#pragma once

#include "engine/core/Observable.h"
#include "gameplay/board/GridView.h"

/// The sections of a level, one above the other. The top one is played first; what is left on it comes along
/// into the next.
class SectionsContainerView : public Component {
    COMPONENT(SectionsContainerView, Component)
public:
    static constexpr float CHIP_MOVE_DELAY_TIME = 0.05f;
    static constexpr float CHIP_MOVE_DELAY_DISPERSION_TIME = 0.1f;
    static constexpr float CHIP_MOVE_TIME = 1.3f;

    void Init(PlayfieldView* playfieldView);

    const Ref<PlayfieldView>& Playfield() const { return _playfieldView; }
    /// The lowest first.
    const std::vector<Ref<GridView>>& Grids() const { return _grids; }
    GridView* CurrentGrid() const;
    /// Of the section that is played now.
    Observable<int> GridIndex;
    void ToNextSection();
    /// How far its lowest row lies above that of the first section, in cells. Its object may be shaking.
    float RiseOf(int gridIndex) const;

    /// Carries colour chips and bombs into the free cells at the top of another section. Those that find no
    /// room wait above it and come in first.
    Promise<> TransferChips(int gridFromIndex, int gridToIndex);

private:
    void Draw();
    void TransferColumn(int x, int width, GridView& from, GridView& to, std::vector<ChipBaseView*> chips,
                        std::vector<CellView*> freeCells, std::vector<Promise<>>& flights);
    Promise<> Fly(Ref<ChipBaseView> chip, Ref<GridView> grid, Vector2Int target, float delay);

    Ref<PlayfieldView> _playfieldView;
    std::vector<Ref<GridView>> _grids;
};
