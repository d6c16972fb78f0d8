#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"
#include "engine/ui/BoxCollider2D.h"
#include "gameplay/board/Combination.h"

#include <optional>

class PlayfieldView;

/// Turns the player's touches on the board into moves. A drag swaps the touched chip with the first cell that
/// it enters, and a tap sets off a bomb. Boosters can ask the player for a cell, and lessons can limit the
/// moves.
class TouchController : public Component, public ColliderHandler {
    COMPONENT(TouchController, Component)
public:
    /// The kinds of cells at which a booster can be aimed.
    enum class SelectType : std::int32_t { UNDEFINED = 0, CELL = 1, MOVING_CHIP = 2, DESTROYABLE = 3 };

    void Init(PlayfieldView* playfieldView);

    // --- Requests of boosters and lessons; a new one rejects the earlier one of the same kind ---

    using CellPromise = Promise<Ref<CellView>>;
    CellPromise OnCellClick(SelectType type);
    void ResetOnCellClick();
    bool IsAskedForCell() const { return _onCellClick.IsPending(); }
    /// Waits for a tap on one of these cells. Meanwhile, touches of other cells have no effect.
    CellPromise OnConcreteCellClick(std::vector<Vector2Int> positions);
    /// Allows no swap except that of these two cells. Resolved when the player begins it.
    Promise<> OnConcreteCellMove(Vector2Int positionFrom, Vector2Int positionTo);
    /// Allows only swaps inside this rectangle of cells. Resolved when the player begins one.
    Promise<> OnConcreteRangeMove(Vector2Int positionFrom, Vector2Int positionTo);
    /// Allows all moves again, and rejects the promises of the three functions above.
    void ResetConcrete();

    /// Raised when a tap of the player sets off a bomb, with the kind of this bomb. The combination is always
    /// null.
    Event<ChipType, const CombinationPtr&> OnMove;
    /// Raised with the cell that the player begins to hold, and with null when the player no longer holds it.
    Event<CellView*> OnHold;

    void OnColliderDown() override;
    void OnColliderHold() override;
    void OnColliderUp() override;
    void OnColliderLost() override { Hold(nullptr); }

    static bool IsCellFitToType(const CellView* cell, SelectType type);

private:
    struct SwapRule {
        Promise<> passed;
        Vector2Int from, to;
    };

    bool CanPlay() const;
    /// The cell of the current section at this pixel of the screen. Null outside the section, and where
    /// something else covers it.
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
    Ref<ChipBaseView> _chipDown; ///< the chip in the touched cell when the touch began, or null
    CellPromise _onCellClick;
    SelectType _onCellClickType = SelectType::UNDEFINED;
    CellPromise _onConcreteCellClick;
    std::vector<Vector2Int> _concreteCells;
    SwapRule _concreteMove, _concreteRange;
};
