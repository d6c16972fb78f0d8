#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"
#include "engine/ui/BoxCollider2D.h"
#include "gameplay/board/Combination.h"

#include <optional>

class PlayfieldView;

/// Turns what the player's pointer does on the board into moves: a drag swaps with the first cell that it
/// enters, a tap on a bomb sets it off. A press belongs to its chip: once that has left the cell, it is over.
/// Helpers ask it for the next cell that is pressed, and lessons let only one move through.
class TouchController : public Component, public ColliderHandler {
    COMPONENT(TouchController, Component)
public:
    /// What a helper can be used on.
    enum class SelectType : std::int32_t { UNDEFINED = 0, CELL = 1, MOVING_CHIP = 2, DESTROYABLE = 3 };

    void Init(PlayfieldView* playfieldView);

    // --- Asked for by helpers and lessons; a newer question of the same kind rejects the one before ---

    using CellPromise = Promise<Ref<CellView>>;
    CellPromise OnCellClick(SelectType type);
    void ResetOnCellClick();
    bool IsAskedForCell() const { return _onCellClick.IsPending(); }
    /// Meanwhile nothing can be swapped, and presses elsewhere count for nothing.
    CellPromise OnConcreteCellClick(std::vector<Vector2Int> positions);
    /// Only the swap of these two, either way round.
    Promise<> OnConcreteCellMove(Vector2Int positionFrom, Vector2Int positionTo);
    /// Only swaps inside this rectangle.
    Promise<> OnConcreteRangeMove(Vector2Int positionFrom, Vector2Int positionTo);
    /// The lesson that has asked for one of these three is over without it.
    void ResetConcrete();

    /// A bomb is set off by a tap; there is no combination then.
    Event<ChipType, const CombinationPtr&> OnMove;
    /// The cell that the player holds; null when it is let go.
    Event<CellView*> OnHold;

    void OnColliderDown() override;
    void OnColliderHold() override;
    void OnColliderUp() override;
    void OnColliderLost() override { Hold(nullptr); }

    /// May a booster that asks for this be aimed at the cell?
    static bool IsCellFitToType(const CellView* cell, SelectType type);

private:
    struct SwapRule {
        Promise<> passed;
        Vector2Int from, to;
    };

    bool CanPlay() const;
    /// Null beside the board, and where something lies over it.
    CellView* GetTouchedCell(Vector2 pixel) const;
    Vector2 PlaceOnBoard(Vector2 pixel) const;
    void FollowWay();
    bool AnswerPress(CellView* cell);
    void Check(CellView* cell, bool fromDrag);
    void Hold(CellView* cell);
    bool LetsThrough(const CellView& from, const CellView& to);
    Promise<> OnSwap(Ref<CellView> from, Ref<CellView> to);
    bool CanFire(const CellView& cell) const;

    Ref<PlayfieldView> _playfieldView;
    Ref<CellView> _cellDown;
    Ref<ChipBaseView> _chipDown; ///< null in an empty cell
    CellPromise _onCellClick;
    SelectType _onCellClickType = SelectType::UNDEFINED;
    CellPromise _onConcreteCellClick;
    std::vector<Vector2Int> _concreteCells;
    SwapRule _concreteMove, _concreteRange;
};
