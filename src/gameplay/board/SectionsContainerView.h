#pragma once

#include "engine/core/Observable.h"
#include "gameplay/board/GridView.h"

/// The sections of a level, one above the other. The top one is played first. When its goals are reached, its
/// colour chips and bombs move into the next section.
class SectionsContainerView : public Component {
    COMPONENT(SectionsContainerView, Component)
public:
    static constexpr float CHIP_MOVE_DELAY_TIME = 0.05f;
    static constexpr float CHIP_MOVE_DELAY_DISPERSION_TIME = 0.1f;
    static constexpr float CHIP_MOVE_TIME = 1.3f;

    void Init(PlayfieldView* playfieldView);

    const Ref<PlayfieldView>& Playfield() const { return _playfieldView; }
    /// All sections of the level, the lowest first.
    const std::vector<Ref<GridView>>& Grids() const { return _grids; }
    GridView* CurrentGrid() const;
    /// The number of the section that is played now.
    Observable<int> GridIndex;
    void ToNextSection();
    /// The height of a section above section 0, in cells. It stays the same while an explosion shakes the
    /// section.
    float RiseOf(int gridIndex) const;

    /// Moves the colour chips and bombs of a section into the free cells at the top of another one. Chips
    /// that find no room there come in later.
    Promise<> TransferChips(int gridFromIndex, int gridToIndex);

private:
    void Draw();
    void TransferColumn(int x, int width, GridView& from, GridView& to, std::vector<ChipBaseView*> chips,
                        std::vector<CellView*> freeCells, std::vector<Promise<>>& flights);
    Promise<> Fly(Ref<ChipBaseView> chip, Ref<GridView> grid, Vector2Int target, float delay);

    Ref<PlayfieldView> _playfieldView;
    std::vector<Ref<GridView>> _grids;
};
