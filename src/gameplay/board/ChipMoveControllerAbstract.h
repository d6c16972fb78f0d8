#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class CellView;
class ChipBaseView;
class GridView;

/// Lets its chip fall: cell by cell and frame by frame, faster as the fall goes on. At each cell it decides
/// anew where to go, and where nothing is left to do the chip lands. Chips are woken by the cells that they
/// can fall into. A chip without a controller never moves by itself.
///
/// While a step is under way the target cell holds the chip already, and the chip's position still names the
/// cell that it leaves; that cell is given free in the step's first frame, so that the next chip can follow
/// closely.
class ChipMoveControllerAbstract : public Component {
    COMPONENT(ChipMoveControllerAbstract, Component)
public:
    bool IsMoving() const { return _isMoving; }
    bool IsMovingByTime() const { return _isMovingByTime; }
    CellView* MovingToCell() const { return _movingToCell; }

    /// Starts the next step if there is one; true while the chip moves. Headless boards are moved by whoever
    /// plays them, with `force`.
    bool CheckMove(bool force);
    virtual bool CanMoveDownTo(int deltaX) const = 0;

    /// One step into a neighbouring cell. Resolved when the chip is there and has decided whether to go on.
    Promise<> MoveTo(Vector2Int target);
    /// Flies to any cell. Rejected when the flight is cut off.
    Promise<> MoveToByTime(Vector2Int target, float time, float delay);
    void MoveForce(Vector2Int target);

    /// Raised with the chip's new place after every step, and after a player's move.
    Event<Vector2Int> OnMoved;
    void OnMove();

    void OnCreated() override;
    void OnUpdate() override;

protected:
    virtual void StartStep(Vector2Int target);
    virtual bool TryNextStep() = 0;
    virtual void LockTarget(bool locked) = 0;
    virtual void LeaveOldCells() = 0;

    const Ref<GridView>& Grid() const;
    bool MayLeave(const CellView* cell) const;
    /// Marks a chip that may still lie in the target as taken, and puts this one there.
    void EnterTarget(Vector2Int target);

    ChipBaseView* _chip = nullptr; ///< on the same object

private:
    /// The chip is in its target, and free again.
    void EndStep(Vector2Int target);
    void Arrive();
    void Land();

    Ref<CellView> _movingToCell;
    Vector2Int _target;
    Promise<> _currentMovePromise;
    Vector2 _currentSpeed; ///< cells a frame
    int _speed = 0;        ///< frames for the present or next step
    int _curMovingFrame = 0;
    bool _isMoving = false;
    bool _isMovingByTime = false;
    bool _wasFreeCell = false;
};

/// For chips of one cell. Colours and bombs also slide sideways into columns that are blocked above.
class ChipMoveController : public ChipMoveControllerAbstract {
    COMPONENT(ChipMoveController, ChipMoveControllerAbstract)
public:
    bool CanMoveDownTo(int deltaX) const override;

protected:
    bool TryNextStep() override;
    void LockTarget(bool locked) override;
    void LeaveOldCells() override;

private:
    bool IsWayFree(int deltaX) const;
    /// Will the column never fill this place from above?
    bool IsBlockedAbove(Vector2Int place) const;
    bool HasRoomBelow(Vector2Int place) const;
};

/// For chips that cover a block of cells. They fall straight down only, and need all the cells below.
class ChipMoveController2x2 : public ChipMoveControllerAbstract {
    COMPONENT(ChipMoveController2x2, ChipMoveControllerAbstract)
public:
    bool CanMoveDownTo(int deltaX) const override;

protected:
    bool TryNextStep() override;
    void LockTarget(bool locked) override;
    void LeaveOldCells() override;

private:
    bool CanPlaceOn(Vector2Int anchor) const;
    bool CanNotPlaceOn(Vector2Int anchor) const;
};
